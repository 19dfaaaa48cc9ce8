/*
 * Watches the touch events of one object for swipes. onTouch() remembers where a finger came down
 * and measures its later moves from there in pixels, and isSwipe() judges direction, length and
 * average speed. After a swipe nothing more is followed until the next finger comes down.
 */
#include "platform/quorral/events/SwipeRecognizer.h"

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Device.h"

namespace quorral {

namespace {
/// Inches. Less is a finger that trembles, however fast.
constexpr double SHORTEST_WAY = 0.08;
/// Seconds. Touches within one frame all bear its time.
constexpr double SHORTEST_TIME = 1.0 / 60;
}  // namespace

SwipeRecognizer::SwipeRecognizer(const Ptr<DisplayObject>& object)
    : minDistance(runtime::device::screenDensity() / 6),
      object_(object),
      listener_(
          object->addEventListener(TouchEvent::TOUCH, runtime::guard(this, [this](Event& event) {
                                     onTouch(static_cast<const TouchEvent&>(event));
                                   }))) {}

SwipeRecognizer::~SwipeRecognizer() {
  if (const auto object = object_.lock()) object->removeEventListener(TouchEvent::TOUCH, listener_);
}

void SwipeRecognizer::onTouch(const TouchEvent& event) {
  const auto object = object_.lock();
  if (const Touch* began = event.getTouch(*object, TouchPhase::BEGAN)) {
    start_ = *began;
    // A kept target would hold that object in memory.
    start_.target = nullptr;
    follows_ = true;
  }
  // The start is noted even while disabled, so a swipe can still count if enabled turns true
  // during the touch.
  if (!follows_ || !enabled) return;
  const Touch* moved = event.getTouch(*object, TouchPhase::MOVED, start_.id);
  if (!moved) return;
  const double density = Display::current().pixelsPerPoint();
  const Point offset = {(moved->globalX - start_.globalX) * density,
                        (moved->globalY - start_.globalY) * density};
  if (!isSwipe(offset, moved->timestamp - start_.timestamp)) return;
  follows_ = false;
  // Whatever the finger has pressed lets go.
  moved->cancelled = true;
  // Calls a copy, because onSwipe goes when the callback destroys the recognizer.
  if (const auto call = onSwipe) call(offset);
}

bool SwipeRecognizer::isSwipe(const Point& offset, double seconds) const {
  const bool horizontal = std::abs(offset.x) > std::abs(offset.y);
  const double way = horizontal ? offset.x : offset.y;
  // The longer axis decides and a tie goes to the vertical: (30, -40) is UP, with a way of 40.
  const int32_t direction = horizontal ? (way > 0 ? RIGHT : LEFT) : (way > 0 ? DOWN : UP);
  if ((directions & direction) == 0) return false;
  const double distance = std::abs(way);
  // The least time avoids a division by zero: 40 pixels at equal timestamps make 40 / 16.7, about
  // 2.4 pixels a millisecond.
  const double speed = distance / (std::max(seconds, SHORTEST_TIME) * 1000);
  return distance >= minDistance ||
         (speed >= minSpeed && distance >= SHORTEST_WAY * runtime::device::screenDensity());
}

}  // namespace quorral
