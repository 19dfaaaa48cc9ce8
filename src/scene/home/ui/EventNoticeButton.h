#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

struct EventData;

/// The ticker of the running events; a tap leads to the kitchen wall and opens the event's mail.
class EventNoticeButton : public HomePart {
 public:
  static constexpr uint32_t INTERVAL = 5000;

  explicit EventNoticeButton(HomeScene& home);
  /// Lists the events anew; the turn goes on from where it was.
  void setupAndShow();
  /// Once a second.
  void advanceTime();

 private:
  void next();
  void fill(const std::string& entry, const Ptr<EventData>& event);
  void triggered();

  std::vector<Ptr<EventData>> events_;
  Ptr<EventData> shown_;
  size_t steps_ = 0;
  uint32_t nextTime_ = 0;
};

}  // namespace yolkmote
