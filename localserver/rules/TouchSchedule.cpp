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
constexpr int32_t MOST_GIFTS = INT8_MAX;  ///< in one shower

struct Schedule {
  Ptr<TouchEventParam> promised;
  int32_t gifts = 0;    ///< of the showers that he has paid for and not had
  int32_t falling = 0;  ///< those that fall now; they are owed again if he picks up none
  bool isRaining = false;
  bool stale = false;
  KEPT(Schedule, promised, gifts, falling, isRaining, stale)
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
  const Schedule& schedule = call.kept<Schedule>();
  const bool mayRain = schedule.gifts + schedule.falling == 0;  // else it'd pass for the paid one
  if (chance <= SHOWER_PERCENT && mayRain)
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

Ptr<TouchEventParam> drawFirstEvent(Call& call) {
  const Schedule& schedule = call.kept<Schedule>();
  if (schedule.promised) return schedule.promised;
  if (schedule.gifts > 0 && !schedule.isRaining)
    return touchEvent(1, Event::EVENT_HEAVEN, 0, schedule.gifts);
  return drawEventAfter(call, 0);
}

}  // namespace

Ptr<TouchEventParam> touchEvent(int32_t touchNum, int32_t event, int32_t voice, int32_t items) {
  const auto made = std::make_shared<TouchEventParam>();
  made->touchNum = touchNum;
  made->event = event;
  made->voice = voice;
  made->paramByte = static_cast<int8_t>(std::min(items, MOST_GIFTS));
  return made;
}

Ptr<TouchInfo> drawSchedule(Call& call) {
  if (!hasFinishedTutorial(call)) return install(call, {});
  std::vector events = {drawFirstEvent(call)};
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

void promiseShower(Call& call, int32_t gifts) {
  call.kept<Schedule>().gifts += gifts;
  makeScheduleStale(call);
}

void touchesReported(Call& call, int32_t ofTheCreature, int32_t ofAShower) {
  Schedule& schedule = call.kept<Schedule>();
  if (ofTheCreature > 0) schedule.promised = nullptr;
  if (ofAShower > 0) {
    // One that nobody has told of began since the last report.
    if (!std::exchange(schedule.isRaining, true))
      schedule.gifts = std::max(schedule.gifts - MOST_GIFTS, 0);
    schedule.falling = 0;
  }
  // The talks of the tutorial wait for the event that they have asked for.
  if (hasFinishedTutorial(call)) makeScheduleStale(call);
}

void followShower(Call& call) {
  Schedule& schedule = call.kept<Schedule>();
  const bool isRaining = call.data().heavenEvent != nullptr;
  if (std::exchange(schedule.isRaining, isRaining) == isRaining) return;
  if (isRaining) {
    schedule.falling = std::min(schedule.gifts, MOST_GIFTS);
    schedule.gifts -= schedule.falling;
  } else {
    schedule.gifts += std::exchange(schedule.falling, 0);
    if (schedule.gifts > 0) makeScheduleStale(call);
  }
}

void makeScheduleStale(Call& call) {
  call.kept<Schedule>().stale = true;
}

void renewStaleSchedule(Call& call) {
  if (call.kept<Schedule>().stale)
    call.tell(TuvServletConstants::RESPONSE_EXTRA_TOUCH_INFO, drawSchedule(call));
}

}  // namespace yolkmote::server
