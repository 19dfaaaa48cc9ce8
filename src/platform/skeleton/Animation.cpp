/*
 * Holds the timelines and events of one animation, takes its length from both and poses by running
 * the timelines in their stored order.
 */
#include "platform/skeleton/Animation.h"

namespace skeleton {

Animation::Animation(std::string name, std::vector<std::unique_ptr<const Timeline>> timelines,
                     std::vector<Event> events)
    : name_(std::move(name)), timelines_(std::move(timelines)), events_(std::move(events)) {
  for (const auto& timeline : timelines_) duration_ = std::max(duration_, timeline->duration());
  // Looks at the last event only, so the events must come sorted by time.
  if (!events_.empty()) duration_ = std::max(duration_, events_.back().time);
}

void Animation::apply(const Skeleton& skeleton, Pose& pose, float time) const {
  for (const auto& timeline : timelines_) timeline->apply(skeleton, pose, time);
}

}  // namespace skeleton
