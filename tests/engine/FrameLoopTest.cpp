/*
 * Checks what happens in and between frames: the game clock, callbacks spread over frames,
 * jugglers, touch locks, swipes and the fit of the canvas. The tests move time by hand through
 * frame and run, so results depend on the seconds passed in and not on the speed of the machine.
 * Most of them count calls or collect a string in a callback and compare it after a known number
 * of frames or touches.
 */
#include "engine/LockKey.h"
#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/display/Quad.h"
#include "platform/quorral/events/SwipeRecognizer.h"
#include "support/EngineTest.h"

namespace yolkmote {
namespace {

using FrameLoopTest = EngineTest;

// One frame of 15 seconds moves the clock by 10000 ms at most. While suspended, a frame of a
// second adds nothing to it, yet sequential callbacks still run.
TEST_F(FrameLoopTest, TheGameClockIsCutAndStandsStillWhileSuspended) {
  const uint32_t before = Engine::now();
  frame(15);
  EXPECT_EQ(Engine::now() - before, 10000u);
  int calls = 0;
  Engine::suspend(true);
  Engine::addSequentialCallback(always([&] { ++calls; }));
  frame(1);
  EXPECT_EQ(Engine::now() - before, 10000u);
  EXPECT_EQ(calls, 1);
  Engine::suspend(false);
}

// A frame of 0 seconds stays in the same millisecond and leaves the callback waiting; one
// millisecond more is enough to run it.
TEST_F(FrameLoopTest, TwoUpdatesInOneMillisecondAreOne) {
  int calls = 0;
  Engine::addSequentialCallback(always([&] { ++calls; }));
  frame(0);
  EXPECT_EQ(calls, 0);
  frame(0.001);
  EXPECT_EQ(calls, 1);
}

TEST_F(FrameLoopTest, SequentialCallbacksSpreadOverFramesWhenTheyAreSlow) {
  int calls = 0;
  for (int i = 0; i < 3; ++i) {
    Engine::addSequentialCallback(always([&] {
      ++calls;
      // Each callback costs 60 ms. After two of them the frame has used 120 ms and leaves the
      // third to the next frame.
      clock.advance(60);
    }));
  }
  frame();
  EXPECT_EQ(calls, 2);
  frame();
  EXPECT_EQ(calls, 3);
}

TEST_F(FrameLoopTest, PurgingCompletesEverythingButNotForEver) {
  JugglerEx juggler;
  int calls = 0;
  juggler.repeatCall(always([&] { ++calls; }), 1);
  juggler.purgeWithComplete();
  EXPECT_EQ(calls, 1);
  // Each completed tween adds another, so a purge that waited for an empty juggler would not end.
  // The first call comes from the test itself, which leaves room for at most ten more below the
  // limit of 12.
  std::function<void()> again = [&] {
    const auto tween = std::make_shared<quorral::Tween>(std::make_shared<quorral::Sprite>(), 1);
    tween->onComplete = always([&] { again(); });
    juggler.add(tween);
    ++calls;
  };
  again();
  juggler.purgeWithComplete();
  EXPECT_TRUE(juggler.objects().empty());
  EXPECT_LT(calls, 12);
}

TEST_F(FrameLoopTest, PurgingGoesOnAfterACallThatThrows) {
  JugglerEx juggler;
  int calls = 0;
  // The throwing call is added first, so the second one shows that the purge went on past it.
  juggler.delayCall(always([] { throw std::runtime_error("a careless screen"); }), 1);
  juggler.delayCall(always([&] { ++calls; }), 1);
  juggler.purgeWithComplete();
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(juggler.objects().empty());
}

TEST_F(FrameLoopTest, ATapWhoseHandlerFailsLeavesNoLock) {
  Engine::getSceneContainer()
      ->addChild(std::make_shared<quorral::Quad>(640, 1136))
      ->addEventListener(quorral::TouchEvent::TOUCH, [] {
        // Both holds are taken before the throw, so the handler can't give them back itself.
        Engine::lockTouchInput("a page");
        Engine::showLoading("an answer");
        throw std::runtime_error("a careless screen");
      });
  press(320, 500);
  EXPECT_FALSE(Engine::isTouchInputLocked());
  EXPECT_FALSE(Engine::hasLocks());
}

TEST_F(FrameLoopTest, AFingerThatCameDownUnderALockIsNeverHeard) {
  int heard = 0;
  Engine::getSceneContainer()
      ->addChild(std::make_shared<quorral::Quad>(640, 1136))
      ->addEventListener(quorral::TouchEvent::TOUCH, [&](quorral::Event& event) {
        auto& stage = quorral::Display::current().stage();
        // Counts the end of a touch alone. The first finger lands under the lock and stays unheard
        // though the lock is gone before it moves; the tap after it counts.
        if (static_cast<quorral::TouchEvent&>(event).getTouch(stage, quorral::TouchPhase::ENDED))
          ++heard;
      });
  run(2);
  Engine::lockTouchInput("test");
  press(320, 500);
  Engine::unlockTouchInput("test");
  move(322, 500);
  release(322, 500);
  EXPECT_EQ(heard, 0);
  tap(320, 500);
  EXPECT_EQ(heard, 1);
}

TEST_F(FrameLoopTest, LocksAreFreeOnlyWhenNobodyHoldsOne) {
  Engine::lockTouchInput(classKey<EngineTest>());
  Engine::lockTouchInput("other");
  // Locks are kept by key and not counted: one unlock frees "other" although it was locked twice.
  // The key of the class still holds the input until its own unlock.
  Engine::lockTouchInput("other");
  Engine::unlockTouchInput("other");
  EXPECT_TRUE(Engine::isTouchInputLocked());
  Engine::unlockTouchInput(classKey<EngineTest>());
  EXPECT_FALSE(Engine::isTouchInputLocked());
}

TEST_F(FrameLoopTest, StageTouchesAreHeardInTheOrderInWhichTheyWereAskedFor) {
  run(2);
  std::string heard;
  // Asking again under the same key moves it to the end, so c, b, a, c is heard as "bac". Without
  // a, the release adds "bc".
  for (const std::string key : {"c", "b", "a", "c"})
    Engine::addTouchStageCallback(key, runtime::always([&heard, key] { heard += key; }));
  press(320, 500);
  EXPECT_EQ(heard, "bac");
  Engine::removeTouchStageCallback("a");
  release(320, 500);
  EXPECT_EQ(heard, "bacbc");
}

TEST_F(FrameLoopTest, SwipesToTheSideCountByTheirSpeedAlone) {
  quorral::SwipeRecognizer recognizer(quorral::Display::current().stage().self());
  Engine::setSwipeGestureDefaultParam(recognizer);
  std::string heard;
  recognizer.onSwipe = [&](const quorral::Point& way) { heard += way.x > 0 ? "right " : "left "; };
  const struct {
    double x, y, secondsPerStep;
  } ways[] = {{200, 20, 0.02}, {-200, 20, 0.02}, {20, 200, 0.02}, {300, 0, 0.3}};
  // The first two ways cover 200 in five steps of 0.02 s, about 2000 a second. The last goes
  // farther, 300, but takes 1.5 s, about 200 a second, and doesn't count; nor does the one that
  // runs mostly downwards.
  for (const auto& way : ways) {
    press(320, 500);
    for (int step = 1; step <= 5; ++step) {
      sendPointer(runtime::InputEvent::POINTER_MOVE, 320 + way.x * step / 5,
                  500 + way.y * step / 5);
      frame(way.secondsPerStep);
    }
    release(320 + way.x, 500 + way.y);
  }
  EXPECT_EQ(heard, "right left ");
}

struct LetterboxCase {
  int32_t width, height;
  quorral::Rectangle bounds;
};

TEST(Letterbox, FitsTheCanvasOnEveryScreen) {
  // The origin is half of the room left over. At 1080 x 2340 the scale is 1080 / 640 = 1.6875, the
  // height becomes about 1386, and (1386 - 1136) / 2 gives 125. At 1536 x 2048 the height decides:
  // the width becomes 852, and (852 - 640) / 2 gives 106.
  const LetterboxCase cases[] = {{640, 1136, {0, 0, 640, 1136}},
                                 {540, 959, {0, 0, 640, 1136}},
                                 {1080, 2340, {0, 125, 640, 1136}},
                                 {1536, 2048, {106, 0, 700, 1136}}};
  // An empty TestBody makes the fixture a class that can be built by hand. Each round destroys its
  // engine before the next size starts.
  struct Sized : EngineTest {
    explicit Sized(const LetterboxCase& c) : EngineTest(c.width, c.height) {}
    void TestBody() override {}
  };
  for (const auto& c : cases) {
    const Sized test(c);
    EXPECT_EQ(Engine::getSceneBounds(), c.bounds) << c.width;
    const auto picture = takePicture("letterbox-" + std::to_string(c.width));
    // The canvas itself is still empty.
    const bool isCanvas = c.height == 1136;
    EXPECT_EQ(picture->pixel(0, c.height - 1) == 0xFFFFF6E3, isCanvas) << c.width;
  }
}

}  // namespace
}  // namespace yolkmote
