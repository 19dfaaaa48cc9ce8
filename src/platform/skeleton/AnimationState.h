#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/skeleton/Animation.h"
#include "platform/skeleton/Skeleton.h"

namespace skeleton {

/// How long one animation of a skeleton takes to fade into another.
class AnimationStateData {
 public:
  explicit AnimationStateData(Ptr<const SkeletonData> data) : data_(std::move(data)) {}

  const Ptr<const SkeletonData>& skeletonData() const { return data_; }
  void setMix(std::string_view from, std::string_view to, double seconds);
  double mix(const std::string& from, const std::string& to) const;

  double defaultMix = 0;  ///< seconds, for animations without a mix of their own

 private:
  Ptr<const SkeletonData> data_;
  std::map<std::pair<std::string, std::string>, double> mixes_;
};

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

/// Plays the animations of one skeleton. Higher tracks cover lower ones where they have keys.
class AnimationState {
 public:
  explicit AnimationState(Ptr<AnimationStateData> data) : data_(std::move(data)) {}
  AnimationState(const AnimationState&) = delete;
  AnimationState& operator=(const AnimationState&) = delete;

  const Ptr<AnimationStateData>& data() const { return data_; }

  /// Replaces what plays and waits on the track. Throws when the skeleton lacks the animation.
  Ptr<TrackEntry> setAnimation(int32_t track, std::string_view name, bool loop);
  /// Follows what plays and waits on the track. A delay above 0 counts from the start of the entry
  /// before it; 0 or less from where that one's pass ends, less the time of the mix.
  Ptr<TrackEntry> addAnimation(int32_t track, std::string_view name, bool loop, double delay = 0);
  /// The pose stays as it is.
  void clearTrack(int32_t track);
  void clearTracks();
  /// Null when nothing plays there.
  Ptr<TrackEntry> current(int32_t track) const;

  double timeScale = 1;

  /// Moves time on and calls the listeners.
  void update(double seconds);
  /// Poses the skeleton anew, or leaves it alone when nothing plays.
  void apply(Skeleton& skeleton);

  /// One animation that is posed over the tracks at a time set from outside; null for none.
  void setManualAnimation(Ptr<const Animation> animation);
  const Ptr<const Animation>& manualAnimation() const { return manual_; }
  void setManualTime(double seconds) { manualTime_ = seconds; }
  double manualTime() const { return manualTime_; }

 private:
  struct Track {
    Ptr<TrackEntry> current;
    std::deque<Ptr<TrackEntry>> waiting;
  };
  struct Notice {
    Ptr<TrackEntry> entry;
    std::vector<std::function<void()>> TrackEntry::*listeners;
    const Event* event;
  };

  Ptr<TrackEntry> makeEntry(std::string_view name, bool loop) const;
  Track& track(int32_t index);
  void play(Track& track, Ptr<TrackEntry> entry);
  void advance(Track& track, double seconds);
  void advance(const Ptr<TrackEntry>& entry, double seconds);
  void tellPassed(const Ptr<TrackEntry>& entry, double seconds, bool events);
  void tellEvents(const Ptr<TrackEntry>& entry, double after, double until);
  void end(Ptr<TrackEntry> entry);
  void deliver();
  void apply(TrackEntry& entry, Skeleton& skeleton, Pose& pose, size_t depth);

  Ptr<AnimationStateData> data_;
  std::vector<Track> tracks_;
  std::deque<Notice> notices_;
  bool delivering_ = false;
  std::deque<Pose> mixes_;  ///< kept for their memory
  Ptr<const Animation> manual_;
  double manualTime_ = 0;
};

}  // namespace skeleton
