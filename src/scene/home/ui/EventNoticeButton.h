#pragma once

#include "scene/home/ui/Ticker.h"

namespace yolkmote {

struct EventData;

/// The ticker of the running events; a tap leads to the kitchen wall and opens the event's mail.
class EventNoticeButton : public Ticker {
 public:
  explicit EventNoticeButton(HomeScene& home);
  /// Lists the events anew; the turn goes on from where it was.
  void setupAndShow();

 private:
  size_t count() const override { return events_.size(); }
  Later<void()> fill(const std::string& entry, size_t index) override;
  void triggered();

  std::vector<Ptr<EventData>> events_;
  Ptr<EventData> shown_;
};

}  // namespace yolkmote
