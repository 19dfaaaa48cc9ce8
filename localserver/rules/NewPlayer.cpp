#include "localserver/rules/NewPlayer.h"

#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/Recipes.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

using Kind = ItemKinds;

namespace {

constexpr int32_t FIRST_MONEY = 1000, FIRST_METAL = 30, FIRST_AVATARS = 3, FIRST_COMMENTS = 4;
constexpr int32_t NOTICES = NoticeFlagData::NOTICE_DECO_GUIDE + 1;

constexpr int32_t VETERAN_MONEY = 50'000, VETERAN_METAL = 300, VETERAN_RANK = 8;
constexpr int32_t VETERAN_COPIES = 5, VETERAN_ROOMS = 2, VETERAN_STAMPS = 3;

/// Tops the first `kinds` of them up to `num` each.
template <class Defs>
void give(Call& call, int32_t kind, const Defs& defs, size_t kinds, int32_t num = 1) {
  for (const auto& [id, def] : defs) {
    if (kinds-- == 0) return;
    const int32_t missing = num - held(call, kind, id);
    if (missing > 0) grant(call, {kind, id, missing});
  }
}

/// The plain kitchenware of each type, with its first note.
void completeKitchen(Call& call) {
  for (const auto& [id, def] : call.master.kitchenwareMap) {
    if (def->type == KitchenwareDef::TYPE_EVENT || def->grade != 0) continue;
    openKitchenware(call, id);
    if (!orEmpty(def->recipeNoteIds).empty()) openRecipeNote(call, def->recipeNoteIds->front());
  }
}

void becomeVeteran(Call& call, int32_t rank) {
  UserData& data = call.data();
  const GameDef& master = call.master;
  fillInForm(call);
  advanceTutorial(call, NoticeFlagData::PROGRESS_MAX);
  data.noticeFlagData->noticeFlags = Bytes(NOTICES, NoticeFlagData::FLAG_DONE);
  data.freeMoney = VETERAN_MONEY;
  data.freeMetal = VETERAN_METAL;

  give(call, Kind::KIND_UTENSIL, master.utensilMap, master.utensilMap.size());
  give(call, Kind::KIND_USEFUL, master.usefulMap, master.usefulMap.size(), VETERAN_COPIES);
  give(call, Kind::KIND_DECORATION, master.decorationMap, VETERAN_ROOMS);
  // Of the last kind he holds a single one.
  give(call, Kind::KIND_STAMP, master.stampMap, VETERAN_STAMPS - 1, VETERAN_COPIES);
  give(call, Kind::KIND_STAMP, master.stampMap, VETERAN_STAMPS);

  completeKitchen(call);
  setRank(call, rank);
  for (const auto& [id, record] : data.yolkmoteMap) {
    if (record->num > 0) record->count = record->num = VETERAN_COPIES;
  }
  openWhatIsEarned(call);
  for (const auto hook : topics().veteranHooks) hook(call);
}

}  // namespace

void equipNewPlayer(Call& call) {
  UserData& data = call.data();
  const GameDef& master = call.world.masterData.offered();
  data.locale = CommonConstants::LOCALE_JA;
  data.pushFlags = YolkmoteConstants::PUSH_PERMIT_ALL;
  data.snsInterlockType = TuvConstants::SNS_NONE;
  data.freeMoney = FIRST_MONEY;
  data.freeMetal = FIRST_METAL;
  data.features.emplace();
  data.noticeFlagData = std::make_shared<NoticeFlagData>();
  data.noticeFlagData->noticeFlags = Bytes(NOTICES);
  data.wantedYolkmotes.emplace(YolkmoteConstants::NUM_WANTED);
  for (auto& slot : *data.wantedYolkmotes) slot = std::make_shared<UserWantedData>();

  data.comment = 1;
  give(call, Kind::KIND_COMMENT, master.commentMap, FIRST_COMMENTS);
  for (const auto& [id, def] : master.avatarMap) recordOf(data.avatarMap, id);
  give(call, Kind::KIND_AVATAR, master.avatarMap, FIRST_AVATARS);
  for (const auto& [id, def] : master.decorationMap) recordOf(data.decorationMap, id);
  give(call, Kind::KIND_DECORATION, master.decorationMap, 1);
  if (!data.decorationMap.empty()) data.decorationId = data.decorationMap.begin()->first;

  // Before anything is cooked, so that he has earned nothing yet.
  equipKitchen(call);
  if (!master.yolkmoteMap.empty()) {
    data.placedYolkmoteId = master.yolkmoteMap.begin()->first;
    cookOnce(call, data.placedYolkmoteId);
  }
  for (const auto hook : topics().newPlayerHooks) hook(call);
}

void fillInForm(Call& call) {
  UserData& data = call.data();
  if (std::exchange(data.doneFirstLogin, true)) return;
  data.playerName = StringUtil::format(call.inHisLanguage("server.name"), data.uid);
  data.avatar = 1 + data.uid % FIRST_AVATARS;
  advanceTutorial(call, NoticeFlagData::PROGRESS_YOLKMOTE_GREETING);
}

void cookOnce(Call& call, int32_t id) {
  YolkmoteData& record = recordOf(call.data().yolkmoteMap, id);
  record.count = 1;
  record.num = 1;
  record.unlocked = record.alreadyChallenge = true;
  changed(call, Part::CREATURE, id);
  recountRank(call);
}

void setRank(Call& call, int32_t rank) {
  UserData& data = call.data();
  for (const bool ownRecipesOnly : {true, false}) {
    for (const auto& [id, def] : call.master.yolkmoteMap) {
      if (data.rank >= rank) break;
      if (def->type != YolkmoteDef::TYPE_NUMBERING || hasCooked(call, id)) continue;
      const auto record = valueAt(data.yolkmoteMap, id);
      if (!ownRecipesOnly || (record && record->available && record->unlocked)) cookOnce(call, id);
    }
  }
  for (auto last = data.yolkmoteMap.rbegin(); last != data.yolkmoteMap.rend(); ++last) {
    if (data.rank <= rank || last->first == data.placedYolkmoteId) continue;
    last->second->count = last->second->num = 0;
    changed(call, Part::CREATURE, last->first);
    recountRank(call);
  }
}

void makeVeteran(Call& call) {
  becomeVeteran(call, VETERAN_RANK);
}

void giveEverything(Call& call) {
  const GameDef& master = call.master;
  for (const auto& [id, def] : master.kitchenwareMap) {
    if (def->type == KitchenwareDef::TYPE_EVENT) continue;
    openKitchenware(call, id);
    for (const int32_t note : orEmpty(def->recipeNoteIds)) openRecipeNote(call, note);
  }
  for (const auto& [id, def] : master.yolkmoteMap) {
    cookOnce(call, id);
    call.data().yolkmoteMap.at(id)->available = true;
  }
  give(call, Kind::KIND_DECORATION, master.decorationMap, master.decorationMap.size());
  give(call, Kind::KIND_STAMP, master.stampMap, master.stampMap.size(), VETERAN_COPIES);
  give(call, Kind::KIND_AVATAR, master.avatarMap, master.avatarMap.size());
  becomeVeteran(call, call.data().rank);
}

}  // namespace yolkmote::server
