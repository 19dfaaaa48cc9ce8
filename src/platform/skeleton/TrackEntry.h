#pragma once

#include <functional>
#include <vector>

#include "platform/skeleton/Animation.h"

namespace skeleton {

/// One play of an animation on a track.
class TrackEntry {
 public:
  TrackEntry(Ptr<const Animation> animation, bool loop)
      : animation_(std::move(animation)), loop_(loop) {}

  const Animation& animation() const { return *animation_; }
  bool loop() const { return loop_; }
  double trackTime() const { return time_; }  ///< seconds since its start, over all passes
  double animationTime() const;               ///< seconds into the animation

  double timeScale = 1;
  double mixDuration = 0;  ///< seconds in which it takes over from what played before it

  /// Listeners run while the state is updated, and may change the state.
  void onStart(std::function<void()> listener) { start_.push_back(std::move(listener)); }
  /// At the end of every pass.
  void onComplete(std::function<void()> listener) { complete_.push_back(std::move(listener)); }
  /// When it has no more part in the pose.
  void onEnd(std::function<void()> listener) { end_.push_back(std::move(listener)); }
  void onEvent(std::function<void(const Event&)> listener) {
    event_.push_back(std::move(listener));
  }

 private:
  friend class AnimationState;
  double passes() const;

  const Ptr<const Animation> animation_;
  const bool loop_;
  double time_ = 0;
  /// Before it starts; counted on the track time of the entry before it, or else in seconds.
  double delay_ = 0;
  double mixTime_ = 0;
  Ptr<TrackEntry> from_;  ///< what it is still taking over from
  bool started_ = false, applied_ = false, interrupted_ = false;
  std::vector<std::function<void()>> start_, complete_, end_;
  std::vector<std::function<void(const Event&)>> event_;
};

}  // namespace skeleton
