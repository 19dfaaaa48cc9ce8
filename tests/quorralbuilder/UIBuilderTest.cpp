/*
 * Builds display trees from JSON layouts and checks the result: the objects and their order, error
 * texts, positions, localized texts and bound fields. The first tests use a plain builder; the
 * editor tests add a second one with a component template, which can also turn live objects back
 * into JSON. Sub-layouts come from the mediator's external map, so a test fills that map before it
 * loads a document that names one. A load yields the root object, the parsed data and a map from
 * objects to their nodes, and that map is handed back in when objects are saved, copied or
 * searched by tag.
 */
#include "quorralbuilder/engine/UIBuilder.h"

#include "platform/quorral/core/Classes.h"
#include "platform/quorral/text/TextField.h"
#include "platform/runtime/Json.h"
#include "platform/tolvane/core/Classes.h"
#include "quorralbuilder/FakeMediator.h"
#include "quorralbuilder/engine/format/DefaultDataFormatter.h"
#include "quorralbuilder/engine/format/StableJSONEncoder.h"
#include "quorralbuilder/engine/localization/DefaultLocalization.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"

namespace quorralbuilder {
namespace {

using runtime::parseJson;

// Layouts name their classes as text, so both libraries register theirs before a test loads
// anything.
struct UIBuilderTest : DisplayTest {
  UIBuilderTest() {
    quorral::registerClasses();
    tolvane::registerClasses();
    mediator.addTexture("egg", 40, 20);
  }

  // The builder is constructed from the mediator, and members are built in the order of
  // declaration, so mediator has to stay above it.
  FakeMediator mediator;
  FakeEngine engine;
  UIBuilder builder{mediator};
};

// The node marked forEditor is left out, and the children of _Part are hung directly under a,
// behind its own child b. The quad names _Part as well but takes nothing from it: c and d turn up
// once.
TEST_F(UIBuilderTest, BuildsTheTreeWithSubLayoutsAndWithoutWhatIsForTheEditor) {
  mediator.external["_Part"] = R"({"layout": {"cls": "quorral.display.Sprite", "children": [
    {"cls": "quorral.display.Sprite", "params": {"name": "c"}},
    {"cls": "quorral.display.Sprite", "params": {"name": "d"}, "customParams": {"tag": "t"}}]}})";
  std::string created;
  // The handler hears of an object after its children, so the quad is reported before b, and the
  // root a comes last.
  builder.setDisplayObjectHandler(
      [&](const DisplayObject& object, const Value&) { created += object.name() + " "; });
  const auto built = builder.load(R"({"layout": {"cls": "quorral.display.Sprite",
    "params": {"name": "a"}, "customParams": {"source": "_Part"}, "children": [
      {"cls": "quorral.display.Sprite", "customParams": {"forEditor": true}},
      {"cls": "quorral.display.Sprite", "params": {"name": "b"}, "children": [
        {"cls": "quorral.display.Quad", "constructorParams": [{"value": 9}, {"value": 5}],
         "params": {"name": "quad"}, "customParams": {"source": "_Part"}}]}]}})");
  std::string children;
  for (const auto& child : built.sprite()->children()) children += child->name() + " ";
  EXPECT_EQ(children, "b c d ");
  // The empty name between d and a belongs to the root of _Part, which is built and reported
  // although its children end up under a.
  EXPECT_EQ(created, "quad b c d  a ");
  EXPECT_EQ(UIBuilder::findByTag("t", *built.params),
            std::vector<Ptr<DisplayObject>>{built.sprite()->getChildAt(2)});
  // A path goes down the tree by names joined with dots. A step that finds no child gives null
  // instead of an exception, whether it is the first one or one below a quad, which holds no
  // children.
  EXPECT_EQ(UIBuilder::find(built.object, "b.quad")->width(), 9);
  EXPECT_EQ(UIBuilder::find(built.object, "b.quad.x"), nullptr);
  EXPECT_EQ(UIBuilder::find(built.object, "z.quad"), nullptr);
}

// The node is the inside of a JSON object without its braces; the message is the whole expected
// text, compared exactly.
struct BrokenCase {
  const char *node, *message;
};

// An error text starts with the way from the root to the failing node, where a node without a name
// is shown by its class. In the last case bad takes in _Loop, whose root is unnamed, and the child
// inner asks for _Loop again. The repetition is reported at that point, since following it would
// never end.
TEST_F(UIBuilderTest, AFailureNamesTheNode) {
  mediator.external["_Loop"] = R"({"layout": {"cls": "quorral.display.Sprite", "children": [
    {"cls": "quorral.display.Sprite", "params": {"name": "inner"},
     "customParams": {"source": "_Loop"}}]}})";
  const BrokenCase cases[] = {
      {R"("cls": "quorral.display.Lamp")", "root > bad > Class quorral.display.Lamp is unknown"},
      {R"("cls": "quorral.display.Image",
          "constructorParams": [{"cls": "quorral.textures.Texture", "textureName": "ham"}])",
       "root > bad > Texture ham not found"},
      {R"("cls": "quorral.display.Button", "constructorParams": [{"value": "egg"}])",
       "root > bad > arguments: expected another object, found text"},
      {R"("cls": "quorral.display.Quad")",
       "root > bad > arguments: quorral.display.Quad can't be made from 0 arguments"},
      {R"("cls": "quorral.text.TextField", "params": {"name": "bad", "format": 1})",
       "root > bad > property format: expected another object, found int"},
      {R"("cls": "quorral.display.Sprite", "customParams": {"source": "_Loop"})",
       "root > bad > quorral.display.Sprite > inner > sub-layout _Loop holds itself"}};
  for (const auto& [node, message] : cases) {
    // The text of a case goes in behind the shared params. The TextField case brings params of its
    // own under the same key, so it repeats the name for the path to go on reading "bad".
    const std::string document =
        R"({"layout": {"cls": "quorral.display.Sprite", "params": {"name": "root"},
            "children": [{"params": {"name": "bad"}, )" +
        std::string(node) + "}]}}";
    try {
      builder.load(document);
      // This doesn't throw, so a load that wrongly succeeds is noted with its node and the loop
      // goes on with the next case.
      ADD_FAILURE() << node;
    } catch (const std::exception& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

// The quads cover x 12 to 21 and 50 to 59, and y 30 to 35 and -5 to 0. Together that is 47 by 40
// with its corner at 12, -5. By default create shifts the children so that this corner lies at 0,
// 0; with false they stay where the document puts them.
TEST_F(UIBuilderTest, TrimmingMovesTheChildrenToTheCorner) {
  const std::string document = R"({"layout": {"cls": "quorral.display.Sprite", "children": [
    {"cls": "quorral.display.Quad", "constructorParams": [{"value": 9}, {"value": 5}],
     "params": {"x": 12, "y": 30}},
    {"cls": "quorral.display.Quad", "constructorParams": [{"value": 9}, {"value": 5}],
     "params": {"x": 50, "y": -5}}]}})";
  EXPECT_EQ(builder.create(document)->bounds(), (quorral::Rectangle{0, 0, 47, 40}));
  EXPECT_EQ(builder.create(document, false)->bounds(), (quorral::Rectangle{12, -5, 47, 40}));
}

TEST_F(UIBuilderTest, LocalizedTextsAreCentredWhereTheyStand) {
  builder.setLocalization(std::make_shared<DefaultLocalization>(
      parseJson(R"({"hello": {"de_DE": "hallo", "en_US": "hello"}, "B": {}, "a": {}})"), "de_DE"));
  const auto built = builder.load(R"({"layout": {"cls": "quorral.display.Sprite", "children": [
    {"cls": "quorral.text.TextField", "customParams": {"localizeKey": "hello"},
     "params": {"autoSize": "bothDirections"}},
    {"cls": "quorral.text.TextField", "customParams": {"localizeKey": "ham"}}]}})");
  const auto field = [&](int32_t index) {
    return std::dynamic_pointer_cast<quorral::TextField>(built.sprite()->getChildAt(index));
  };
  EXPECT_EQ(field(0)->text(), "hallo");
  EXPECT_NEAR(field(0)->pivotX(), field(0)->width() / 2, 0.01);
  // The check above would also hold for an empty field with width 0 and pivot 0, so the pivot must
  // be a real distance.
  EXPECT_GT(field(0)->pivotX(), 1);
  // A key without an entry is shown as the text itself, and this field keeps its pivot at 0.
  EXPECT_EQ(field(1)->text(), "ham");
  EXPECT_EQ(field(1)->pivotX(), 0);
  // Keys are sorted by character code, which puts the capital B before a, and keys that have no
  // text in any language are listed too.
  EXPECT_EQ(builder.localization()->getKeys(), std::vector<std::string>({"B", "a", "hello"}));
  // There is no text for "ja", and the lookup says so rather than falling back to another
  // language.
  builder.localization()->setLocale("ja");
  EXPECT_EQ(builder.localization()->getLocalizedText("hello"), std::nullopt);
}

// The builder reaches the field egg through the property "_egg" described here. That property name
// has to equal the object's name in the layout; the name of the C++ field plays no part.
struct View : quorral::Sprite {
  static const runtime::ClassInfo& classInfo() {
    // Being a local static, this is made at the first call, so the parent's description is ready
    // by then whatever the order in which source files are initialized.
    static const runtime::ClassInfo info =
        runtime::Describe<View>("View", quorral::Sprite::classInfo()).property("_egg", &View::egg);
    return info;
  }
  // Without this override a View handled as a Sprite would answer with the Sprite's description,
  // which has no "_egg".
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  Ptr<DisplayObject> egg;
};

TEST_F(UIBuilderTest, ABinderGetsItsPartsByName) {
  const auto document = [](const std::string& name) {
    return R"({"layout": {"cls": "quorral.display.Sprite", "children": [
      {"cls": "quorral.text.TextField", "params": {"name": ")" +
           name + R"("}}]}})";
  };
  View view;
  const auto root = builder.create(document("_egg"), false, &view);
  EXPECT_EQ(view.egg, UIBuilder::find(root, "_egg"));
  // The binder has no property "_ham", and a part that can't be handed over is an error instead of
  // being skipped.
  EXPECT_THROW(builder.create(document("_ham"), false, &view), std::logic_error);
}

// ---- the layout editor ---------------------------------------------------------------------

constexpr const char* TEMPLATE = R"({
  "default_component": {
    "params": [{"name": "name", "default_value": ""}, {"name": "x", "default_value": 0},
               {"name": "y", "default_value": 0}, {"name": "rotation", "default_value": 0},
               {"name": "scaleX", "default_value": 1}, {"name": "alpha", "default_value": 1},
               {"name": "touchable", "default_value": true}],
    "customParams": [{"name": "tag", "default_value": ""}, {"name": "forEditor", "default_value": false}]},
  "default_tolvane_component": {"params": [{"name": "width"}, {"name": "height"}]},
  "supported_components": [
    {"cls": "quorral.display.Sprite", "container": true},
    {"cls": "quorral.display.Image", "params": [
      {"name": "color", "default_value": 16777215}, {"name": "scale9Grid", "cls": "lumex.geom.Rectangle"}]},
    {"cls": "quorral.text.TextField", "params": [
      {"name": "width"}, {"name": "height"}, {"name": "text", "default_value": ""},
      {"name": "format", "cls": "quorral.text.TextFormat"}]},
    {"cls": "quorral.text.TextFormat", "tag": "ignore_default", "params": [
      {"name": "size", "default_value": 12}, {"name": "color", "default_value": 0}]},
    {"cls": "tolvane.controls.Button", "tag": "tolvane", "params": [{"name": "label"}]}]})";

// The image is marked forEditor, which makes the plain builder drop a node while the editor's
// builder keeps it. Some values are there for the sake of saving: 10.126 has more decimals than
// are kept for x, the tag "" equals its default in the template, and the button has a height but
// no width.
constexpr const char* DOCUMENT = R"({"version": "2.0", "setting": {"canvasSize": {"x": 640}},
  "layout": {"cls": "quorral.display.Sprite", "params": {"name": "root"}, "children": [
    {"cls": "quorral.display.Image", "params": {"x": 10.126, "rotation": 0.12345, "color": 255},
     "constructorParams": [{"cls": "quorral.textures.Texture", "textureName": "egg"}],
     "tweenData": {"twname": "show", "time": 1}, "customParams": {"tag": "", "forEditor": true}},
    {"cls": "quorral.display.Sprite", "params": {"name": "part", "scaleX": 2},
     "customParams": {"source": "_Part"}},
    {"cls": "quorral.text.TextField", "customParams": {"localizeKey": "hello"},
     "params": {"width": 80, "height": 20, "text": "hello",
                "format": {"cls": "quorral.text.TextFormat", "params": {"size": 30, "color": 9}}}},
    {"cls": "tolvane.controls.Button", "params": {"height": 44, "label": "Ja"}}]}})";

/// Everything that can be read from a tree, as text.
std::string describe(const Ptr<DisplayObject>& object) {
  // The class name goes in front so that two objects of different classes can't read alike. A
  // parent comes before its children, and these follow in their drawing order.
  std::string text = object->classOf().name() + StableJSONEncoder::stringify(object, 0) + "\n";
  if (const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(object)) {
    for (int32_t i = 0; i < container->numChildren(); ++i)
      text += describe(container->getChildAt(i));
  }
  return text;
}

struct EditorTest : UIBuilderTest {
  EditorTest() {
    // With no entries at all, the key "hello" is shown as it stands, which is also the text that
    // the document gives.
    editor.setLocalization(std::make_shared<DefaultLocalization>(Value(), "en_US"));
    // The binding belongs to the whole process, so it is emptied here in case an earlier test has
    // set one.
    vorel::VorelGlobal::bind({});
    // The sub-layout is given as a parsed value here and as plain text in the tests above; the
    // builder takes either.
    mediator.external["_Part"] = parseJson(
        R"({"layout": {"cls": "quorral.display.Sprite", "children": [{"cls": "quorral.display.Sprite"}]}})");
  }
  // The template lists the properties of a class that are worth saving, with their defaults.
  UIBuilder editor{mediator, true, parseJson(TEMPLATE)};
};

// The document is loaded, saved from the live objects and loaded again, and then both trees and
// the saved nodes are compared. Saving starts from a container, so the root is first put on a
// canvas.
TEST_F(EditorTest, ASavedDocumentLoadsBackIntoTheSameTree) {
  const auto built = editor.load(DOCUMENT, false);
  const auto canvas = std::make_shared<quorral::Sprite>();
  canvas->addChild(built.object);
  const std::string saved = editor.save(*canvas, *built.params, "2.0", built.data["setting"]);
  const auto again = editor.load(saved, false);
  // Saving rounds x from 10.126 to 10.13. The original gets the same value, after the save,
  // because otherwise the two descriptions would differ in this one number.
  built.sprite()->getChildAt(0)->setX(10.13);
  EXPECT_EQ(describe(again.object), describe(built.object));

  const Value root = again.data["layout"], image = root["children"].at(0);
  // The name, alpha and touchable still have their defaults from the template and are therefore
  // not written. Rotation keeps its five decimals where x keeps two.
  EXPECT_EQ(image["params"], parseJson(R"({"x": 10.13, "rotation": 0.12345, "color": 255})"));
  // The empty tag equals its default and drops out; forEditor differs from its default false and
  // stays.
  EXPECT_EQ(image["customParams"], parseJson(R"({"forEditor": true})"));
  EXPECT_EQ(image["tweenData"], parseJson(R"({"twname": "show", "time": 1})"));
  EXPECT_FALSE(root["children"].at(1).has("children")) << "the sub-layout's objects are its own";
  // The field has a localizeKey, and its text is not among the saved params. The format is tagged
  // ignore_default in the template, and it carries just its own size and color.
  EXPECT_EQ(root["children"].at(2)["params"], parseJson(R"({"width": 80, "height": 20,
    "format": {"cls": "quorral.text.TextFormat", "constructorParams": [], "customParams": {},
               "params": {"size": 30, "color": 9}}})"));
  EXPECT_EQ(root["children"].at(3)["params"], parseJson(R"({"height": 44, "label": "Ja"})"))
      << "the width follows the label";
  EXPECT_EQ(again.data["setting"], built.data["setting"]);

  editor.dataFormatter().prettyData = false;
  EXPECT_EQ(editor.save(*canvas, *built.params, "2.0").find('\n'), std::string::npos);
}

// Copying has to read the live image. The node in the params map still holds the rectangle from
// the document, and taking it from there would bring a cleared grid back.
TEST_F(EditorTest, AClearedPropertyStaysCleared) {
  const auto built = editor.load(R"({"layout": {"cls": "quorral.display.Image",
      "constructorParams": [{"cls": "quorral.textures.Texture", "textureName": "egg"}],
      "params": {"scale9Grid": {"cls": "lumex.geom.Rectangle", "params": {"width": 1, "height": 1}}}}})",
                                 false);
  const auto image = std::dynamic_pointer_cast<quorral::Image>(built.object);
  // This copies anew at each call, so the same check can run before and after the grid is cleared.
  const auto savedGrid = [&] {
    return parseJson(editor.copy(image, *built.params))["params"]["scale9Grid"];
  };
  EXPECT_TRUE(savedGrid().has("params"));
  image->setScale9Grid({});
  EXPECT_TRUE(savedGrid().isNull());
}

// A copy is text, and paste turns it into a document that create accepts.
TEST_F(EditorTest, CopiedPartsArePasted) {
  const auto built = editor.load(DOCUMENT, false);
  const auto image = built.sprite()->getChildAt(0);
  const auto pasted = editor.create(UIBuilder::paste(editor.copy(image, *built.params)), false);
  // The copy holds the rounded 10.13, so the image is moved from 10.126 to match before the two
  // are compared.
  image->setX(10.13);
  EXPECT_EQ(describe(pasted), describe(image));
  // The plain builder was made without a template, and it refuses to copy.
  EXPECT_THROW(builder.copy(image, *built.params), std::logic_error);

  const Value node = built.params->at(built.object);
  EXPECT_TRUE(editor.isContainer(node));
  // The template calls a Sprite a container, but once its node names a sub-layout it no longer
  // counts as one, because the children then belong to that sub-layout.
  EXPECT_FALSE(editor.isContainer(UIBuilder::setExternalSource(node, "_Part")));
}

}  // namespace
}  // namespace quorralbuilder
