#include "localserver/rules/TouchSchedule.h"

#include "data/compati/TuvServletConstants.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/rules/Abilities.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

using Event = TouchEventDef;

namespace {

constexpr int32_t EVENTS_PER_SCHEDULE = 12, SHOWER_PERCENT = 5, DROP_PERCENT = 30, MOST_BONUS = 2;

struct Schedule {
  Ptr<TouchEventParam> promised;
  bool stale = false;
  KEPT(Schedule, promised, stale)
};

int32_t drawVoice(Call& call, MaybeList<Ptr<Event>> TouchDef::*list) {
  if (!call.master.touch || orEmpty(*call.master.touch.*list).empty()) return Event::VOICE_RANDOM;
  const int32_t voice = pick("voice", orEmpty(*call.master.touch.*list))->voice;
  const bool itsOwn = voice < 0;
  return itsOwn && !hasFeature(call, FeatureDef::TYPE_RARE_VOICE) ? Event::VOICE_RANDOM : voice;
}

Ptr<TouchEventParam> drawEventAfter(Call& call, int32_t touchNum) {
  static const std::vector<int32_t> drops = {
      Event::EVENT_REMOTE,    Event::EVENT_PHONE,          Event::EVENT_SAUCE,
      Event::EVENT_SOY_SAUCE, Event::EVENT_SOY_SAUCE_FISH, Event::EVENT_SOY_SAUCE_FISH_GOLD};
  const int32_t gap = draw("touchGap", 5, 15), chance = draw("touchEvent", 1, 100);
  if (chance <= SHOWER_PERCENT)
    return touchEvent(touchNum + gap, Event::EVENT_HEAVEN, 0, draw("shower", 10, 30));
  if (chance <= SHOWER_PERCENT + DROP_PERCENT)
    return touchEvent(touchNum + gap, pick("drop", drops), drawVoice(call, &TouchDef::itemEvents));
  const int32_t sooner = gap * 100 / (100 + abilityPercent(call, AbilityParam::KIND_VOICE_PROB));
  return touchEvent(touchNum + std::max(sooner, 1), Event::EVENT_VOICE,
                    drawVoice(call, &TouchDef::voiceEvents));
}

Ptr<TouchInfo> install(Call& call, std::vector<Ptr<TouchEventParam>> events) {
  const auto info = std::make_shared<TouchInfo>();
  info->params = std::move(events);
  // A touch pays one more than its bonus, and it is the pay that the ability raises.
  const int32_t percent = 100 + abilityPercent(call, AbilityParam::KIND_TOUCH);
  info->bonusRange = {percent / 100 - 1, (MOST_BONUS + 1) * percent / 100 - 1};
  call.kept<Schedule>().stale = false;
  return call.data().touchInfo = info;
}

}  // namespace

Ptr<TouchEventParam> touchEvent(int32_t touchNum, int32_t event, int32_t voice, int32_t items) {
  const auto made = std::make_shared<TouchEventParam>();
  made->touchNum = touchNum;
  made->event = event;
  made->voice = voice;
  made->paramByte = static_cast<int8_t>(std::min(items, int32_t{INT8_MAX}));
  return made;
}

Ptr<TouchInfo> drawSchedule(Call& call) {
  if (!hasFinishedTutorial(call)) return install(call, {});
  const auto promised = call.kept<Schedule>().promised;
  std::vector events = {promised ? promised : drawEventAfter(call, 0)};
  while (events.size() < EVENTS_PER_SCHEDULE)
    events.push_back(drawEventAfter(call, events.back()->touchNum));
  return install(call, std::move(events));
}

Ptr<TouchInfo> scheduleOnly(Call& call, const Ptr<TouchEventParam>& event) {
  return install(call, {event});
}

void promiseNextTouch(Call& call, int32_t event, int32_t voice, int32_t items) {
  call.kept<Schedule>().promised = touchEvent(1, event, voice, items);
  makeScheduleStale(call);
}

void touchesReported(Call& call, int32_t ofTheCreature) {
  if (ofTheCreature > 0) call.kept<Schedule>().promised = nullptr;
  makeScheduleStale(call);
}

void makeScheduleStale(Call& call) {
  call.kept<Schedule>().stale = true;
}

void renewStaleSchedule(Call& call) {
  if (call.kept<Schedule>().stale)
    call.tell(TuvServletConstants::RESPONSE_EXTRA_TOUCH_INFO, drawSchedule(call));
}

}  // namespace yolkmote::server
