/*
 * Turns running track time into completed passes and a place within the animation: looped, 2.5 s
 * over 1 s gives 2 and 0.5.
 */
#include "platform/skeleton/TrackEntry.h"

namespace skeleton {

double TrackEntry::passes() const {
  const double duration = animation_->duration();
  return loop_ && duration > 0 ? std::floor(time_ / duration) : 0;
}

double TrackEntry::animationTime() const {
  const double duration = animation_->duration();
  return std::clamp(time_ - passes() * duration, 0.0, duration);
}

}  // namespace skeleton
