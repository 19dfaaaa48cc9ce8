/*
 * Runs one drag at a time, from startDrag() to a drop or a cancel. The current Drag listens to the
 * stage, moves the avatar with its finger and looks for the nearest DropTarget below it. That
 * target gets DRAG_ENTER and has to call acceptDrag() to receive moves, an exit or the drop. Both
 * endings go through finish(), which reports DRAG_COMPLETE to the source, and the destructor then
 * takes off the listeners and the avatar.
 */
#include "platform/tolvane/dragDrop/DragDropManager.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/WindowEvent.h"

namespace tolvane {

using quorral::Display;
using quorral::Event;
using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;

namespace {

class Drag {
 public:
  Drag(const Ptr<DisplayObject>& source, int32_t touchId, Ptr<DragData> data,
       const Ptr<DisplayObject>& avatar, Point offset)
      : source_(source),
        touchId_(touchId),
        data_(std::move(data)),
        avatar_(avatar),
        offset_(offset) {
    auto& stage = Display::current().stage();
    onTouch_ = stage.addEventListener(
        TouchEvent::TOUCH, [this](Event& event) { follow(dynamic_cast<TouchEvent&>(event)); });
    onFrame_ = stage.addEventListener(Event::ENTER_FRAME, [this] {
      // The end of a touch may pass unheard.
      if (!Display::current().touchProcessor().isDown(touchId_)) DragDropManager::cancelDrag();
    });
    onClose_ = Display::current().windowEvents().addEventListener(
        quorral::WindowEvent::CLOSED, [] { DragDropManager::cancelDrag(); });
    if (!avatar_) return;
    // The avatar lies under the finger and must not be what the hit test in findTarget() finds.
    avatar_->setTouchable(false);
    stage.addChild(avatar_);
  }

  ~Drag() {
    auto& display = Display::current();
    display.stage().removeEventListener(TouchEvent::TOUCH, onTouch_);
    display.stage().removeEventListener(Event::ENTER_FRAME, onFrame_);
    display.windowEvents().removeEventListener(quorral::WindowEvent::CLOSED, onClose_);
    if (avatar_) avatar_->removeFromParent();
  }
  Drag(const Drag&) = delete;

  void moveTo(const Point& place) {
    place_ = place;
    if (!avatar_) return;
    avatar_->setX(place.x + offset_.x);
    avatar_->setY(place.y + offset_.y);
  }

  // The event carries the finger's place in the receiver's own coordinates, so moveTo() has to
  // come first. A null receiver is skipped, which callers use to send nothing.
  void send(const char* type, const Ptr<DisplayObject>& to, bool isDropped = false) const {
    if (!to) return;
    DragDropEvent event(type, data_, isDropped, to->globalToLocal(place_));
    to->dispatchEvent(event);
  }

  // Climbs from the object under the finger to the first DropTarget among it and its parents, or
  // to null when there is none.
  void findTarget() {
    Ptr<DisplayObject> under = Display::current().stage().hitTest(place_);
    while (under && !dynamic_cast<DropTarget*>(under.get()))
      under = under->parent() ? under->parent()->self() : nullptr;
    const auto present = target_.lock();
    if (under == present) return send(DragDropEvent::DRAG_MOVE, accepted_ ? present : nullptr);
    leave();
    // Set before DRAG_ENTER goes out, because accept() compares with it when the handler answers.
    target_ = under;
    send(DragDropEvent::DRAG_ENTER, under);
  }

  void leave() {
    const auto target = target_.lock();
    target_.reset();
    // A target that never accepted hears of no exit; the flag is cleared before the event, so a
    // nested call can't send it twice.
    if (std::exchange(accepted_, false)) send(DragDropEvent::DRAG_EXIT, target);
  }

  void accept(const DisplayObject& target) { accepted_ = target_.lock().get() == &target; }

  /// Whether a target has taken it.
  bool drop() {
    // Without an accepted target nothing is sent, and the source later learns that the drop
    // failed.
    const auto target = accepted_ ? target_.lock() : nullptr;
    target_.reset();
    accepted_ = false;
    send(DragDropEvent::DRAG_DROP, target, true);
    return target != nullptr;
  }

  const Ptr<DisplayObject>& source() const { return source_; }

 private:
  void follow(const TouchEvent& event);

  const Ptr<DisplayObject> source_;
  const int32_t touchId_;
  const Ptr<DragData> data_;
  const Ptr<DisplayObject> avatar_;
  const Point offset_;
  Point place_;
  runtime::Weak<DisplayObject> target_;
  bool accepted_ = false;
  quorral::Listener onTouch_, onFrame_, onClose_;
};

/// Shared, since what it tells others may end it.
Ptr<Drag>& current() {
  static Ptr<Drag> drag;
  return drag;
}

void finish(bool drops) {
  // Taken out before any event is sent, so a handler that calls cancelDrag() finds nothing to end,
  // and one that starts a new drag doesn't touch this one. The local pointer keeps the drag alive
  // until DRAG_COMPLETE is out.
  const Ptr<Drag> drag = std::exchange(current(), nullptr);
  if (!drag) return;
  const bool isDropped = drops && drag->drop();
  if (!drops) drag->leave();
  drag->send(DragDropEvent::DRAG_COMPLETE, drag->source(), isDropped);
}

void Drag::follow(const TouchEvent& event) {
  const auto mine = [this](const Touch& touch) { return touch.id == touchId_; };
  const auto touch = std::find_if(event.touches.begin(), event.touches.end(), mine);
  if (touch == event.touches.end() || touch->phase == TouchPhase::STATIONARY) return;
  // Handlers called below may cancel the drag; this keeps the object alive until the method
  // returns.
  const Ptr<Drag> kept = current();
  const bool ends = touch->phase == TouchPhase::ENDED;
  moveTo({touch->globalX, touch->globalY});
  // Runs on release as well, so a target entered only at that moment can still accept and get the
  // drop.
  findTarget();
  if (ends) finish(true);
}

}  // namespace

void DragDropManager::startDrag(const Ptr<DisplayObject>& source, const Touch& touch,
                                Ptr<DragData> data, const Ptr<DisplayObject>& avatar,
                                Point offset) {
  // The source of a drag still under way gets its DRAG_COMPLETE before the new one begins.
  cancelDrag();
  current() = std::make_shared<Drag>(source, touch.id, std::move(data), avatar, offset);
  const Ptr<Drag> drag = current();
  drag->moveTo({touch.globalX, touch.globalY});
  drag->send(DragDropEvent::DRAG_START, source);
}

void DragDropManager::acceptDrag(const DisplayObject& target) {
  if (current()) current()->accept(target);
}

void DragDropManager::cancelDrag() {
  finish(false);
}

bool DragDropManager::isDragging() {
  return current() != nullptr;
}

}  // namespace tolvane
