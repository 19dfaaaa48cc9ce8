/*
 * Raises an invisible-or-not touch area for as long as a released creature's tween lasts. The time
 * and the scroll page are kept apart, and each change of either goes through updateYolkmoteQuad().
 */
#include "ui/room/TouchShield.h"

#include "engine/Engine.h"
#include "ui/room/HomeScroller.h"

namespace yolkmote {

TouchShield::TouchShield(Ptr<quorral::DisplayObject> quad, Ptr<vorel::ManuallySpineButton> creature)
    : yolkmoteQuad(std::move(quad)),
      creature_(std::move(creature)),
      scrollPageIndex_(HomeScroller::PAGE_ROOM) {
  creature_->setDispatcher(yolkmoteQuad);
  updateYolkmoteQuad();
}

void TouchShield::setScrollPageIndex(int32_t pageIndex) {
  scrollPageIndex_ = pageIndex;
  updateYolkmoteQuad();
}

void TouchShield::raise() {
  // Seconds become milliseconds: 0.5 lasts 500. Another release starts the time afresh.
  finishYolkmoteQuadTime_ = Engine::now() + runtime::toInt(creature_->releaseTweenTime * 1000);
  updateYolkmoteQuad();
}

void TouchShield::advanceTime() {
  if (!finishYolkmoteQuadTime_ || !Engine::hasCome(*finishYolkmoteQuadTime_)) return;
  finishYolkmoteQuadTime_.reset();
  updateYolkmoteQuad();
}

void TouchShield::updateYolkmoteQuad() {
  // Time runs on at the kitchen wall, so an early return to the room shows the quad again.
  yolkmoteQuad->setVisible(finishYolkmoteQuadTime_ && scrollPageIndex_ == HomeScroller::PAGE_ROOM);
}

}  // namespace yolkmote
