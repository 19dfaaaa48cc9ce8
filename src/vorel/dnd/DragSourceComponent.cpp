/*
 * Turns a touch into a drag with a picture under the finger. onTouch() remembers the id of a touch
 * that begins on the component, if the listener allows it, and calls startDrag() when that same
 * touch moves. The picture is a texture set beforehand or one drawn from the component, and
 * dropAvatarTexture() clears it after the drag or when the component leaves the stage.
 */
#include "vorel/dnd/DragSourceComponent.h"

#include "platform/quorral/core/Display.h"

namespace vorel {

using quorral::Display;
using quorral::Event;
using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;
using tolvane::DragDropEvent;
using tolvane::DragDropManager;

const runtime::ClassInfo& DragSourceComponent::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<DragSourceComponent>(
      "vorel.dnd.DragSourceComponent", DragDropComponent::classInfo());
  return info;
}

DragSourceComponent::DragSourceComponent() {
  addEventListener(TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<TouchEvent&>(event)); });
  addEventListener(DragDropEvent::DRAG_START, [this](Event& event) {
    const auto listener = listener_.lock();
    if (enabled() && listener) listener->dragStarted(dynamic_cast<DragDropEvent&>(event), *this);
  });
  addEventListener(DragDropEvent::DRAG_COMPLETE, [this](Event& event) {
    // Done even when disabled or without a listener, and before the listener is told, so a picture
    // it sets for the next drag is kept.
    dropAvatarTexture();
    const auto listener = listener_.lock();
    if (enabled() && listener) listener->dragCompleted(dynamic_cast<DragDropEvent&>(event), *this);
  });
  addEventListener(Event::REMOVED_FROM_STAGE, [this] {
    dropAvatarTexture();
    if (const auto avatar = std::exchange(avatar_, nullptr)) avatar->dispose();
  });
}

void DragSourceComponent::setEnabled(bool enabled) {
  // -1 means that no touch is waiting to become a drag. After a change of state, the finger has to
  // go down again.
  touchId_ = -1;
  DragDropComponent::setEnabled(enabled);
}

void DragSourceComponent::setAvatarTexture(quorral::Image& image) {
  auto& display = Display::current();
  avatarTexture_ = display.drawToTexture(image, image.getBounds(&image), display.pixelsPerPoint());
}

void DragSourceComponent::dropAvatarTexture() {
  // Without a texture the shared offset is left alone, so removing a source that has no picture
  // doesn't disturb another one's drag.
  if (!avatarTexture_) return;
  avatarTexture_ = nullptr;
  offsetCenter_ = false;
  avatarOffset() = {};
}

void DragSourceComponent::onTouch(const TouchEvent& event) {
  if (!enabled()) return;
  if (DragDropManager::isDragging()) {
    // During a drag, moves serve only to stop lists that the finger has left.
    if (const Touch* touch = event.getTouch(*this, TouchPhase::MOVED)) stopScrolling(*touch);
    return;
  }
  if (touchId_ < 0) {
    const Touch* touch = event.getTouch(*this, TouchPhase::BEGAN);
    const auto listener = listener_.lock();
    if (touch && (!listener || listener->isDraggable(event, *this))) touchId_ = touch->id;
    return;
  }
  const Touch* touch = event.getTouch(*this, {}, touchId_);
  if (!touch) return;
  // A finger lifted without moving starts no drag.
  if (touch->phase == TouchPhase::ENDED) touchId_ = -1;
  if (touch->phase != TouchPhase::MOVED) return;
  touchId_ = -1;
  startDrag(*touch);
}

void DragSourceComponent::startDrag(const Touch& touch) {
  auto& display = Display::current();
  if (!avatarTexture_)
    avatarTexture_ = display.drawToTexture(*this, getBounds(this), display.pixelsPerPoint());
  // The last avatar outlives its drag for getAvatar(), so it is disposed only here or on removal
  // from the stage.
  if (avatar_) avatar_->dispose();
  avatar_ = std::make_shared<quorral::Image>(avatarTexture_);
  const quorral::Point at = touch.getLocation(this);
  if (offsetCenter_ && avatarTexture_) {
    // For an 80 x 60 texture touched at (10, 20) this gives (30, 10). The drag below then starts
    // at (-40, -30), which puts the middle under the finger.
    avatarOffset() = {runtime::toInt(avatarTexture_->width() / 2 - at.x),
                      runtime::toInt(avatarTexture_->height() / 2 - at.y)};
  }
  const auto data = std::make_shared<tolvane::DragData>();
  // The source travels as the data itself, which is how sourceOf() finds it at the target.
  data->setDataForFormat(dragFormat(), self<DragSourceComponent>());
  DragDropManager::startDrag(self(), touch, data, avatar_,
                             {-at.x - avatarOffset().x, -at.y - avatarOffset().y});
}

}  // namespace vorel
