/*
 * Moves the properties of a target along an easing curve. animate() collects tracks; advanceTime()
 * first counts through the delay as negative time, reads the start values when a run begins for
 * the first time, then sets every track for the current ratio. At the end of a run finishRun()
 * either starts the next cycle or finishes and calls onComplete.
 */
#include "platform/quorral/animation/Tween.h"

namespace quorral {

namespace {
constexpr double SHORTEST = 0.0001;  ///< so that a tween of no time still has a ratio

bool isColor(std::string_view name) {
  return name == "color" || name.ends_with("Color");
}

// Treats each of the four bytes separately: halfway from 0x000000 to 0xFF8000 is 0x7F4000. The
// clamp is needed because curves may leave 0..1, which would spill into the neighbouring channel.
double mixColors(double from, double to, double ratio) {
  const auto start = static_cast<uint32_t>(from), end = static_cast<uint32_t>(to);
  uint32_t mixed = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const double a = start >> shift & 0xFF, b = end >> shift & 0xFF;
    mixed |= static_cast<uint32_t>(std::clamp(a + (b - a) * ratio, 0.0, 255.0)) << shift;
  }
  return mixed;
}
}  // namespace

Tween::Tween(Ptr<runtime::Object> target, double seconds, const std::string& transition)
    : target_(std::move(target)),
      totalTime_(std::max(seconds, SHORTEST)),
      curve_(&transitions::get(transition)) {
  if (!target_) throw std::invalid_argument("a tween needs a target");
}

void Tween::animate(const std::string& property, double endValue) {
  const runtime::Property* found = target_->classOf().find(property);
  // A property that can't be set is ignored as well. The start stays 0 until readStartValues().
  if (found && found->set) tracks_.push_back({property, found, 0, endValue, isColor(property)});
}

void Tween::moveTo(double x, double y) {
  animate("x", x);
  animate("y", y);
}

void Tween::scaleTo(double factor) {
  animate("scaleX", factor);
  animate("scaleY", factor);
}

void Tween::readStartValues() {
  for (Track& track : tracks_) track.start = track.property->get(*target_).toNumber();
  cycle_ = 0;
}

void Tween::apply(double ratio) {
  // Cycles count from 0, so with reverse the odd ones run from end to start.
  const bool back = reverse && cycle_ % 2 == 1;
  const double progress = (*curve_)(back ? 1 - ratio : ratio);
  for (const Track& track : tracks_) {
    track.property->set(*target_, track.color ? mixColors(track.start, track.end, progress)
                                              : track.start + (track.end - track.start) * progress);
  }
}

void Tween::advanceTime(double seconds) {
  if (!started_) {
    started_ = true;
    // Read here rather than in the constructor, so delay may be set until the first advance.
    currentTime_ = -delay;
  }
  if (forced_) {
    if (cycle_ < 0) readStartValues();
    // Cycle 0 runs forward, so even a reversed tween stops at its end values; a repeat count of 1
    // makes finishRun() complete.
    cycle_ = 0;
    currentTime_ = totalTime_;
    repeatCount = 1;
    apply(1);
    return finishRun();
  }
  // A long gap may hold several runs.
  while (!finished_ && !forced_) {
    // Includes what is left of the delay. With a total of 1 s and a delay of 0.5 s, an advance of
    // 1.7 s uses up 1.5 s and leaves 0.2 s for the next run.
    const double rest = totalTime_ - currentTime_;
    currentTime_ = std::min(currentTime_ + seconds, totalTime_);
    if (currentTime_ <= 0) return;
    if (cycle_ < 0) readStartValues();
    apply(currentTime_ / totalTime_);
    // A setter called by apply() may have cancelled the tween, which must not complete then.
    if (currentTime_ < totalTime_ || finished_) return;
    finishRun();
    seconds -= rest;
    if (seconds <= 0) return;
  }
}

void Tween::finishRun() {
  if (repeatCount != 1) {
    if (repeatCount > 1) --repeatCount;
    currentTime_ = -repeatDelay;
    ++cycle_;
    return;
  }
  finished_ = true;
  const auto complete = std::exchange(onComplete, nullptr);
  complete();
}

void Tween::forceFinish() {
  forced_ = true;
}

void Tween::synchronize(const Tween& other) {
  if (cycle_ < 0) readStartValues();
  started_ = true;
  currentTime_ = other.currentTime_;
  // The cycle decides the direction of a reversed tween, so it is taken over too. A tween that has
  // not begun has -1, which here would cause the start values to be read again.
  cycle_ = std::max(other.cycle_, 0);
}

}  // namespace quorral
