// The room: what the creature does when touched, and daydreams.
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Items.h"

namespace yolkmote::server {

namespace {

constexpr int32_t EVENTS_PER_SCHEDULE = 12;

Ptr<TouchEventParam> touchEvent(int32_t touchNum, int32_t event, int32_t voice = 0,
                                int32_t param = 0) {
  auto made = std::make_shared<TouchEventParam>();
  made->touchNum = touchNum;
  made->event = event;
  made->voice = voice;
  made->paramByte = static_cast<int8_t>(param);
  return made;
}

int32_t drawVoice(const MaybeList<Ptr<TouchEventDef>>& events) {
  const auto& list = orEmpty(events);
  if (list.empty()) return TouchEventDef::VOICE_RANDOM;
  return pick("voice", list)->voice;
}

Ptr<TouchEventParam> drawTouchEvent(const GameDef& master, int32_t touchNum) {
  static const std::vector<int32_t> drops = {
      TouchEventDef::EVENT_REMOTE,         TouchEventDef::EVENT_PHONE,
      TouchEventDef::EVENT_SAUCE,          TouchEventDef::EVENT_SOY_SAUCE,
      TouchEventDef::EVENT_SOY_SAUCE_FISH, TouchEventDef::EVENT_SOY_SAUCE_FISH_GOLD};
  const int32_t chance = draw("touchEvent", 1, 100);
  if (chance <= 5)
    return touchEvent(touchNum, TouchEventDef::EVENT_HEAVEN, 0, draw("shower", 10, 30));
  if (chance <= 35) {
    const int32_t event = pick("drop", drops);
    return touchEvent(touchNum, event, master.touch ? drawVoice(master.touch->itemEvents) : 0);
  }
  return touchEvent(touchNum, TouchEventDef::EVENT_VOICE,
                    master.touch ? drawVoice(master.touch->voiceEvents) : 0);
}

Ptr<TouchInfo> drawTouchInfo(const GameDef& master) {
  auto info = std::make_shared<TouchInfo>();
  info->params.emplace();
  int32_t touchNum = 0;
  for (int32_t i = 0; i < EVENTS_PER_SCHEDULE; ++i) {
    touchNum += draw("touchGap", 5, 15);
    info->params->push_back(drawTouchEvent(master, touchNum));
  }
  info->bonusRange = {0, 2};
  return info;
}

// ---- daydreams: each pays once its time has come ---------------------------------------------

struct Delusions {
  std::vector<int32_t> readyAt;
  KEPT(Delusions, readyAt)
};

void beginDelusions(Call& call) {
  call.kept<Delusions>().readyAt.clear();
  if (!call.master.delusion) return;
  for (const auto& param : orEmpty(call.master.delusion->param)) {
    call.kept<Delusions>().readyAt.push_back(now() + param->pastMinutes * 60);
  }
}

Value delusionRests(Call& call) {
  Value::List rests;
  for (const int32_t ready : call.kept<Delusions>().readyAt) rests.push_back(ready - now());
  return rests;
}

Value claimDelusions(Call& call) {
  Value::List money;
  for (const int32_t ready : call.kept<Delusions>().readyAt) {
    if (ready >= now()) continue;
    const int32_t amount = draw("delusion", 20, 60) * std::max(call.data().rank, 1);
    money.push_back(grantWhatFits(call, ItemParam::KIND_MONEY, amount));
  }
  if (!money.empty()) beginDelusions(call);
  return Value::List{money, delusionRests(call)};
}

// ---- room ------------------------------------------------------------------------------------

Value getInfo(Call& call) {
  UserData& data = call.data();
  data.touchInfo = drawTouchInfo(call.master);
  data.dropItemEvent = data.heavenEvent = nullptr;
  if (call.kept<Delusions>().readyAt.empty()) beginDelusions(call);
  const Value::List freeGacha = {0}, mailIcons;
  return Value::List{data.touchInfo, nullptr, delusionRests(call), freeGacha, mailIcons};
}

Value refresh(Call& call) {
  call.data().touchInfo = drawTouchInfo(call.master);
  call.tell(Words::RESPONSE_EXTRA_TOUCH_INFO, call.data().touchInfo);
  return nullptr;
}

Value showSingleEvent(Call& call, const Ptr<TouchEventParam>& event) {
  auto info = std::make_shared<TouchInfo>();
  info->params = {event};
  call.data().touchInfo = info;
  return info;
}

Value showVoice(Call& call) {
  return showSingleEvent(call,
                         touchEvent(1, TouchEventDef::EVENT_VOICE, TouchEventDef::VOICE_RANDOM));
}

Value showHeaven(Call& call) {
  return showSingleEvent(call, touchEvent(1, TouchEventDef::EVENT_HEAVEN, 0, 20));
}

Value hideCreature(Call& call) {
  call.tell(Words::RESPONSE_EXTRA_HIDE_YOLKO, call.number());
  return nullptr;
}

void wearOffAbilities(Call& call, int32_t passedSecs) {
  auto& abilities = call.data().userAbilities;
  if (!abilities) return;
  for (const auto& ability : *abilities) ability->restTimeSecs -= passedSecs;
  std::erase_if(*abilities, [](const auto& ability) { return ability->restTimeSecs <= 0; });
}

}  // namespace

void homeTopic(Topic& topic) {
  topic.answer(Words::HOME_GET_INFO, getInfo);
  topic.answer(Words::GENERAL_EXTRA, refresh);
  topic.answer(Words::HOME_DELUSION, claimDelusions);
  topic.answer(Words::PACKET_GET_YOLKMOTE_VOICE_EVENT_TUTORIAL, showVoice);
  topic.answer(Words::PACKET_GET_HEAVEN_EVENT_TUTORIAL, showHeaven);
  topic.answer(Words::GENERATE_HIDE_YOLKO_4GUIDE, hideCreature);
  topic.countdown(wearOffAbilities);
  topic.newPlayer([](Call& call) { call.data().touchInfo = drawTouchInfo(call.master); });
}

}  // namespace yolkmote::server
