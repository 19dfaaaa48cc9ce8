/*
 * Holds the running events by id and answers what they change in the home's look, music, mail and
 * rankings. update() replaces the map and notes the time; advanceTime() takes the seconds since
 * then off both rest times. The queries read these stored numbers without looking at the clock, so
 * they are as fresh as the last of those two calls. Lookups by a property share first(), which
 * takes the first match in map order.
 */
#include "data/player/EventPart.h"

#include <algorithm>

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Mails.h"
#include "data/compati/ProgressData.h"
#include "platform/runtime/Text.h"
#include "util/Saturating.h"

namespace yolkmote {

void EventPart::update(const std::vector<Event>& events) {
  // From here on the optional has a value, even for an empty list, so getEventMap() can tell "no
  // events" from "no list yet".
  events_.emplace();
  for (const Event& event : events) {
    // Nulls are left out because the other methods dereference the entries unchecked. Of two
    // events with the same id, the later one stays.
    if (event) (*events_)[event->id] = event;
  }
  updateTimeSecs_ = TimeZoneUtil::epochMillisToOffsetSecs();
}

void EventPart::advanceTime() {
  // Also covers a map that was never set, so *events_ is valid below. The time isn't moved on
  // here, but update() sets it anew with the next list.
  if (events().empty()) return;
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs(), elapsed = now - updateTimeSecs_;
  if (elapsed == 0) return;
  updateTimeSecs_ = now;
  for (const auto& [id, event] : *events_) {
    // The events are shared, so whoever holds one from an earlier query sees its times change too.
    event->endRestTimeSecs = saturatingSubtract(event->endRestTimeSecs, elapsed);
    event->endTallyRestTimeSecs = saturatingSubtract(event->endTallyRestTimeSecs, elapsed);
  }
  // An event at exactly 0 stays until the next step takes it below.
  std::erase_if(*events_, [](const auto& event) { return event.second->endRestTimeSecs < 0; });
}

const EventPart::EventMap& EventPart::events() const {
  static const EventMap none;
  return events_ ? *events_ : none;
}

EventPart::Event EventPart::find(int32_t id) const {
  return valueAt(events(), id);
}

template <class Fits>
EventPart::Event EventPart::first(Fits fits) const {
  const auto event =
      std::ranges::find_if(events(), [&](const auto& entry) { return fits(*entry.second); });
  return event == events().end() ? nullptr : event->second;
}

bool EventPart::inTerm(int32_t id, bool isTally) const {
  if (id <= 0) return true;
  const Event event = find(id);
  // Being in the map is enough to run, but counting needs time left: with 0 tally seconds and 3600
  // until the end, the event runs but no longer counts.
  return event && (!isTally || event->endTallyRestTimeSecs > 0);
}

// 0 can mean an event in its last second as well as an id that isn't in the map.
int32_t EventPart::getRestTimeSecs(int32_t id) const {
  const Event event = find(id);
  return event ? event->endRestTimeSecs : 0;
}

// ---- what events change at home -----------------------------------------------------------

std::string EventPart::getBackgroundName() const {
  const Event event = first([](const EventData& event) { return !event.background.empty(); });
  return event ? event->background : "";
}

std::string EventPart::getButtonImageName() const {
  const Event event = first([](const EventData& event) { return !event.buttonImage.empty(); });
  return event ? event->buttonImage : "";
}

int32_t EventPart::getEventDecorationId() const {
  const Event event = first([](const EventData& event) { return event.decorationId > 0; });
  return event ? event->decorationId : 0;
}

std::string EventPart::getEventBGM(int32_t index) const {
  // The first event with a music list decides alone. If its list has one entry, index 1 gives
  // "Home" even when a later event has more.
  const Event event = first([](const EventData& event) { return event.chBGM.has_value(); });
  if (event && index >= 0 && index < static_cast<int32_t>(event->chBGM->size()))
    return (*event->chBGM)[index];
  return index == 0 ? "Title_home" : "Home";
}

Ptr<SystemMailData> EventPart::getEventMailData(const EventData& event) {
  // One filled field is enough, so an event with nothing but a url still makes a mail.
  if (event.title.empty() && event.message.empty() && event.url.empty()) return nullptr;
  auto mail = std::make_shared<SystemMailData>();
  mail->type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail->title = event.title;
  mail->message = event.message;
  mail->url = event.url;
  return mail;
}

Ptr<SystemMailData> EventPart::getSystemMailData() const {
  for (const auto& [id, event] : events()) {
    if (auto mail = getEventMailData(*event)) return mail;
  }
  return nullptr;
}

bool EventPart::existsYolkmoteId(int32_t yolkmoteId) const {
  return first([&](const EventData& event) {
           return std::ranges::count(orEmpty(event.yolkmoteIds), yolkmoteId) > 0;
         }) != nullptr;
}

// ---- ranking events -----------------------------------------------------------------------

std::vector<EventPart::Event> EventPart::rankingEvents(bool isTally, bool checkAttendable) const {
  std::vector<Event> ranking;
  for (const auto& [id, event] : events()) {
    // These ids come from the map itself, so inTerm() filters only when isTally is set.
    if (event->isRankingEvent() && inTerm(id, isTally) && (event->attendable || !checkAttendable))
      ranking.push_back(event);
  }
  return ranking;
}

std::vector<int32_t> EventPart::getRankingIds(bool isTally, bool checkAttendable) const {
  std::vector<int32_t> ids;
  for (const Event& event : rankingEvents(isTally, checkAttendable))
    ids.push_back(event->rankingId);
  return ids;
}

std::vector<int32_t> EventPart::getRankingEventIds(bool isTally, bool checkAttendable) const {
  std::vector<int32_t> ids;
  for (const Event& event : rankingEvents(isTally, checkAttendable)) ids.push_back(event->id);
  return ids;
}

// Looks through the whole map, including events that no longer count or can't be attended.
EventPart::Event EventPart::getEventDataByRankingId(int32_t rankingId) const {
  return first([&](const EventData& event) { return event.rankingId == rankingId; });
}

std::string EventPart::rankingText(const std::string& key, bool checkAttendable) const {
  const std::vector<int32_t> ids = getRankingIds(true, checkAttendable);
  if (!ids.empty()) {
    // Only the first ranking id gets its own text: id 7 turns "ranking.get.pts" into
    // "ranking.get.pts.7". A result starting with "?" is taken as missing, and the plain key is
    // used instead.
    const std::string text = GameSetting::getUIText(key + "." + runtime::toText(ids.front()));
    if (!text.starts_with("?")) return text;
  }
  return GameSetting::getUIText(key);
}

std::string EventPart::getRankingPointText(bool checkAttendable) const {
  return rankingText("%ranking.pts", checkAttendable);
}
std::string EventPart::getRankingPointRewardText() const {
  return rankingText("ranking.get.pts.reward", true);
}
std::string EventPart::getRankingPointGetText() const {
  return rankingText("ranking.get.pts", true);
}

}  // namespace yolkmote
