#pragma once

#include <deque>
#include <vector>

#include "platform/skeleton/AnimationStateData.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/TrackEntry.h"

namespace skeleton {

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
