/*
 * Collects the running events that have a notice text and shows them in the ticker's two entries;
 * a tap works with the event that was filled in last. setupAndShow() rebuilds the list, fill()
 * writes one event and remembers it in shown_, and triggered() looks up the mail for shown_.
 */
#include "scene/home/ui/EventNoticeButton.h"

#include "common/DialogSystemMailChecker.h"
#include "data/compati/ProgressData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {

EventNoticeButton::EventNoticeButton(HomeScene& home)
    : Ticker(home, "eventNoticeButton", "notice") {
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
  // next() does nothing for fewer than two events, so a single one is written straight into entry
  // 0 without a fade. step_ isn't reset; its remainder by the new count keeps the index in range.
  if (events_.size() > 1) return next();
  fill(entryAt(0), 0);
  pose(entryAt(0), "show");
}

Later<void()> EventNoticeButton::fill(const std::string& entry, size_t index) {
  shown_ = events_[index];
  setText(entry + ".message", uiText(shown_->noticeTextKey));
  const int32_t icon = shown_->noticeIconRsrc;
  setPicture(entry + ".icon", icon > 0 ? "event-notice_" + std::to_string(icon) : "");
  pose(entry, icon > 0 ? "withRsrc" : "noRsrc");
  return {};
}

void EventNoticeButton::triggered() {
  if (const auto mail = EventPart::getEventMailData(*shown_))
    home.scrollToKitchen([mail] { DialogSystemMailChecker::processDialogMail(mail); });
}

}  // namespace yolkmote
