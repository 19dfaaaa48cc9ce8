#pragma once

#include <functional>
#include <limits>

#include "platform/quorral/events/EventDispatcher.h"
#include "platform/quorral/events/Touch.h"

namespace quorral {

/// Tells once for each finger that came down on an object, or inside it, and sweeps in one of the
/// wanted directions: far enough, or fast enough. It listens for as long as it lives.
class SwipeRecognizer {
 public:
  enum Direction : int32_t { RIGHT = 1, LEFT = 2, UP = 4, DOWN = 8 };

  explicit SwipeRecognizer(const Ptr<DisplayObject>& object);
  ~SwipeRecognizer();
  SwipeRecognizer(const SwipeRecognizer&) = delete;

  int32_t directions = RIGHT | LEFT | UP | DOWN;
  double minDistance;  ///< pixels; a sixth of an inch at first
  /// Pixels a millisecond, on average since the finger came down.
  double minSpeed = std::numeric_limits<double>::infinity();
  bool enabled = true;
  /// Gets the way from where the finger came down, in pixels. May destroy the recognizer.
  std::function<void(const Point& offset)> onSwipe;

  const runtime::Life& life() const { return life_; }

 private:
  void onTouch(const TouchEvent& event);
  bool isSwipe(const Point& offset, double seconds) const;

  const runtime::Life life_;
  const Weak<DisplayObject> object_;
  Listener listener_;
  Touch start_;  ///< of the finger that came down last
  bool follows_ = false;
};

}  // namespace quorral
