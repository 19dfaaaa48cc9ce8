#pragma once

#include <map>
#include <vector>

#include "platform/quorral/events/Touch.h"

namespace quorral {

class Stage;

/// Turns raw touches into touch events, in batches of one for each frame. The game derives its own.
class TouchProcessor {
 public:
  explicit TouchProcessor(Stage& stage) : stage_(stage) {}
  virtual ~TouchProcessor() = default;

  /// Raw input from the window, in stage coordinates.
  void enqueue(int32_t id, TouchPhase phase, double x, double y);
  void enqueueMouseLeftStage();
  void setKeys(bool shift, bool ctrl);

  /// Once a frame: finds targets and hands the batches on. A touch keeps the target on which it
  /// began until it ends; an object that became untouchable blocks new touches only.
  void advanceTime(double seconds);

  /// Ends all touches in progress now, marked as cancelled.
  void cancelTouches();
  int32_t numCurrentTouches() const;
  /// Whether that finger touches now. Its end may pass unheard while touches are locked.
  bool isDown(int32_t id) const;
  /// For input that doesn't pass through here, such as the wheel.
  virtual bool isTouchInputLocked() const { return false; }

 protected:
  /// Dispatches one batch. The one step that a game replaces.
  virtual void processTouches(std::vector<Touch>& touches, bool shift, bool ctrl);

  Stage& stage_;

 private:
  struct RawTouch {
    int32_t id;
    TouchPhase phase;
    double x, y;
  };
  void processBatch(const std::vector<RawTouch>& batch);
  void update(Touch& touch, const RawTouch& raw);
  void countTaps(Touch& touch);
  static void dispatch(TouchEvent& event, DisplayObject* target,
                       std::vector<const DisplayObject*>& visited);

  std::vector<RawTouch> queue_;
  std::map<int32_t, Touch> current_;
  std::vector<Touch> lastTaps_;
  Weak<DisplayObject> hovered_;
  double elapsed_ = 0;
  bool shift_ = false, ctrl_ = false;
};

}  // namespace quorral
