/*
 * Checks how tween descriptions become running tweens. The fixture supplies two templates through
 * an asset manager, add() creates a quad and files its description under that object, and start()
 * then works through the tree below the root. Time passes only through run(), so positions can be
 * compared at exact moments.
 */
#include "platform/quorral/display/Quad.h"
#include "platform/runtime/Json.h"
#include "quorralbuilder/engine/tween/TemplateTweenBuilder.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"

namespace quorralbuilder {
namespace {

using quorral::Sprite;
using runtime::parseJson;

struct TweensTest : DisplayTest {
  TweensTest() {
    assets.addObject("tween_template", parseJson(R"({"template": [
      {"name": "MOVE", "tweenData": {"time": "time", "delta": {"x": "-dx"},
        "properties": {"alpha": {"value": "to", "default_value": 0.5}, "rgb": "0xFF0000FF"}}},
      {"name": "SWING", "tweenData": {"time": 1, "delta": {"x": 10},
        "properties": {"repeatCount": 0, "reverse": true}}}]})"));
    engine.bind({.assetManager = &assets});
    // Templates are kept statically, so they are cleared before and after each test and none of
    // them reach the next.
    TweenTemplate::clear();
    stage().addChild(root);
  }
  ~TweensTest() override { TweenTemplate::clear(); }

  Ptr<quorral::Quad> add(const std::string& tweenData) {
    const auto object = root->addChild(std::make_shared<quorral::Quad>(10, 10));
    params[object] = parseJson(R"({"tweenData": )" + tweenData + "}");
    return object;
  }

  FakeEngine engine;
  quorral::AssetManager assets;
  Ptr<Sprite> root = std::make_shared<Sprite>();
  NodeTable params;
  TemplateTweenBuilder tweens;
};

TEST_F(TweensTest, TemplatesTakeTheirVariablesFromTheEntry) {
  // The entry's time is taken over and "-dx" turns 40 into -40. As "to" is missing, alpha falls
  // back to 0.5. The rgb entry becomes a color without its top byte, so 0xFF0000FF gives 255.
  EXPECT_EQ(TweenTemplate::getTween("MOVE", parseJson(R"({"dx": 40, "time": 2})")),
            parseJson(R"({"time": 2, "delta": {"x": -40},
                          "properties": {"alpha": 0.5, "color": 255}})"));
  EXPECT_EQ(TweenTemplate::getTween("MOVE", Value::Map())["time"], Value(0));
  EXPECT_TRUE(TweenTemplate::getTween("HOP").isNull());
}

TEST_F(TweensTest, NamedTweensWaitUntilTheyAreAskedFor) {
  const Value data = parseJson(R"([{"twname": "show", "time": 1}, {"twname": "hide", "time": 2},
                                   {"twname": "show", "time": 3}, {"time": 4}])");
  // Each name is listed once, in order of appearance, and the unnamed entry is left out.
  EXPECT_EQ(tweendata::getTweenNameList(data), std::vector<std::string>({"show", "hide"}));
  // The name itself is removed. A single match comes back as an object, several as a list.
  EXPECT_EQ(tweendata::getNamedTween(data, "hide"), parseJson(R"({"time": 2})"));
  EXPECT_EQ(tweendata::getNamedTween(data, "show"), parseJson(R"([{"time": 1}, {"time": 3}])"));
  EXPECT_TRUE(tweendata::getNamedTween(data, "on").isNull());
  EXPECT_TRUE(tweendata::hasNamedTween(Value::Map{{"tweenData", data}}, "hide"));

  const auto object = add(R"({"twname": "show", "time": 1, "properties": {"x": 50}})");
  tweens.start(root, params);
  run(1);
  EXPECT_EQ(object->x(), 0);
}

TEST_F(TweensTest, StoppingPutsEverythingBack) {
  // The last two entries, an unknown template and one without a time, must not keep the first two
  // from running.
  const auto object = add(R"([{"time": 1, "from": {"alpha": 0}, "properties": {"alpha": 0.5}},
      {"time": 1, "from": {"scaleX": 0}, "delta": {"scaleX": 1}}, {"std": "MISSING"}, {"x": 3}])");
  tweens.start(root, params);
  // The "from" values apply at once, before any time has passed.
  EXPECT_EQ(object->alpha(), 0);
  EXPECT_EQ(object->scaleX(), 0);
  run(1.1);
  EXPECT_NEAR(object->alpha(), 0.5, 1e-9);
  EXPECT_NEAR(object->scaleX(), 1, 1e-9);
  tweens.stop(root);
  // Back to the value before the start, neither the 0 of "from" nor the 0.5 reached.
  EXPECT_EQ(object->alpha(), 1);
  tweens.start(root, params);
  // Taking the root off the stage has to restore the values just as stop() does.
  root->removeFromParent();
  EXPECT_EQ(object->alpha(), 1);
  EXPECT_EQ(object->scaleX(), 1);
}

TEST_F(TweensTest, LoopsOfOneTemplateSwingTogether) {
  const auto first = add(R"({"std": "SWING"})");
  first->setName("first");
  // Only objects with the given names are started, so a name has to be set before the call.
  tweens.start(root, params, {"first"});
  run(0.3);
  const auto second = add(R"({"std": "SWING"})"),
             alone = add(R"({"std": "SWING", "noSync": true})");
  second->setName("second");
  alone->setName("alone");
  tweens.start(root, params, {"second", "alone"});
  run(1);
  // Started 0.3 s later, the second quad joins the first in mid-swing. With noSync, the other
  // begins its own swing and stays behind.
  EXPECT_NEAR(second->x(), first->x(), 1e-6);
  EXPECT_GT(std::abs(alone->x() - first->x()), 1);
}

}  // namespace
}  // namespace quorralbuilder
