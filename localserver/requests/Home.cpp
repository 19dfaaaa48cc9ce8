// The room: voices, daydreams, films, and the useful items that work there.
#include "data/compati/OwnedData.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/Results.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Abilities.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Points.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/TouchSchedule.h"

namespace yolkmote::server {

namespace {

// ---- daydreams: each pays once its time has come ---------------------------------------------

struct Delusions {
  std::vector<int32_t> readyAt;
  KEPT(Delusions, readyAt)
};

/// They begin when there are none.
Value delusionRests(Call& call) {
  auto& readyAt = call.kept<Delusions>().readyAt;
  if (readyAt.empty() && call.master.delusion && hasFeature(call, FeatureDef::TYPE_DELUSION)) {
    for (const auto& param : orEmpty(call.master.delusion->param))
      readyAt.push_back(now() + param->pastMinutes * MINUTE);
  }
  Value::List rests;
  for (const int32_t ready : readyAt) rests.push_back(ready - now());
  return rests;
}

Value claimDelusions(Call& call) {
  auto& readyAt = call.kept<Delusions>().readyAt;
  Value::List money;
  for (const int32_t ready : readyAt) {
    if (ready >= now()) continue;
    money.push_back(grantWhatFits(call, ItemParam::KIND_MONEY,
                                  draw("delusion", 20, 60) * std::max(call.data().rank, 1)));
  }
  if (!money.empty()) readyAt.clear();
  return Value::List{money, delusionRests(call)};
}

// ---- films: the list begins anew a day after its first reward --------------------------------

int32_t secsToNewFilms(Call& call) {
  UserData& data = call.data();
  if (data.videoAdRewardUpdateTimeSecs <= now()) data.numAcquiredVideoAdReward = 0;
  return std::max(data.videoAdRewardUpdateTimeSecs - now(), 0);
}

void tellFilms(Call& call) {
  const int32_t rest = secsToNewFilms(call);
  call.tellText(Words::RESPONSE_EXTRA_VIDEO_AD_REWARD,
                std::to_string(call.data().numAcquiredVideoAdReward) + "," + std::to_string(rest));
}

Value rewardFilm(Call& call) {
  require(call.master.videoAdReward && hasFinishedTutorial(call), "no films");
  UserData& data = call.data();
  if (secsToNewFilms(call) == 0) data.videoAdRewardUpdateTimeSecs = now() + DAY;
  const auto& items = orEmpty(call.master.videoAdReward->items);
  require(data.numAcquiredVideoAdReward < std::ssize(items), "no reward is left");
  const auto reward =
      grantOrPost(call, *items[data.numAcquiredVideoAdReward++],
                  call.inHisLanguage("動画のごほうびです。", "Your reward for the film."));
  return Value::List{Value::List{reward->item}, Value::List{reward->param},
                     Value::List{data.numAcquiredVideoAdReward, secsToNewFilms(call)}};
}

// ---- voices and useful items -----------------------------------------------------------------

Value unlockVoice(Call& call) {
  const int32_t voice = call.number();
  require(voice == TouchEventDef::VOICE_YOLKMOTE_0 || voice == TouchEventDef::VOICE_YOLKMOTE_1,
          "not its own voice");
  const auto placed = find(call.data().yolkmoteMap, call.data().placedYolkmoteId);
  require(placed, "nobody is placed");
  const int32_t bit = voice == TouchEventDef::VOICE_YOLKMOTE_0 ? 1 : 2;
  if (placed->unlockedVoiceIndex & bit) return Value::List{Value()};
  placed->unlockedVoiceIndex |= bit;
  return Value::List{
      grantOrPost(call, metal(1),
                  call.inHisLanguage("ボイスを見つけたごほうびです。", "For finding a voice."))};
}

Value useUseful(Call& call) {
  constexpr int32_t NO_RANKING = -1, NONE_HELD = -2;
  const auto def = find(call.master.usefulMap, call.number());
  require(def && def->isUsable(UsefulDef::USABLE_HOME), "not for use at home");
  if (def->existsAbilityKind(AbilityParam::KIND_GET_PTS_COOK) && !rankingCounts(call))
    return NO_RANKING;
  if (!canPay(call, useful(def->id))) return NONE_HELD;
  pay(call, useful(def->id));
  for (const auto& ability : orEmpty(def->abilities)) {
    if (ability->equalsKind(AbilityParam::KIND_HEAVEN)) {
      promiseNextTouch(call, TouchEventDef::EVENT_HEAVEN, 0, def->sumAbilities(ability->type));
    } else {
      startAbility(call, ability);
    }
  }
  changed(call, Part::ABILITIES);
  makeScheduleStale(call);
  count(call, Deed::USED_ITEM, 1, def->id);
  return call.data().usefulMap.at(def->id);
}

// ---- coming home -----------------------------------------------------------------------------

/// A friend's answer, the free draw and the mails' icons are filled in by their topics.
Value getInfo(Call& call) {
  call.data().dropItemEvent = call.data().heavenEvent = nullptr;
  tellFilms(call);
  return Value::List{drawSchedule(call), nullptr, delusionRests(call), Value::List{0},
                     Value::List{}};
}

Value refresh(Call& call) {
  makeScheduleStale(call);
  changed(call, Part::ABILITIES);
  tellFilms(call);
  return nullptr;
}

}  // namespace

void homeTopic(Topic& topic) {
  topic.answer(Words::HOME_GET_INFO, getInfo);
  topic.answer(Words::GENERAL_EXTRA, refresh);
  topic.answer(Words::HOME_DELUSION, claimDelusions);
  topic.answer(Words::HOME_VIDEO_AD_REWARD, rewardFilm);
  topic.answer(Words::HOME_UNLOCK_VOICE, unlockVoice);
  topic.answer(Words::GENERAL_USE_USEFUL, useUseful);
  topic.afterEach(renewStaleSchedule);
  topic.countdown(wearOffAbilities);
  topic.newPlayer([](Call& call) { drawSchedule(call); });

  // EVENT,VOICE,ITEMS: what the next touch of the creature brings
  topic.order("touch", [](Call& call) {
    promiseNextTouch(call, call.number(0), call.number(1), call.number(2));
  });
}

}  // namespace yolkmote::server
