// The room: what the creature does when touched, daydreams, and the steps of the tutorial.
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Requests.h"

namespace yolkmote::server {

using Words = TuvServletConstants;

namespace {

constexpr int32_t EVENTS_PER_SCHEDULE = 12;

// `param` is narrowed to a signed byte, so it must not exceed 127; the callers here pass 30 at
// most.
Ptr<TouchEventParam> touchEvent(int32_t touchNum, int32_t event, int32_t voice = 0,
                                int32_t param = 0) {
  auto made = std::make_shared<TouchEventParam>();
  made->touchNum = touchNum;
  made->event = event;
  made->voice = voice;
  made->paramByte = static_cast<int8_t>(param);
  return made;
}

// A missing or empty list gives VOICE_RANDOM, which also keeps the draw below from an empty range.
int32_t drawVoice(const MaybeList<Ptr<TouchEventDef>>& events) {
  const auto& list = orEmpty(events);
  if (list.empty()) return TouchEventDef::VOICE_RANDOM;
  return list[draw(0, static_cast<int32_t>(list.size()) - 1)]->voice;
}

Ptr<TouchEventParam> drawTouchEvent(const GameDef& master, int32_t touchNum) {
  static const std::vector<int32_t> drops = {
      TouchEventDef::EVENT_REMOTE,         TouchEventDef::EVENT_PHONE,
      TouchEventDef::EVENT_SAUCE,          TouchEventDef::EVENT_SOY_SAUCE,
      TouchEventDef::EVENT_SOY_SAUCE_FISH, TouchEventDef::EVENT_SOY_SAUCE_FISH_GOLD};
  // Of 100 draws, 1 to 5 give a heaven event, 6 to 35 an item and 36 to 100 a voice: 5, 30 and 65
  // percent. Without touch definitions the voice is 0.
  const int32_t chance = draw(1, 100);
  if (chance <= 5) return touchEvent(touchNum, TouchEventDef::EVENT_HEAVEN, 0, draw(10, 30));
  if (chance <= 35) {
    const int32_t event = drops[draw(0, static_cast<int32_t>(drops.size()) - 1)];
    return touchEvent(touchNum, event, master.touch ? drawVoice(master.touch->itemEvents) : 0);
  }
  return touchEvent(touchNum, TouchEventDef::EVENT_VOICE,
                    master.touch ? drawVoice(master.touch->voiceEvents) : 0);
}

// ---- daydreams: each pays once its time has come ---------------------------------------------

void beginDelusions(Call& call) {
  // Cleared first, so that without definitions no countdown is left. Otherwise each entry is the
  // second at which it is ready: 30 minutes give now() + 1800.
  call.player.delusions.clear();
  if (!call.master.delusion) return;
  for (const auto& param : orEmpty(call.master.delusion->param)) {
    call.player.delusions.push_back(now() + param->pastMinutes * 60);
  }
}

// Seconds left for each daydream, negative once its time has passed.
Value delusionRests(const Player& player) {
  Value::List rests;
  for (const int32_t ready : player.delusions) rests.push_back(ready - now());
  return rests;
}

// Pays for each countdown that has run out; one that ends in this very second still waits. If any
// paid, all of them start over, even those that weren't ready, and the rests in the answer are the
// new ones.
Value claimDelusions(Call& call) {
  Value::List money;
  for (const int32_t ready : call.player.delusions) {
    if (ready >= now()) continue;
    // Rank 3 and a draw of 40 pay 120; a rank below 1 counts as 1.
    const int32_t amount = draw(20, 60) * std::max(call.data().rank, 1);
    // The balance stops at MONEY_MAX, while the answer names the full amount drawn.
    call.data().freeMoney = std::min(call.data().freeMoney + amount, UserData::MONEY_MAX);
    money.push_back(amount);
  }
  // Has to wait until the loop is done, because it clears the list the loop walks through.
  if (!money.empty()) beginDelusions(call);
  return Value::List{money, delusionRests(call.player)};
}

// ---- room ------------------------------------------------------------------------------------

Value getInfo(Call& call) {
  UserData& data = call.data();
  data.touchInfo = drawTouchInfo(call.master);
  data.dropItemEvent = data.heavenEvent = nullptr;
  // Countdowns that are already running go on, so coming back to the room doesn't delay them.
  if (call.player.delusions.empty()) beginDelusions(call);
  const Value::List freeGacha = {0}, mailIcons;
  return Value::List{data.touchInfo, nullptr, delusionRests(call.player), freeGacha, mailIcons};
}

// The new schedule travels as an extra; the answer itself is empty.
Value refresh(Call& call) {
  call.data().touchInfo = drawTouchInfo(call.master);
  call.tell(Words::RESPONSE_EXTRA_TOUCH_INFO, call.data().touchInfo);
  return nullptr;
}

Value changeDecoration(Call& call) {
  // Checked before anything is set, so a decoration the player lacks leaves the current one in
  // place.
  if (!call.data().decorationMap.contains(call.number())) throw std::out_of_range("not owned");
  call.data().decorationId = call.number();
  return nullptr;
}

// Answers the value it has just stored.
Value setPushPermit(Call& call) {
  return call.data().pushFlags = call.number();
}

Value clearedMissions(Call&) {
  return Value::List{};
}

// ---- tutorial --------------------------------------------------------------------------------

void setProgress(Call& call, int32_t progress) {
  const auto& flags = call.data().noticeFlagData;
  // Progress never goes back: at step 5 a request for 3 leaves 5, and one beyond PROGRESS_MAX ends
  // there.
  flags->tutorialProgress =
      std::clamp(progress, flags->tutorialProgress, NoticeFlagData::PROGRESS_MAX);
  call.extras.push_back(flags);
}

Value advanceTutorial(Call& call) {
  setProgress(call, call.number());
  return nullptr;
}

Value finishTutorialSteps(Call& call) {
  setProgress(call, NoticeFlagData::PROGRESS_MAX);
  return nullptr;
}

Value finishNotice(Call& call) {
  const auto& flags = call.data().noticeFlagData;
  // The index comes from the packet; at() throws when there is no such flag.
  flags->noticeFlags->at(call.number()) = NoticeFlagData::FLAG_DONE;
  call.extras.push_back(flags);
  return nullptr;
}

// Replaces the whole schedule by one event and answers the same object, so the record and the
// client hold the same schedule.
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

// The 20 lies within the 10 to 30 that drawTouchEvent draws for this event.
Value showHeaven(Call& call) {
  return showSingleEvent(call, touchEvent(1, TouchEventDef::EVENT_HEAVEN, 0, 20));
}

Value hideCreature(Call& call) {
  call.tell(Words::RESPONSE_EXTRA_HIDE_YOLKO, call.number());
  return nullptr;
}

}  // namespace

// Makes a schedule of EVENTS_PER_SCHEDULE events in rising order of touches. It only builds it;
// the callers store it in the player's record.
Ptr<TouchInfo> drawTouchInfo(const GameDef& master) {
  auto info = std::make_shared<TouchInfo>();
  info->params.emplace();
  int32_t touchNum = 0;
  for (int32_t i = 0; i < EVENTS_PER_SCHEDULE; ++i) {
    // Each draw is the distance from the event before: 5, 15 and 8 put events at touches 5, 20 and
    // 28. The twelfth falls between 60 and 180.
    touchNum += draw(5, 15);
    info->params->push_back(drawTouchEvent(master, touchNum));
  }
  info->bonusRange = {0, 2};
  return info;
}

// Enters the handlers above under their packet types. An entry that the table already has for one
// of these types is replaced.
void addHomeRequests(RequestTable& table) {
  for (const int32_t type :
       {Words::GENERAL_ENTER_HOME, Words::GENERAL_ENTER_SHOP, Words::GENERAL_ENTER_FRIEND,
        Words::GENERAL_ENTER_COOKING, Words::GENERAL_ENTER_COLLECTION, Words::GENERAL_ENTER_GACHA,
        Words::GENERAL_ENTER_MISSION, Words::GENERAL_ENTER_PROFILE, Words::GENERAL_ENTER_DECORATION,
        Words::GENERAL_ENTER_LINKAGE, Words::GENERAL_ENTER_OPTION, Words::GENERAL_ENTER_AR,
        Words::GENERAL_ENTER_RANKING, Words::PACKET_CHECK_TUTORIAL_GUIDE}) {
    table[type] = nothing;
  }
  table[Words::HOME_GET_INFO] = getInfo;
  table[Words::GENERAL_EXTRA] = refresh;
  table[Words::HOME_DELUSION] = claimDelusions;
  table[Words::HOME_DECORATION_CHANGE] = changeDecoration;
  table[Words::GENERAL_PUSH_PERMIT] = setPushPermit;
  table[Words::GENERAL_CHECK_CLEARED_MISSION] = clearedMissions;
  // Both ways of starting a guide bring the step as their number, so one handler serves them.
  table[Words::PACKET_START_TUTORIAL_GUIDE] = advanceTutorial;
  table[Words::PACKET_CHECK_AND_START_TUTORIAL_GUIDE] = advanceTutorial;
  table[Words::PACKET_FINISHED_TUTORIAL_GUIDE] = finishTutorialSteps;
  table[Words::PACKET_DONE_NOTICE_GUIDE] = finishNotice;
  table[Words::PACKET_GET_YOLKMOTE_VOICE_EVENT_TUTORIAL] = showVoice;
  table[Words::PACKET_GET_HEAVEN_EVENT_TUTORIAL] = showHeaven;
  table[Words::GENERATE_HIDE_YOLKO_4GUIDE] = hideCreature;
}

}  // namespace yolkmote::server
