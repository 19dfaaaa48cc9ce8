/*
 * Finds where a touch lies in an object's space and which touches of an event belong to an object.
 * A touch belongs to its target and to each ancestor of that, found by climbing the parents.
 */
#include "platform/quorral/events/Touch.h"

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace quorral {

Point Touch::getLocation(const DisplayObject* space) const {
  return space ? space->globalToLocal({globalX, globalY}) : Point{globalX, globalY};
}

Point Touch::getPreviousLocation(const DisplayObject* space) const {
  return space ? space->globalToLocal({previousGlobalX, previousGlobalY})
               : Point{previousGlobalX, previousGlobalY};
}

// Both points go through the object's present transform, so a movement of the object itself
// between them doesn't show.
Point Touch::getMovement(const DisplayObject* space) const {
  const Point now = getLocation(space), before = getPreviousLocation(space);
  return {now.x - before.x, now.y - before.y};
}

// Goes by the tree as it is now; a touch without a target is on nothing.
bool Touch::isTouching(const DisplayObject& object) const {
  for (const DisplayObject* on = target.get(); on; on = on->parent()) {
    if (on == &object) return true;
  }
  return false;
}

// A negative id stands for any touch. The pointer leads into the event's own list and must not
// outlive it.
const Touch* TouchEvent::getTouch(const DisplayObject& on, std::optional<TouchPhase> phase,
                                  int32_t id) const {
  for (const Touch& touch : touches) {
    if (touch.isTouching(on) && (!phase || touch.phase == *phase) && (id < 0 || touch.id == id))
      return &touch;
  }
  return nullptr;
}

std::vector<const Touch*> TouchEvent::getTouches(const DisplayObject& on,
                                                 std::optional<TouchPhase> phase) const {
  std::vector<const Touch*> found;
  for (const Touch& touch : touches) {
    if (touch.isTouching(on) && (!phase || touch.phase == *phase)) found.push_back(&touch);
  }
  return found;
}

bool TouchEvent::interactsWith(const DisplayObject& on) const {
  return std::any_of(touches.begin(), touches.end(), [&](const Touch& touch) {
    return touch.isTouching(on) && touch.phase != TouchPhase::ENDED;
  });
}

}  // namespace quorral
