/*
 * Queues raw touches and turns them into touch events when the frame advances. advanceTime() cuts
 * the queue into batches, processBatch() merges each into the touches in progress, and
 * processTouches() sends one event for it up the parent chains of the targets. What listeners mark
 * on the event's touches is copied back into current_, so that it lasts for the later events of
 * the same touch.
 */
#include "platform/quorral/events/TouchProcessor.h"

#include "platform/quorral/display/Stage.h"

namespace quorral {

namespace {
constexpr double TAP_SECONDS = 0.3;  ///< between two taps that count together
constexpr double TAP_DISTANCE = 25;  ///< points
}  // namespace

void TouchProcessor::enqueue(int32_t id, TouchPhase phase, double x, double y) {
  queue_.push_back({id, phase, x, y});
}

// The mouse has id 0. While it is pressed its phase is not HOVER, and its touch goes on
// undisturbed.
void TouchProcessor::enqueueMouseLeftStage() {
  const auto mouse = current_.find(0);
  // Somewhere outside, so that nothing stays hovered.
  if (mouse != current_.end() && mouse->second.phase == TouchPhase::HOVER) {
    enqueue(0, TouchPhase::HOVER, -1, -1);
  }
}

void TouchProcessor::setKeys(bool shift, bool ctrl) {
  shift_ = shift;
  ctrl_ = ctrl;
}

void TouchProcessor::advanceTime(double seconds) {
  elapsed_ += seconds;
  std::erase_if(lastTaps_,
                [this](const Touch& tap) { return elapsed_ - tap.timestamp > TAP_SECONDS; });
  while (!queue_.empty()) {
    // A batch holds each touch once: a finger that was put down and lifted takes two.
    std::vector<RawTouch> batch;
    auto next = queue_.begin();
    // Stops at the first id that repeats: BEGAN 1, BEGAN 2, MOVED 1 gives a batch with the first
    // two and another with the move.
    for (; next != queue_.end(); ++next) {
      const auto same = [&](const RawTouch& other) { return other.id == next->id; };
      if (std::any_of(batch.begin(), batch.end(), same)) break;
      batch.push_back(*next);
    }
    // Taken out before the listeners run, since they may enqueue more touches or clear the queue
    // through cancelTouches().
    queue_.erase(queue_.begin(), next);
    processBatch(batch);
  }
}

void TouchProcessor::processBatch(const std::vector<RawTouch>& batch) {
  // A touch without news in this batch is still reported, as STATIONARY. A hover keeps its phase.
  for (auto& [id, touch] : current_) {
    if (touch.phase == TouchPhase::BEGAN || touch.phase == TouchPhase::MOVED)
      touch.phase = TouchPhase::STATIONARY;
  }
  for (const RawTouch& raw : batch) {
    const bool starts = raw.phase == TouchPhase::BEGAN || raw.phase == TouchPhase::HOVER;
    // A finger whose touch was cancelled moves on unnoticed.
    if (!starts && current_.count(raw.id) == 0) continue;
    update(current_[raw.id], raw);
  }
  std::vector<Touch> touches;
  for (const auto& [id, touch] : current_) touches.push_back(touch);
  // Ended touches leave before the dispatch, so isDown() is already false for them in the
  // listeners, while the copies still tell of the end.
  std::erase_if(current_,
                [](const auto& entry) { return entry.second.phase == TouchPhase::ENDED; });
  if (!touches.empty()) processTouches(touches, shift_, ctrl_);
  // Looked up again by id, because a listener may have emptied current_ through cancelTouches().
  for (const Touch& touch : touches) {
    const auto entry = current_.find(touch.id);
    if (entry == current_.end()) continue;
    entry->second.cancelled = touch.cancelled;
    entry->second.scrolls = touch.scrolls;
  }
}

void TouchProcessor::update(Touch& touch, const RawTouch& raw) {
  const bool starts = raw.phase == TouchPhase::BEGAN || raw.phase == TouchPhase::HOVER;
  const bool isNew = touch.target == nullptr || raw.phase == TouchPhase::BEGAN;
  touch.id = raw.id;
  touch.phase = raw.phase;
  // A new touch has no earlier position and takes its first one for both, which makes its movement
  // zero.
  touch.previousGlobalX = isNew ? raw.x : touch.globalX;
  touch.previousGlobalY = isNew ? raw.y : touch.globalY;
  touch.globalX = raw.x;
  touch.globalY = raw.y;
  touch.timestamp = elapsed_;
  if (starts) {
    touch.cancelled = touch.scrolls = false;
    // A hover looks for its target anew each time, a pressed touch only when it begins.
    touch.target = stage_.hitTest({raw.x, raw.y});
  }
  if (raw.phase == TouchPhase::BEGAN) countTaps(touch);
}

// Builds on an earlier tap nearby: a third tap finds an entry with a count of 2 and gets 3. The
// entry is replaced, so that time and distance are measured from the latest tap.
void TouchProcessor::countTaps(Touch& touch) {
  touch.tapCount = 1;
  const auto near = [&](const Touch& tap) {
    return std::hypot(tap.globalX - touch.globalX, tap.globalY - touch.globalY) <= TAP_DISTANCE;
  };
  const auto last = std::find_if(lastTaps_.begin(), lastTaps_.end(), near);
  if (last != lastTaps_.end()) {
    touch.tapCount += last->tapCount;
    lastTaps_.erase(last);
  }
  lastTaps_.push_back(touch);
}

void TouchProcessor::processTouches(std::vector<Touch>& touches, bool shift, bool ctrl) {
  TouchEvent event(touches, shift, ctrl);
  // Shared by all targets of the batch, so that a common ancestor of two fingers' targets hears
  // the event once.
  std::vector<const DisplayObject*> visited;
  for (const Touch& touch : touches) {
    if (touch.phase != TouchPhase::HOVER) continue;
    // Whoever the mouse has just left hears of it too.
    if (const auto left = hovered_.lock(); left && left != touch.target)
      dispatch(event, left.get(), visited);
    hovered_ = touch.target;
  }
  for (const Touch& touch : touches) {
    dispatch(event, touch.target.get(), visited);
    // What one finger has triggered may have locked the input for the others.
    if (isTouchInputLocked()) break;
  }
  // The event held copies; moving them back shows the caller what listeners have marked.
  touches = std::move(event.touches);
}

void TouchProcessor::dispatch(TouchEvent& event, DisplayObject* target,
                              std::vector<const DisplayObject*>& visited) {
  // Held and fixed before any listener runs, so that changes to the tree don't break the climb.
  std::vector<Ptr<DisplayObject>> chain;
  for (DisplayObject* object = target; object; object = object->parent())
    chain.push_back(object->self());
  event.target = target;
  for (const auto& object : chain) {
    // The batch shares one event, so stopping it also keeps it from the targets that are still to
    // come.
    if (event.isStopped()) return;
    if (std::find(visited.begin(), visited.end(), object.get()) != visited.end()) continue;
    visited.push_back(object.get());
    object->invokeListeners(event);
  }
}

void TouchProcessor::cancelTouches() {
  std::vector<Touch> touches;
  for (auto& [id, touch] : current_) {
    if (touch.phase == TouchPhase::HOVER) continue;
    touch.phase = TouchPhase::ENDED;
    touch.cancelled = true;
    touches.push_back(touch);
  }
  // Emptied before the dispatch, so listeners find no finger down. Later moves of these fingers
  // are ignored until they begin again.
  current_.clear();
  queue_.clear();
  if (!touches.empty()) processTouches(touches, shift_, ctrl_);
}

bool TouchProcessor::isDown(int32_t id) const {
  const auto touch = current_.find(id);
  return touch != current_.end() && touch->second.phase != TouchPhase::HOVER;
}

int32_t TouchProcessor::numCurrentTouches() const {
  return static_cast<int32_t>(current_.size());
}

}  // namespace quorral
