#include "scene/home/ui/EventNoticeButton.h"

#include "common/DialogSystemMailChecker.h"
#include "data/compati/ProgressData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {

namespace {

/// Two entries take turns.
std::string entryAt(size_t step) {
  return "notice" + std::to_string(step % 2);
}

}  // namespace

EventNoticeButton::EventNoticeButton(HomeScene& home) : HomePart(home, "eventNoticeButton") {
  onTap("", [this] { triggered(); });
}

void EventNoticeButton::setupAndShow() {
  events_.clear();
  for (const auto& [id, event] :
       UserDataWrapper::eventPart().getEventMap().value_or(EventPart::EventMap())) {
    const std::string text = uiText("event.notice." + std::to_string(id));
    if (!text.empty() && !text.starts_with('?')) events_.push_back(event);
  }
  pose("noticeGroup", "hide");
  setVisible(!events_.empty());
  if (events_.empty()) return;
  TweenAnimator::startItself(part("noticeGroup"), "show", true);
  if (events_.size() > 1) return next();
  fill(entryAt(0), events_[0]);
  pose(entryAt(0), "show");
}

void EventNoticeButton::advanceTime() {
  if (events_.size() > 1 && Engine::hasCome(nextTime_)) next();
}

void EventNoticeButton::next() {
  play(entryAt(steps_ + 1), "fadeOut");
  fill(entryAt(steps_), events_[steps_ % events_.size()]);
  play(entryAt(steps_++), "fadeIn");
  nextTime_ = Engine::now() + INTERVAL;
}

void EventNoticeButton::fill(const std::string& entry, const Ptr<EventData>& event) {
  shown_ = event;
  setText(entry + ".message", uiText(event->noticeTextKey));
  const int32_t icon = event->noticeIconRsrc;
  setPicture(entry + ".icon", icon > 0 ? "event-notice_" + std::to_string(icon) : "");
  pose(entry, icon > 0 ? "withRsrc" : "noRsrc");
}

void EventNoticeButton::triggered() {
  if (const auto mail = EventPart::getEventMailData(*shown_))
    home.scrollToKitchen([mail] { DialogSystemMailChecker::processDialogMail(mail); });
}

}  // namespace yolkmote
