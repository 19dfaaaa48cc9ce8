// The room: what touching the creature brings, and the useful items that work there.
#include "data/compati/OwnedData.h"
#include "data/compati/Results.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Abilities.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Points.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/TouchSchedule.h"

namespace yolkmote::server {

namespace {

// ---- voices and useful items -----------------------------------------------------------------

Value unlockVoice(Call& call) {
  const int32_t voice = call.number();
  require(voice == TouchEventDef::VOICE_YOLKMOTE_0 || voice == TouchEventDef::VOICE_YOLKMOTE_1,
          "not its own voice");
  const auto placed = valueAt(call.data().yolkmoteMap, call.data().placedYolkmoteId);
  require(placed, "nobody is placed");
  const int32_t bit = voice == TouchEventDef::VOICE_YOLKMOTE_0 ? 1 : 2;
  if (placed->unlockedVoiceIndex & bit) return Value::List{Value()};
  placed->unlockedVoiceIndex |= bit;
  return Value::List{grantOrPost(call, metal(1), call.inHisLanguage("server.present.voice"))};
}

Value useUseful(Call& call) {
  constexpr int32_t NO_RANKING = -1, NONE_HELD = -2;
  const auto def = valueAt(call.master.usefulMap, call.number());
  require(def && def->isUsable(UsefulDef::USABLE_HOME), "not for use at home");
  if (def->existsAbilityKind(AbilityParam::KIND_GET_PTS_COOK) && !rankingCounts(call))
    return NO_RANKING;
  if (!canPay(call, useful(def->id))) return NONE_HELD;
  pay(call, useful(def->id));
  for (const auto& ability : orEmpty(def->abilities)) {
    if (ability->equalsKind(AbilityParam::KIND_HEAVEN)) {
      promiseShower(call, def->sumAbilities(ability->type));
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

/// A friend's answer, the daydreams, the free draw and the mails' icons are filled in by their
/// topics.
Value getInfo(Call& call) {
  call.data().dropItemEvent = call.data().heavenEvent = nullptr;
  followShower(call);
  return Value::List{drawSchedule(call), nullptr, nullptr, Value::List{0}, Value::List{}};
}

Value refresh(Call& call) {
  makeScheduleStale(call);
  changed(call, Part::ABILITIES);
  return nullptr;
}

}  // namespace

void homeTopic(Topic& topic) {
  topic.answer(Words::HOME_GET_INFO, getInfo);
  topic.answer(Words::GENERAL_EXTRA, refresh);
  topic.answer(Words::HOME_UNLOCK_VOICE, unlockVoice);
  topic.answer(Words::GENERAL_USE_USEFUL, useUseful);
  topic.beforeEach(followShower);
  topic.afterEach(renewStaleSchedule);
  topic.countdown(wearOffAbilities);
  topic.newPlayer([](Call& call) { drawSchedule(call); });

  // EVENT,VOICE,ITEMS: what the next touch of the creature brings
  topic.order("touch", [](Call& call) {
    promiseNextTouch(call, call.number(0), call.number(1), call.number(2));
  });
}

}  // namespace yolkmote::server
