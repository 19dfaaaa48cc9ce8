/*
 * Carries things from a source to a basket with simulated touches and checks the order in which
 * both sides are told. One listener serves as source and target and appends a word per call, so a
 * single string holds the whole sequence across both. Each expectation takes that string and
 * empties it, which keeps the drags within a test apart. The last case looks at how dragging and
 * scrolling share one finger.
 */
#include "platform/tolvane/controls/ScrollContainer.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "vorel/dnd/DragSourceComponent.h"
#include "vorel/dnd/DropTargetComponent.h"

namespace vorel {
namespace {

using quorral::Quad;
using tolvane::DragDropEvent;
using tolvane::DragDropManager;

/// Writes down what it hears.
struct Listener : DragSourceListener, DropTargetListener {
  bool isDraggable(const quorral::TouchEvent&, DragSourceComponent&) override { return draggable; }
  void dragStarted(const DragDropEvent&, DragSourceComponent&) override { heard += "started "; }
  void dragCompleted(const DragDropEvent& event, DragSourceComponent&) override {
    heard += event.isDropped ? "delivered " : "returned ";
  }
  bool dragEnter(const DragDropEvent&, DragSourceComponent* source) override {
    // A null source would show up as "stranger" in the sequence, so "enter" also confirms that the
    // source was passed on.
    heard += source ? "enter " : "stranger ";
    // The answer decides whether the thing may be dropped here.
    return accepts;
  }
  void dragExit(const DragDropEvent&, DragSourceComponent*) override { heard += "exit "; }
  void dropped(const DragDropEvent&, DragSourceComponent*) override { heard += "dropped "; }

  std::string take() { return std::exchange(heard, ""); }

  bool draggable = true, accepts = true;
  std::string heard;
};

struct DragDropTest : DisplayTest {
  // The source covers 20 to 80 both ways and the basket x from 180 to 300, so a point such as
  // (100, 100) lies on neither.
  DragDropTest() {
    source = make<DragSourceComponent>(20, 20, 60, 60, 0xE08030);
    basket = make<DropTargetComponent>(180, 20, 120, 200, 0x305080);
    source->setDragSourceListener(listener);
    basket->setDropTargetListener(listener);
  }

  template <class T>
  Ptr<T> make(double x, double y, double width, double height, uint32_t color) {
    const auto component = stage().addChild(std::make_shared<T>());
    component->setX(x);
    component->setY(y);
    component->setWidth(width);
    component->setHeight(height);
    component->setBackgroundSkin(std::make_shared<Quad>(width, height, color));
    return component;
  }

  FakeEngine engine;
  Ptr<Listener> listener = std::make_shared<Listener>();
  Ptr<DragSourceComponent> source;
  Ptr<DropTargetComponent> basket;
};

TEST_F(DragDropTest, AThingIsCarriedAndDropped) {
  frame();
  press(30, 30);
  move(60, 40);
  move(200, 100);
  picture("drag");
  // The drag starts at the move to x = 60, which is 40 from the source's left edge. The avatar
  // keeps that grip: 200 - 40 = 160.
  EXPECT_EQ(source->getAvatar()->x(), 160);
  release(200, 100);
  EXPECT_EQ(listener->take(), "started enter dropped delivered ");
  EXPECT_FALSE(DragDropManager::isDragging());

  source->setAvatarOffsetCenter();
  press(30, 30);
  move(200, 100);
  // Now the avatar, 60 wide, is held by its middle: 200 - 30 = 170.
  EXPECT_EQ(source->getAvatar()->x(), 170);
  move(100, 100);
  release(100, 100);
  EXPECT_EQ(listener->take(), "started enter exit returned ");

  // A target that refuses is asked once and hears nothing more: no exit and no drop, while the
  // source learns that its thing came back.
  listener->accepts = false;
  drag(30, 30, 200, 100);
  EXPECT_EQ(listener->take(), "started enter returned ");
  listener->draggable = false;
  drag(30, 30, 200, 100);
  EXPECT_EQ(listener->take(), "");
}

TEST_F(DragDropTest, WhatFitsNotIsLeftAlone) {
  frame();
  // With another format, or when disabled, the basket is not even asked, so "enter" is absent.
  basket->setDragFormat("other");
  drag(30, 30, 200, 100);
  EXPECT_EQ(listener->take(), "started returned ");
  basket->setDragFormat(source->dragFormat());
  basket->setEnabled(false);
  drag(30, 30, 200, 100);
  EXPECT_EQ(listener->take(), "started returned ");

  // Locked input ends a drag.
  basket->setEnabled(true);
  press(30, 30);
  move(200, 100);
  // Cancelling first takes the thing out of the basket and then returns it, and lifting the finger
  // afterwards must not report a second end.
  DragDropManager::cancelDrag();
  EXPECT_EQ(listener->take(), "started enter exit returned ");
  release(200, 100);
  EXPECT_EQ(listener->take(), "");
}

TEST_F(DragDropTest, APlaceInsideABasketBelongsToIt) {
  const auto place = std::make_shared<DragDropComponent>();
  place->setWidth(50);
  place->setHeight(50);
  basket->addChild(place);
  frame();
  // A component cannot be dropped on the basket that already holds it, though a source from
  // outside can.
  EXPECT_FALSE(place->canDropTo(basket.get()));
  EXPECT_TRUE(source->canDropTo(basket.get()));
  press(30, 30);
  // This point is over the small place inside the basket, 180 to 230 across, and the basket still
  // gets the drop.
  move(190, 30);
  EXPECT_EQ(listener->take(), "started enter ");
  release(190, 30);
  EXPECT_EQ(listener->take(), "dropped delivered ");
}

TEST_F(DragDropTest, AListStandsStillWhenAThingHasLeftItsPlace) {
  const auto list = stage().addChild(std::make_shared<tolvane::ScrollContainer>());
  list->setWidth(100);
  list->setHeight(240);
  list->addChild(std::make_shared<Quad>(100, 1000, 0x404040));
  const auto thing = std::make_shared<DragSourceComponent>();
  thing->addChild(std::make_shared<Quad>(80, 60, 0xE08030));
  thing->setY(100);
  list->addChild(thing);
  frame();
  press(40, 130);
  // Still over the thing's place, so the finger scrolls the list.
  move(40, 120);
  const double before = list->verticalScrollPosition();
  // Off the list, which is 100 wide. The position is read after this move, so whatever it still
  // scrolled is accepted, and from then on the list must stand still.
  move(160, 60);
  const double after = list->verticalScrollPosition();
  for (double y = 60; y > 0; y -= 10) move(160, y);
  EXPECT_GT(before, 0);
  EXPECT_EQ(list->verticalScrollPosition(), after);
  release(160, 0);
}

}  // namespace
}  // namespace vorel
