/*
 * Checks how tweens described as data are started on objects, how they end and when they call
 * back. Most tests store the data in a child's user object, from where the animator takes the
 * entry with the wanted name; others use templates, a JSON string or the node table of a built
 * layout. A shared counter shows how often the callback has run, and time is moved on by hand to
 * look at a tween before, during and after its run.
 */
#include "engine/motion/TweenAnimator.h"

#include "platform/quorral/display/Quad.h"
#include "support/EngineTest.h"

namespace yolkmote {
namespace {

using quorral::Sprite;

Value entry(const char* twname, double seconds, double alpha) {
  return Value::Map{
      {"twname", twname}, {"time", seconds}, {"properties", Value::Map{{"alpha", alpha}}}};
}

struct TweenAnimatorTest : EngineTest {
  // The data may be one entry, a list of entries or empty; empty suits tests that bring their
  // tween from elsewhere.
  Ptr<Sprite> makeChild(const Value& tweenData) {
    auto child = parent->addChild(std::make_shared<Sprite>());
    child->userObject()["tweenData"] = tweenData;
    return child;
  }
  TweenAnimator::Callback count() {
    return always([this] { ++calls; });
  }

  Ptr<Sprite> parent = std::make_shared<Sprite>();
  int calls = 0;
};

TEST_F(TweenAnimatorTest, CallsBackOnceWhenTheLastObjectHasEnded) {
  const auto a = makeChild(Value::List{entry("hide", 0.3, 0), entry("show", 0.1, 1)}),
             b = makeChild(entry("hide", 0.5, 0));
  // Starts "hide" on both children. After 0.4 seconds the one of 0.3 is over and the one of 0.5 is
  // not, so the callback has yet to run; after 0.6 it has run once.
  EXPECT_TRUE(TweenAnimator::startItself(parent, "hide", false, count()));
  run(0.4);
  EXPECT_EQ(a->alpha(), 0);
  EXPECT_EQ(calls, 0);
  run(0.2);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(TweenAnimator::isRunning(b));
  // No child has an entry of this name, so nothing starts and the callback is not used.
  EXPECT_FALSE(TweenAnimator::startItself(parent, "missing", false, count()));
  run(0.1);
  EXPECT_EQ(calls, 1);
}

// Each way is tried halfway from alpha 0 to 1. Cancelling stays at 0.5 and drops the callback,
// stopping stays at 0.5 but calls back, finishing jumps to 1 and calls back.
TEST_F(TweenAnimatorTest, ThreeWaysToEnd) {
  struct Case {
    void (*end)(const Ptr<DisplayObject>&);
    double alpha;
    int calls;
  };
  const Case cases[] = {
      {TweenAnimator::cancelTween, 0.5, 0},
      {TweenAnimator::stopTween, 0.5, 1},
      {[](const Ptr<DisplayObject>& object) { TweenAnimator::finishTween(object); }, 1, 1}};
  for (const Case& c : cases) {
    calls = 0;
    const auto object = makeChild(entry("x", 1, 1));
    object->setAlpha(0);
    TweenAnimator::startItself(object, "x", false, count());
    run(0.5);
    c.end(object);
    EXPECT_NEAR(object->alpha(), c.alpha, 0.02);
    EXPECT_EQ(calls, c.calls);
  }
}

TEST_F(TweenAnimatorTest, WhatItBeginsFromRunsBackUnlessAnotherTargetIsGiven) {
  // Alpha has just a starting value, so it runs from 0 back to the 0.75 it had. For scaleX the
  // delta counts from the starting value: 0 + 2 = 2, and not 1 + 2.
  const auto object = makeChild(Value::Map{{"time", 0.1},
                                           {"from", Value::Map{{"alpha", 0}, {"scaleX", 0}}},
                                           {"delta", Value::Map{{"scaleX", 2}, {"x", "-dx"}}},
                                           {"properties", Value::Map{{"delay", 0.1}}}});
  object->setAlpha(0.75);
  TweenAnimator::startItself(object);
  // The starting value applies at once, even though the tween waits for its delay.
  EXPECT_EQ(object->alpha(), 0);
  run(0.3);
  EXPECT_DOUBLE_EQ(object->alpha(), 0.75);
  EXPECT_DOUBLE_EQ(object->scaleX(), 2);
  // The delay is part of the time: 0.1 + 0.1.
  EXPECT_DOUBLE_EQ(TweenAnimator::getTweenTime(object), 0.2);
}

TEST_F(TweenAnimatorTest, LoopsOfOneTemplateRunInStep) {
  const auto a = makeChild({}), b = makeChild({});
  TweenAnimator::startTween(a, "VIBRATION_HORIZON", Value::Map{{"delta", 10}});
  run(0.3);
  // Begins 0.3 seconds after the first and must still be at the same point of the swing. The check
  // that x is not 0 rules out that both merely stand still.
  TweenAnimator::startTween(b, "VIBRATION_HORIZON", Value::Map{{"delta", 10}});
  run(0.35);
  EXPECT_NEAR(a->x(), b->x(), 1e-9);
  EXPECT_NE(a->x(), 0);
}

TEST_F(TweenAnimatorTest, PlaysTemplatesOnNamedObjectsUntilTheirBaseLeavesTheStage) {
  const auto a = makeChild({}), b = makeChild({});
  a->setName("a");
  b->setName("b");
  Engine::getSceneContainer()->addChild(parent);
  const auto go = [&](const char* seconds) {
    // The name without an object is passed over and does not keep the others from starting.
    return TweenAnimator::start(parent, {"a", "missing", "b"}, "FADEOUT_CURRENT_ALPHA",
                                Value::Map{{"time", seconds}}, count());
  };
  ASSERT_TRUE(go("0.5"));
  run(0.25);
  EXPECT_EQ(calls, 0);
  // Halfway through, taking the parent off the stage finishes the tweens within the call: alpha is
  // at its end value and the callback has run.
  parent->removeFromParent();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(a->alpha(), 0);
  EXPECT_FALSE(TweenAnimator::isRunning(parent, "b"));
  EXPECT_FALSE(TweenAnimator::start(parent, {"a"}, "MISSING"));
}

TEST_F(TweenAnimatorTest, InitialValuesCanBePutBackLater) {
  const auto object = makeChild({});
  object->setName("a");
  const auto started = TweenAnimator::startPrimevally(
      parent, object, R"([{"time": 0.1, "properties": {"alpha": 0, "x": 30}}])");
  run(0.2);
  // Adds to the value the tween has reached, 30 + 5, and passes over a property it does not know.
  TweenAnimator::applyDelta(parent, {"a"}, {{"x", 5}, {"unknown", 5}});
  EXPECT_EQ(object->x(), 35);
  // Goes back to the values from before the tween, so the added 5 is gone as well.
  TweenAnimator::recoverInitial(parent, started, {"a"});
  EXPECT_EQ(object->x(), 0);
  EXPECT_EQ(object->alpha(), 1);
}

TEST_F(TweenAnimatorTest, PlaysTheTweensOfABuiltLayout) {
  const auto a = makeChild({}), b = makeChild({});
  // The entries stand in the table, while the children's own data is empty, so this shows that the
  // table is what gets read.
  const quorralbuilder::NodeTable nodes = {
      {a, Value::Map{{"tweenData", entry("show", 0.1, 0.5)}}},
      {b, Value::Map{{"tweenData", Value::List{entry("hide", 0.1, 0), entry("show", 0.3, 0.5)}}}}};
  TweenAnimator::startBuiltin(parent, nodes, {}, "show", count());
  run(0.2);
  EXPECT_EQ(a->alpha(), 0.5);
  EXPECT_EQ(calls, 0);
  TweenAnimator::stop(parent);
  EXPECT_EQ(b->alpha(), 0.5) << "stopping finishes unless told otherwise";
  EXPECT_EQ(calls, 1);
}

TEST_F(TweenAnimatorTest, ACallbackMayStartTheNextAndDisposeItsObject) {
  const auto object = makeChild(entry("a", 0.1, 0));
  TweenAnimator::startItself(object, "a", false, always([&] {
                               object->dispose();
                               ++calls;
                               // Would raise the counter to 2 if it ran. The object is already
                               // disposed, so the tween must not play, nor may starting it do
                               // harm.
                               TweenAnimator::startItself(object, "a", false, count());
                             }));
  run(0.5);
  EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace yolkmote
