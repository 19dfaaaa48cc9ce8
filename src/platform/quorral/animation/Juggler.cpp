/*
 * Drives everything that runs on time. A Juggler passes each tick to its objects, and a
 * DelayedCall is one such object that turns the seconds into calls. Since these calls may add,
 * remove or purge objects, or advance the same clock again, entries are only set to null during a
 * tick and erased once the outermost advance has ended.
 */
#include "platform/quorral/animation/Juggler.h"

namespace quorral {

void DelayedCall::advanceTime(double seconds) {
  // A long gap holds several periods; the shortest one keeps this loop bounded.
  constexpr double SHORTEST = 0.001;
  // With a period of 0.5 s, a tick of 1.2 s calls twice and leaves 0.2 s in currentTime_. The
  // condition is checked again after each call because the call may cancel its own object.
  while (!finished_) {
    const double rest = std::max(totalTime_, SHORTEST) - currentTime_;
    if (seconds < rest) {
      currentTime_ += seconds;
      return;
    }
    seconds -= std::max(rest, 0.0);
    currentTime_ = 0;
    if (repeatCount_ == 1) return complete();
    if (repeatCount_ > 1) --repeatCount_;
    call_();
  }
}

void DelayedCall::complete() {
  if (finished_) return;
  // Set before the call, so that a complete() from inside it returns at once. Moving the call out
  // also frees what it captured as soon as it has run.
  finished_ = true;
  const auto call = std::exchange(call_, nullptr);
  call();
}

void Juggler::add(Ptr<Animatable> object) {
  if (object && !contains(object.get())) objects_.push_back(std::move(object));
}

void Juggler::remove(const Animatable* object) {
  if (!object) return;
  for (auto& entry : objects_) {
    if (entry.get() == object) entry = nullptr;
  }
  if (!advancing_) std::erase(objects_, nullptr);
}

bool Juggler::contains(const Animatable* object) const {
  const auto same = [&](const Ptr<Animatable>& entry) { return entry && entry.get() == object; };
  // A finished object counts as absent even while its entry is still there, so add() accepts it
  // again.
  return std::any_of(objects_.begin(), objects_.end(), same) && !object->isFinished();
}

void Juggler::purge() {
  if (advancing_) {
    // The list keeps its length, since advanceTime() is still walking it by index.
    std::fill(objects_.begin(), objects_.end(), nullptr);
  } else {
    objects_.clear();
  }
}

std::vector<Ptr<Animatable>> Juggler::objects() const {
  std::vector<Ptr<Animatable>> living;
  for (const auto& object : objects_) {
    if (object && !object->isFinished()) living.push_back(object);
  }
  return living;
}

Ptr<DelayedCall> Juggler::delayCall(Later<void()> call, double seconds) {
  return repeatCall(std::move(call), seconds, 1);
}

Ptr<DelayedCall> Juggler::repeatCall(Later<void()> call, double seconds, int32_t repeatCount) {
  auto delayed = std::make_shared<DelayedCall>(std::move(call), seconds, repeatCount);
  add(delayed);
  return delayed;
}

void Juggler::advanceTime(double seconds) {
  if (seconds <= 0) return;
  // An exception out of an object must leave the clock usable.
  struct Depth {
    int32_t& count;
    explicit Depth(int32_t& count) : count(count) { ++count; }
    ~Depth() { --count; }
  };
  {
    const Depth depth(advancing_);
    // Objects added during the tick lie beyond this count. The loop uses indices because push_back
    // may move the storage.
    const size_t count = objects_.size();
    for (size_t i = 0; i < count; ++i) {
      // This copy keeps the object alive if it is removed while it advances.
      const Ptr<Animatable> object = objects_[i];
      if (object && !object->isFinished()) object->advanceTime(seconds);
      if (object && object->isFinished()) objects_[i] = nullptr;
    }
  }
  if (!advancing_) std::erase(objects_, nullptr);
}

}  // namespace quorral
