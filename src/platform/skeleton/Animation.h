#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/skeleton/SkeletonData.h"
#include "platform/skeleton/Timeline.h"

namespace skeleton {

/// An event at its time in an animation.
struct Event {
  float time = 0;
  Ptr<const EventData> data;
  int32_t intValue = 0;
  float floatValue = 0;
  std::string stringValue;

  const std::string& name() const { return data->name; }
};

class Animation {
 public:
  Animation(std::string name, std::vector<std::unique_ptr<const Timeline>> timelines,
            std::vector<Event> events);

  const std::string& name() const { return name_; }
  float duration() const { return duration_; }                  ///< in seconds
  const std::vector<Event>& events() const { return events_; }  ///< in the order of time

  /// Changes what the animation has keys for; the rest of the pose stays.
  void apply(const Skeleton& skeleton, Pose& pose, float time) const;

 private:
  std::string name_;
  std::vector<std::unique_ptr<const Timeline>> timelines_;
  std::vector<Event> events_;
  float duration_ = 0;
};

}  // namespace skeleton
