#include <gtest/gtest.h>

#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/display/Sprite.h"

namespace quorral {
namespace {

using runtime::always;

TEST(Juggler, ObjectsMayLeaveAndJoinWhileItAdvances) {
  Juggler juggler;
  std::string log;
  Ptr<DelayedCall> second;
  juggler.delayCall(always([&] {
                      log += "a";
                      juggler.remove(second);
                      juggler.delayCall(always([&] { log += "c"; }), 0.1);
                    }),
                    1);
  second = juggler.delayCall(always([&] { log += "b"; }), 1);
  juggler.advanceTime(1);
  EXPECT_EQ(log, "a");
  juggler.advanceTime(0.1);
  EXPECT_EQ(log, "ac");
  EXPECT_TRUE(juggler.objects().empty());
}

TEST(Juggler, RepeatedCallsCatchUp) {
  Juggler juggler;
  int calls = 0;
  const auto call = juggler.repeatCall(always([&] { ++calls; }), 1);
  juggler.advanceTime(2.5);
  EXPECT_EQ(calls, 2);
  juggler.advanceTime(0.5);
  EXPECT_EQ(calls, 3);
  call->cancel();
  juggler.advanceTime(10);
  EXPECT_EQ(calls, 3);
}

TEST(Tween, RunsBackAndForthAfterItsDelay) {
  const auto sprite = std::make_shared<Sprite>();
  Tween tween(sprite, 1);
  tween.animate("x", 10);
  tween.animate("noSuchProperty", 1);
  tween.delay = 1;
  tween.repeatCount = 2;
  tween.reverse = true;
  int completed = 0;
  tween.onComplete = always([&] { ++completed; });
  sprite->setX(4);
  tween.advanceTime(0.5);
  sprite->setX(0);  // start values are read when the delay has passed
  const std::pair<double, double> steps[] = {{1, 5}, {0.5, 10}, {0.25, 7.5}, {0.75, 0}};
  for (const auto& [seconds, x] : steps) {
    tween.advanceTime(seconds);
    EXPECT_DOUBLE_EQ(sprite->x(), x);
  }
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(tween.isFinished());
}

TEST(Tween, ForcedToItsEndWhateverRemains) {
  const auto sprite = std::make_shared<Sprite>();
  Tween tween(sprite, 5, "easeOutBack");
  tween.animate("alpha", 0.25);
  tween.delay = 3;
  tween.repeatCount = 0;
  tween.forceFinish();
  tween.advanceTime(0.01);
  EXPECT_DOUBLE_EQ(sprite->alpha(), 0.25);
  EXPECT_TRUE(tween.isFinished());
}

}  // namespace
}  // namespace quorral
