#pragma once

#include <optional>
#include <vector>

#include "platform/quorral/events/Event.h"
#include "platform/quorral/geom/Geometry.h"

namespace quorral {

class DisplayObject;

enum class TouchPhase { HOVER, BEGAN, MOVED, STATIONARY, ENDED };

/// One finger (or the mouse) on the stage.
class Touch {
 public:
  int32_t id = 0;
  TouchPhase phase = TouchPhase::HOVER;
  double globalX = 0, globalY = 0;
  double previousGlobalX = 0, previousGlobalY = 0;
  int32_t tapCount = 0;
  double timestamp = 0;  ///< seconds of the touch processor's clock
  /// Whoever takes a touch over marks it for the others.
  mutable bool cancelled = false;
  /// A scroller moves under it. The game's buttons forgive that up to a limit of their own.
  mutable bool scrolls = false;
  Ptr<DisplayObject> target;

  bool isTaken() const { return cancelled || scrolls; }

  /// Position in the space of an object, or on the stage for null.
  Point getLocation(const DisplayObject* space) const;
  Point getPreviousLocation(const DisplayObject* space) const;
  Point getMovement(const DisplayObject* space) const;
  bool isTouching(const DisplayObject& object) const;  ///< the target is the object or inside it
};

/// The touches of one batch, sent to every object that one of them has as its target; bubbles.
class TouchEvent : public Event {
 public:
  static constexpr const char* TOUCH = "touch";

  explicit TouchEvent(std::vector<Touch> touches, bool shift = false, bool ctrl = false,
                      bool bubbles = true)
      : Event(TOUCH, bubbles), touches(std::move(touches)), shiftKey(shift), ctrlKey(ctrl) {}

  /// The first touch on the object or something inside it, in the phase if one is given.
  const Touch* getTouch(const DisplayObject& on, std::optional<TouchPhase> phase = {},
                        int32_t id = -1) const;
  std::vector<const Touch*> getTouches(const DisplayObject& on,
                                       std::optional<TouchPhase> phase = {}) const;
  /// Whether a finger or the mouse rests on the object after this event.
  bool interactsWith(const DisplayObject& on) const;

  std::vector<Touch> touches;
  const bool shiftKey, ctrlKey;
};

}  // namespace quorral
