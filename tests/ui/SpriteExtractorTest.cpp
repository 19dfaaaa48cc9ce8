/*
 * Builds small layouts from JSON and has SpriteExtractor make copies of them, whole, by name or by
 * index. An extractor is created for one of three uses, forGross, forPart or forScrollContainer,
 * and that choice decides which duplicate calls it accepts. The fixture keeps the build result,
 * because an extractor needs it along with the object it copies from.
 */
#include "ui/kit/SpriteExtractor.h"

#include "platform/quorral/display/Quad.h"
#include "platform/runtime/Json.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "support/EngineTest.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {
namespace {

struct SpriteExtractorTest : EngineTest {
  SpriteExtractorTest() {
    // Two labels share a name at different depths, which lets the tests tell which one a search
    // finds. The tests read the result straight away, so the layout has to be complete when
    // setupLayout returns.
    Engine::setupLayout(runtime::parseJson(R"({"layout": {"cls": "quorral.display.Sprite",
      "params": {"name": "row", "x": 7}, "children": [
        {"cls": "quorral.display.Sprite", "params": {"name": "icon"}, "children": [
          {"cls": "vorel.text.ColorTextField", "params": {"name": "label", "text": "deep"}}]},
        {"cls": "vorel.text.ColorTextField", "params": {"name": "label", "text": "near"}}]}})"),
                        always([this](const Engine::BuildResult& result) { built = result; }));
  }
  Engine::BuildResult built;
};

TEST_F(SpriteExtractorTest, CopiesTheWholeOrAPart) {
  const auto row = SpriteExtractor::forGross(built.sprite(), built);
  // The second round shows that copying doesn't use up the extractor.
  for (int i = 0; i < 2; ++i) {
    const auto copy = row->duplicateAll();
    EXPECT_NE(copy, built.object);
    EXPECT_EQ(copy->x(), 7);
    EXPECT_NE(quorralbuilder::UIBuilder::find(copy, "icon.label"), nullptr);
  }
  const auto label =
      std::dynamic_pointer_cast<vorel::ColorTextField>(row->duplicateContainer("label"));
  EXPECT_EQ(label->text(), "near") << "what is closer to the top wins";

  // With true as the last argument the children leave the original, yet they can still be copied
  // from the extractor.
  const auto parts = SpriteExtractor::forPart(built.sprite(), built, true);
  EXPECT_EQ(built.sprite()->numChildren(), 0);
  EXPECT_EQ(parts->numContents(), 2);
  EXPECT_EQ(parts->duplicateContainerAt(0)->name(), "icon");
  EXPECT_EQ(parts->duplicateContainer("label")->name(), "label");
  EXPECT_NE(quorralbuilder::UIBuilder::find(parts->duplicateAll(), "icon.label"), nullptr);
  // Index 2 is one past the last of the two contents, and no content is called ham. Both throw
  // instead of returning null.
  for (const auto& wrong : std::vector<std::function<void()>>{
           [&] { parts->duplicateContainerAt(2); }, [&] { parts->duplicateContainer("ham"); }})
    EXPECT_THROW(wrong(), std::runtime_error);
}

TEST_F(SpriteExtractorTest, CopiesWhatAScrollContainerHeld) {
  Engine::setupLayout(runtime::parseJson(R"({"layout": {
    "cls": "tolvane.controls.ScrollContainer", "children": [
      {"cls": "quorral.display.Sprite", "params": {"name": "first"}},
      {"cls": "quorral.display.Sprite", "params": {"name": "second", "x": 5}}]}})"),
                      always([this](const Engine::BuildResult& result) { built = result; }));
  const auto list = std::dynamic_pointer_cast<tolvane::ScrollContainer>(built.object);
  const auto rows = SpriteExtractor::forScrollContainer(list, built);
  // The items have moved out of the list, so whoever fills it again starts from an empty one.
  EXPECT_EQ(list->numChildren(), 0);
  EXPECT_EQ(rows->numContents(), 2);
  // Without an index the first item is copied.
  EXPECT_EQ(rows->duplicateScrollContainerItemAt()->name(), "first");
  EXPECT_EQ(rows->duplicateScrollContainerItem("second")->x(), 5);

  // The list is already empty here. This extractor serves only to provoke the error for a call of
  // the wrong kind.
  const auto parts = SpriteExtractor::forPart(list, built);
  const std::pair<const char*, std::function<void()>> wrong[] = {
      {"invalid call for TYPE_SCROLL_CONTAINER", [&] { rows->duplicateContainerAt(0); }},
      {"invalid call for TYPE_PART", [&] { parts->duplicateScrollContainerItem("first"); }},
      {"item not available.", [&] { rows->duplicateAll(); }}};
  for (const auto& [message, call] : wrong) {
    try {
      call();
      // Reached only if the call didn't throw. The loop then goes on with the next case.
      ADD_FAILURE() << message;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

TEST_F(SpriteExtractorTest, ShownValuesGoToALikeObject) {
  const auto row = SpriteExtractor::forGross(built.sprite(), built);
  const auto from = row->duplicateContainer("label"), to = row->duplicateContainer("label");
  std::dynamic_pointer_cast<vorel::ColorTextField>(from)->setText("changed");
  EXPECT_TRUE(SpriteExtractor::copyValues(*from, *to));
  EXPECT_EQ(std::dynamic_pointer_cast<vorel::ColorTextField>(to)->text(), "changed");
  // The source is a text field and the target a sprite. Unlike objects are refused with false, not
  // with an exception.
  EXPECT_FALSE(SpriteExtractor::copyValues(*from, *built.object));
}

TEST_F(SpriteExtractorTest, PartsOfATextAreNotFound) {
  // Child 1 is the label of the row itself. The search doesn't go into a text field, so a named
  // child inside it stays out of reach.
  const auto text = built.sprite()->getChildAt(1);
  std::dynamic_pointer_cast<DisplayObjectContainer>(text)
      ->addChild(std::make_shared<quorral::Quad>(1, 1))
      ->setName("hidden");
  EXPECT_EQ(SpriteExtractor::getChildByNameRecursively(*built.sprite(), "hidden"), nullptr);
}

}  // namespace
}  // namespace yolkmote
