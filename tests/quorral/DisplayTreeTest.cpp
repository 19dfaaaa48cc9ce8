#include <gtest/gtest.h>

#include "platform/quorral/display/Quad.h"
#include "platform/quorral/display/Stage.h"
#include "platform/quorral/events/TouchProcessor.h"

namespace quorral {
namespace {

/// Something with a size that needs no renderer.
class Box : public DisplayObject {
 public:
  Rectangle getBounds(const DisplayObject* space) const override {
    return getTransformationMatrix(space).transform(Rectangle{0, 0, 10, 20});
  }
  void render(Painter&) override {}
};

struct Tree : testing::Test {
  Ptr<Stage> stage = std::make_shared<Stage>(100, 200);
  Ptr<Sprite> sprite = stage->addChild(std::make_shared<Sprite>());
  Ptr<Box> box = sprite->addChild(std::make_shared<Box>());
  TouchProcessor touches{*stage};
};

TEST_F(Tree, SizesScaleTheContentAndLeaveEmptyContainersAlone) {
  sprite->setScaleX(3);
  sprite->setWidth(50);
  EXPECT_DOUBLE_EQ(sprite->scaleX(), 5);
  EXPECT_DOUBLE_EQ(sprite->width(), 50);
  const auto empty = std::make_shared<Sprite>();
  empty->setWidth(50);
  EXPECT_DOUBLE_EQ(empty->scaleX(), 1);
  empty->setRotation(7);
  EXPECT_NEAR(empty->rotation(), 7 - 2 * M_PI, 1e-12);
}

TEST_F(Tree, SpacesThatAreNoAncestors) {
  const auto other = stage->addChild(std::make_shared<Sprite>());
  other->setX(30);
  other->setScaleX(2);
  sprite->setX(10);
  const Point point = box->getTransformationMatrix(other.get()).transform(0, 0);
  EXPECT_DOUBLE_EQ(point.x, -10);
}

TEST_F(Tree, AnObjectMayDisposeItselfInItsOwnListener) {
  int removed = 0;
  box->addEventListener(Event::REMOVED_FROM_STAGE, [&] { ++removed; });
  box->addEventListener("x", [this] { std::exchange(box, nullptr)->dispose(); });
  box->dispatchEventWith("x");
  EXPECT_EQ(removed, 1);
  EXPECT_EQ(sprite->numChildren(), 0);
  runtime::releaseKept();
}

TEST_F(Tree, AGuardedListenerGoesWithItsOwner) {
  const auto listen = [this](const Ptr<Box>& owner) {
    return std::weak_ptr(stage->addEventListener("x", runtime::guard(owner.get(), [] {})));
  };
  const auto first = listen(std::make_shared<Box>());
  const auto second = listen(box);
  EXPECT_TRUE(first.expired());
  EXPECT_FALSE(second.expired());
}

TEST_F(Tree, AClearQuadTakesTouchesAndAHiddenOneDoesNot) {
  const auto cover = stage->addChild(std::make_shared<Quad>(100, 200));
  cover->setAlpha(0);
  EXPECT_EQ(stage->hitTest({5, 5}), cover);
  cover->setVisible(false);
  EXPECT_EQ(stage->hitTest({5, 5}), box);
}

TEST_F(Tree, ATouchKeepsItsTargetAndItsEndReachesAnUntouchableOne) {
  std::string log;
  box->addEventListener(TouchEvent::TOUCH, [&](Event& event) {
    const Touch* touch = static_cast<TouchEvent&>(event).getTouch(*box);
    log += touch->phase == TouchPhase::BEGAN ? "b" : touch->phase == TouchPhase::MOVED ? "m" : "e";
    log += std::to_string(touch->tapCount);
  });
  for (int i = 0; i < 2; ++i) {
    touches.enqueue(1, TouchPhase::BEGAN, 5, 5);
    touches.enqueue(1, TouchPhase::MOVED, 90, 5);
    touches.advanceTime(0.1);
    box->setTouchable(false);
    touches.enqueue(1, TouchPhase::ENDED, 90, 5);
    touches.advanceTime(0.1);
    box->setTouchable(i == 0);
  }
  touches.enqueue(1, TouchPhase::BEGAN, 5, 5);
  touches.advanceTime(0.1);
  EXPECT_EQ(log, "b1m1e1b2m2e2");
}

TEST_F(Tree, CancellingEndsTheTouchesInProgress) {
  bool cancelled = false;
  stage->addEventListener(TouchEvent::TOUCH, [&](Event& event) {
    const Touch& touch = static_cast<TouchEvent&>(event).touches[0];
    cancelled = touch.cancelled && touch.phase == TouchPhase::ENDED;
  });
  touches.enqueue(1, TouchPhase::BEGAN, 5, 5);
  touches.advanceTime(0.1);
  touches.cancelTouches();
  EXPECT_TRUE(cancelled);
  touches.enqueue(1, TouchPhase::MOVED, 6, 6);
  touches.advanceTime(0.1);
  EXPECT_EQ(touches.numCurrentTouches(), 0);
}

TEST_F(Tree, MasksLetTouchesInOnlyWhereTheyAre) {
  const auto mask = std::make_shared<Box>();
  mask->setTouchable(false);
  mask->setY(10);
  sprite->setMask(mask);
  EXPECT_EQ(stage->hitTest({5, 5}), stage);
  EXPECT_EQ(stage->hitTest({5, 15}), box);
}

TEST_F(Tree, TheFrameEventReachesInvisibleObjectsOnTheStage) {
  int frames = 0;
  box->setVisible(false);
  const auto off = std::make_shared<Box>();
  for (const auto& object : {box, off})
    object->addEventListener(Event::ENTER_FRAME, [&] { ++frames; });
  stage->advanceTime(0.1);
  EXPECT_EQ(frames, 1);
}

}  // namespace
}  // namespace quorral
