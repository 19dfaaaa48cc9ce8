#pragma once

#include <vector>

#include "platform/quorral/events/EventDispatcher.h"

namespace quorral {

using runtime::Later;
using runtime::Ptr;

/// Whatever a clock moves on. Not an Object: display objects are animatable beside being objects.
class Animatable {
 public:
  virtual ~Animatable() = default;
  virtual void advanceTime(double seconds) = 0;
  /// A finished object leaves its clock after the tick.
  virtual bool isFinished() const { return false; }
};

/// A call after a delay, once or repeatedly. Cancelling it is dropping it from its clock.
class DelayedCall : public Animatable {
 public:
  DelayedCall(Later<void()> call, double seconds, int32_t repeatCount = 1)
      : call_(std::move(call)), totalTime_(seconds), repeatCount_(repeatCount) {}
  void advanceTime(double seconds) override;
  bool isFinished() const override { return finished_; }
  void complete();  ///< calls now and ends
  void cancel() { finished_ = true; }

  void setRepeatCount(int32_t count) { repeatCount_ = count; }  ///< 0 repeats without end

 private:
  Later<void()> call_;
  double currentTime_ = 0, totalTime_;
  int32_t repeatCount_;
  bool finished_ = false;
};

/// A clock: moves its objects on, in the order in which they came. Objects may be added and
/// removed while it advances; new ones start with the next tick.
class Juggler : public Animatable, public runtime::Object {
 public:
  void add(Ptr<Animatable> object);
  void remove(const Animatable* object);
  void remove(const Ptr<Animatable>& object) { remove(object.get()); }
  bool contains(const Animatable* object) const;
  void purge();
  std::vector<Ptr<Animatable>> objects() const;

  Ptr<DelayedCall> delayCall(Later<void()> call, double seconds);
  /// `repeatCount` 0 is without end.
  Ptr<DelayedCall> repeatCall(Later<void()> call, double seconds, int32_t repeatCount = 0);
  void advanceTime(double seconds) override;

 private:
  std::vector<Ptr<Animatable>> objects_;  ///< null where one was removed during a tick
  int32_t advancing_ = 0;
};

}  // namespace quorral
