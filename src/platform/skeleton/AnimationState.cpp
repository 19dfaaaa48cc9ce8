/*
 * Plays queues of animations on numbered tracks, fades each into the next and poses a skeleton
 * from them. An update moves the tracks on and swaps in waiting entries, while starts, ends,
 * completed passes and events only gather in notices_. Listeners are called from that queue after
 * the tracks were walked, so they can change tracks without upsetting the loop. A replaced entry
 * hangs behind its successor through from_ while the fade lasts, and posing goes down that chain
 * recursively.
 */
#include "platform/skeleton/AnimationState.h"

namespace skeleton {

namespace {

/// Animations that fade into one another at once. The oldest has next to no weight by then.
constexpr int MOST_MIXED = 4;

}  // namespace

Ptr<TrackEntry> AnimationState::makeEntry(std::string_view name, bool loop) const {
  Ptr<const Animation> animation = data_->skeletonData()->findAnimation(name);
  if (!animation) throw std::invalid_argument("no animation named \"" + std::string(name) + "\"");
  return std::make_shared<TrackEntry>(std::move(animation), loop);
}

// Creates the tracks up to the index. Growing tracks_ may move them, so a Track reference must not
// be kept across a call with a higher index.
AnimationState::Track& AnimationState::track(int32_t index) {
  if (index < 0) throw std::invalid_argument("no such track");
  if (tracks_.size() <= static_cast<size_t>(index)) tracks_.resize(index + 1);
  return tracks_[index];
}

Ptr<TrackEntry> AnimationState::setAnimation(int32_t index, std::string_view name, bool loop) {
  // Comes first, so that an unknown name throws before the track is changed.
  Ptr<TrackEntry> entry = makeEntry(name, loop);
  Track& track = this->track(index);
  track.waiting.clear();
  if (track.current) {
    track.current->interrupted_ = true;
    entry->mixDuration = data_->mix(track.current->animation().name(), entry->animation().name());
  }
  // An end noticed here waits in the queue until the next update or clear delivers it.
  play(track, entry);
  return entry;
}

Ptr<TrackEntry> AnimationState::addAnimation(int32_t index, std::string_view name, bool loop,
                                             double delay) {
  Ptr<TrackEntry> entry = makeEntry(name, loop);
  Track& track = this->track(index);
  entry->delay_ = std::max(0.0, delay);
  // On an empty track the entry becomes current at once and waits out its delay there, unposed.
  if (!track.current) {
    play(track, entry);
    return entry;
  }
  const TrackEntry& last = track.waiting.empty() ? *track.current : *track.waiting.back();
  entry->mixDuration = data_->mix(last.animation().name(), entry->animation().name());
  // Turns the delay into a time of the entry before. In a loop of 2 s with passes() at 1, the pass
  // ends at 4; a mix of 0.5 and a delay of 0 give 3.5.
  if (delay <= 0) {
    const double duration = last.animation().duration();
    const double end =
        last.loop() ? (last.passes() + 1) * duration : std::max(duration, last.trackTime());
    entry->delay_ = std::max(0.0, end + delay - entry->mixDuration);
  }
  track.waiting.push_back(entry);
  return entry;
}

void AnimationState::play(Track& track, Ptr<TrackEntry> entry) {
  Ptr<TrackEntry> before = std::exchange(track.current, entry);
  if (!before) return;
  if (entry->mixDuration <= 0) {
    end(std::move(before));
    return;
  }
  if (before->interrupted_ && !before->applied_) {
    // Nobody has seen it: take over from what it was taking over from.
    entry->from_ = std::move(before->from_);
    // Its from_ was moved away, so this ends only the unseen entry and the older ones go on
    // fading.
    end(std::move(before));
  } else {
    entry->from_ = std::move(before);
  }
  // Three steps from the new entry reach the fourth of the chain; whatever hangs behind that is
  // ended.
  TrackEntry* mixed = entry.get();
  for (int i = 1; i < MOST_MIXED && mixed; ++i) mixed = mixed->from_.get();
  if (mixed) end(std::move(mixed->from_));
}

void AnimationState::clearTrack(int32_t index) {
  Track& cleared = track(index);
  cleared.waiting.clear();
  end(std::move(cleared.current));
  deliver();
}

void AnimationState::clearTracks() {
  for (Track& track : tracks_) {
    track.waiting.clear();
    end(std::move(track.current));
  }
  deliver();
}

Ptr<TrackEntry> AnimationState::current(int32_t track) const {
  // A negative track turns into a huge index and so gives null.
  const auto index = static_cast<size_t>(track);
  return index < tracks_.size() ? tracks_[index].current : nullptr;
}

void AnimationState::update(double seconds) {
  for (Track& track : tracks_) advance(track, seconds * timeScale);
  deliver();
}

// Spends the seconds on the current entry and hands what is left to the next. At time 1 with
// timeScale 2, a step of 0.4 and a next entry due at 1.5, 0.25 s are used and 0.15 s go on to the
// next turn.
void AnimationState::advance(Track& track, double seconds) {
  while (const Ptr<TrackEntry> entry = track.current) {
    if (!entry->started_ && entry->delay_ > 0) {
      const double waited = std::min(entry->delay_, seconds);
      entry->delay_ -= waited;
      seconds -= waited;
      if (entry->delay_ > 0) return;
    }
    // With nothing waiting the time is never reached, so the code below can rely on a front entry.
    // The max keeps an overdue entry from turning time back.
    const double nextTime =
        track.waiting.empty() ? HUGE_VAL : std::max(entry->time_, track.waiting.front()->delay_);
    if (entry->time_ + seconds * entry->timeScale < nextTime) {
      advance(entry, seconds);
      return;
    }
    // The rest of the time belongs to the next entry.
    const double used = entry->timeScale > 0 ? (nextTime - entry->time_) / entry->timeScale : 0;
    advance(entry, used);
    seconds = std::max(0.0, seconds - used);
    Ptr<TrackEntry> next = std::move(track.waiting.front());
    track.waiting.pop_front();
    // The delay counted on the clock of the entry before; left in place, it would be waited out a
    // second time.
    next->delay_ = 0;
    play(track, std::move(next));
  }
}

void AnimationState::advance(const Ptr<TrackEntry>& entry, double seconds) {
  for (Ptr<TrackEntry> mixed = entry; mixed; mixed = mixed->from_) {
    // Fading entries move on too, but only the newest one tells its events.
    tellPassed(mixed, seconds * mixed->timeScale, mixed == entry);
    mixed->mixTime_ += seconds;
  }
  for (TrackEntry* mixed = entry.get(); mixed; mixed = mixed->from_.get()) {
    // A finished fade ends all that hangs behind this entry, not just its neighbour.
    if (mixed->mixTime_ >= mixed->mixDuration) end(std::move(mixed->from_));
  }
}

void AnimationState::tellPassed(const Ptr<TrackEntry>& entry, double seconds, bool events) {
  const double duration = entry->animation().duration();
  const double passes = entry->passes();
  double after = entry->animationTime();
  if (!entry->started_) {
    entry->started_ = true;
    notices_.push_back({entry, &TrackEntry::start_, nullptr});
    // tellEvents() leaves out its lower bound, so a start from 0 would miss an event at time 0.
    after = -1;
  }
  entry->time_ += seconds;
  const double until = entry->animationTime();
  // After a long step each key is told for the first and the last pass only.
  const bool nextPass = entry->passes() > passes;
  // A loop of 1 s that steps from 0.9 to 0.2 tells the events up to 1, then the completion, then
  // those from 0 to 0.2.
  if (events) tellEvents(entry, after, nextPass ? duration : until);
  if (nextPass || (until >= duration && after < duration)) {
    if (!entry->interrupted_) notices_.push_back({entry, &TrackEntry::complete_, nullptr});
  }
  if (events && nextPass) tellEvents(entry, -1, until);
}

void AnimationState::tellEvents(const Ptr<TrackEntry>& entry, double after, double until) {
  for (const Event& event : entry->animation().events()) {
    if (event.time > after && event.time <= until) notices_.push_back({entry, nullptr, &event});
  }
}

// Queues an end for the entry and for each one behind it, newest first, and unlinks them. Null
// does nothing.
void AnimationState::end(Ptr<TrackEntry> entry) {
  while (entry) {
    notices_.push_back({entry, &TrackEntry::end_, nullptr});
    entry = std::move(entry->from_);
  }
}

void AnimationState::deliver() {
  // A listener may call update() or clearTrack(); the outer loop then delivers the new notices in
  // their turn.
  if (delivering_) return;
  struct Delivering {
    bool& flag;
    explicit Delivering(bool& flag) : flag(flag) { flag = true; }
    ~Delivering() { flag = false; }
  } delivering(delivering_);

  while (!notices_.empty()) {
    const Notice notice = std::move(notices_.front());
    notices_.pop_front();
    if (notice.event) {
      // Goes through a copy, as a listener may add others to the list while it is called.
      for (const auto& listener : std::vector(notice.entry->event_)) listener(*notice.event);
    } else {
      for (const auto& listener : std::vector((*notice.entry).*notice.listeners)) listener();
    }
  }
}

void AnimationState::apply(Skeleton& skeleton) {
  const auto plays = [](const Track& track) { return track.current && track.current->delay_ <= 0; };
  // An entry still waiting out its delay doesn't count as playing, so the old pose stays.
  if (!manual_ && std::ranges::none_of(tracks_, plays)) return;
  skeleton.resetPose();
  for (const Track& track : tracks_) {
    if (plays(track)) apply(*track.current, skeleton, skeleton.pose(), 0);
  }
  if (manual_) manual_->apply(skeleton, skeleton.pose(), static_cast<float>(manualTime_));
}

void AnimationState::apply(TrackEntry& entry, Skeleton& skeleton, Pose& pose, size_t depth) {
  entry.applied_ = true;
  const auto time = static_cast<float>(entry.animationTime());
  if (!entry.from_) {
    entry.animation().apply(skeleton, pose, time);
    return;
  }
  if (mixes_.size() <= depth) mixes_.emplace_back();
  // The deeper call may append to mixes_; a deque keeps this reference valid then, a vector might
  // not.
  Pose& to = mixes_[depth];
  // Both sides of the fade start from what the lower tracks posed. With 0.1 s of a 0.4 s mix gone,
  // mix() gets 0.25.
  to = pose;
  apply(*entry.from_, skeleton, pose, depth + 1);
  entry.animation().apply(skeleton, to, time);
  pose.mix(to, static_cast<float>(entry.mixTime_ / entry.mixDuration));
}

void AnimationState::setManualAnimation(Ptr<const Animation> animation) {
  manual_ = std::move(animation);
  // Starts over, so a manual time has to be set after the animation.
  manualTime_ = 0;
}

}  // namespace skeleton
