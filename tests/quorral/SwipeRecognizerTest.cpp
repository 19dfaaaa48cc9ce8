/*
 * Plays finger movements to a recognizer and counts the swipes it reports. The fixture sets up a
 * touchable area and collects the reported offsets, and swipes() presses, moves in ten timed
 * steps, releases and returns the count. Limits are set on the recognizer before a movement
 * starts, and they count in pixels, while the movements are given in points.
 */
#include "platform/quorral/events/SwipeRecognizer.h"

#include "platform/quorral/display/Quad.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/runtime/Window.h"
#include "support/DisplayTest.h"
#include "support/Input.h"

namespace quorral {
namespace {

class SwipeRecognizerTest : public DisplayTest {
 protected:
  SwipeRecognizerTest() {
    display->setViewPort({0, 0, 640, 480});  // two pixels to a point
    area_ = stage().addChild(std::make_shared<Sprite>());
    area_->addChild(std::make_shared<Quad>(300, 240));
    swipe_ = std::make_unique<SwipeRecognizer>(area_);
    swipe_->onSwipe = [this](const Point& offset) { offsets_.push_back(offset); };
  }

  /// From the middle so far, in points; each of the ten steps is a frame.
  size_t swipes(double x, double y, double secondsPerStep = 0.01) {
    // Starting empty makes the returned size the count for this movement alone.
    offsets_.clear();
    press(150, 120);
    for (int32_t step = 1; step <= 10; ++step) {
      // The tenth step already reaches the end point, so the release adds no distance.
      sendPointer(runtime::InputEvent::POINTER_MOVE, 150 + x * step / 10, 120 + y * step / 10);
      frame(secondsPerStep);
    }
    release(150 + x, 120 + y);
    return offsets_.size();
  }

  Ptr<Sprite> area_;
  std::unique_ptr<SwipeRecognizer> swipe_;
  std::vector<Point> offsets_;
};

TEST_F(SwipeRecognizerTest, FarEnoughInAWantedDirection) {
  swipe_->minDistance = 100;
  const struct {
    int32_t direction;
    double x, y;
  } ways[] = {{SwipeRecognizer::RIGHT, 55, 20},
              {SwipeRecognizer::LEFT, -55, 20},
              {SwipeRecognizer::UP, -20, -55},
              {SwipeRecognizer::DOWN, 20, 55}};
  // 55 points are 110 pixels and pass the limit of 100, while 0.8 of that, 88 pixels, falls short.
  // Each direction is tried with all four movements and may accept only its own.
  for (const auto& way : ways) {
    swipe_->directions = way.direction;
    for (const auto& other : ways)
      EXPECT_EQ(swipes(other.x, other.y), &way == &other) << way.direction << other.direction;
    EXPECT_EQ(swipes(way.x * 0.8, way.y * 0.8), 0) << way.direction;
  }
}

TEST_F(SwipeRecognizerTest, FastEnoughSinceTheFingerCameDown) {
  // Puts the distance out of reach, so that speed alone decides.
  swipe_->minDistance = INT32_MAX;
  swipe_->minSpeed = 1;
  // 60 points are 120 pixels in 100 ms, or 1.2 pixels per ms. With steps twice as long it is 0.6,
  // below the limit of 1.
  EXPECT_EQ(swipes(60, 0, 0.01), 1);
  EXPECT_GT(offsets_.at(0).x, 0);
  EXPECT_EQ(swipes(-60, 0, 0.01), 1);
  EXPECT_LT(offsets_.at(0).x, 0);
  EXPECT_EQ(swipes(60, 0, 0.02), 0);
  swipe_->minSpeed = 0.01;
  // 6 pixels in 100 ms are faster than 0.01, yet too short a way to count.
  EXPECT_EQ(swipes(3, 0, 0.01), 0) << "a trembling finger";
  EXPECT_EQ(swipes(145, 0, 0.01), 1) << "once, however far";
  // The area ends at x = 300, so this touch begins outside and does not count after moving in. The
  // size is still 1 from the swipe before.
  press(305, 10);
  move(200, 10);
  EXPECT_EQ(offsets_.size(), 1) << "came down elsewhere";
}

TEST_F(SwipeRecognizerTest, CanBeSwitchedOffAndEndedFromItsCallback) {
  swipe_->enabled = false;
  EXPECT_EQ(swipes(60, 0), 0);
  swipe_->enabled = true;
  int32_t calls = 0;
  swipe_->onSwipe = [&](const Point&) {
    swipe_.reset();
    ++calls;
  };
  // The first swipe destroys the recognizer from its own callback, so the second finds nobody to
  // tell, and the listener on the area must be gone.
  swipes(60, 0);
  swipes(60, 0);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(area_->hasEventListener(TouchEvent::TOUCH));
}

}  // namespace
}  // namespace quorral
