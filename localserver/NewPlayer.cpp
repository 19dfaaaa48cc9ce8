// What a player begins with.
#include "data/compati/FeatureDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Requests.h"

namespace yolkmote::server {

namespace {

constexpr int32_t FIRST_MONEY = 1000, FIRST_METAL = 30;

// Replaces any entry under the id. With 0 cooked the creature is unlocked but has a count of none.
void addCreature(UserData& data, int32_t id, int32_t cooked) {
  auto creature = std::make_shared<YolkmoteData>();
  creature->id = id;
  creature->available = creature->unlocked = true;
  creature->count = creature->num = static_cast<int16_t>(cooked);
  data.yolkmoteMap[id] = creature;
}

/// A slot for each type with its plain kitchenware, and the first recipe note of each.
void addKitchen(UserData& data, const GameDef& master) {
  for (const auto& [id, def] : master.kitchenwareMap) {
    if (def->type == KitchenwareDef::TYPE_EVENT || def->grade != 0) continue;
    // Kitchenware of one type shares a slot, which is made for the first of them.
    auto& slot = data.kitchenwareMap[def->type];
    if (!slot) slot = std::make_shared<KitchenwareData>();
    slot->type = def->type;
    auto& param = slot->paramMap[id] = std::make_shared<KitchenwareParam>();
    param->id = id;
    param->available = true;
  }
  std::set<int32_t> begun;
  for (const auto& [id, def] : master.recipeNoteMap) {
    if (def->eventId > 0) continue;
    auto& note = data.recipeNoteMap[id] = std::make_shared<RecipeNoteData>();
    note->id = id;
    note->visible = note->available = true;
    // insert reports true only for the first note of a kitchenware. Ids ascend, so of notes 1 and
    // 2 for the same one, 1 is purchased and 2 is merely visible and available. Event notes were
    // skipped above and can't take that place.
    note->purchased = begun.insert(def->kitchenwareId).second;
    if (!note->purchased) continue;
    for (const int32_t creature : orEmpty(def->defaults)) addCreature(data, creature, 0);
  }
}

template <class Owned, class Defs>
void addFirst(IdMap<Ptr<Owned>>& owned, const Defs& defs) {
  // Without definitions nothing is owned, which is why newPlayer tests the map before it chooses a
  // decoration.
  if (defs.empty()) return;
  auto& first = owned[defs.begin()->first] = std::make_shared<Owned>();
  first->id = defs.begin()->first;
  first->acquired = first->available = true;
}

}  // namespace

// The uid isn't set here: Players::add assigns it.
Ptr<UserData> newPlayer(const GameDef& master) {
  auto data = std::make_shared<UserData>();
  data->locale = "ja";
  data->pushFlags = YolkmoteConstants::PUSH_PERMIT_ALL;
  data->snsInterlockType = TuvConstants::SNS_NONE;
  data->freeMoney = FIRST_MONEY;
  data->freeMetal = FIRST_METAL;
  data->comment = 1;
  data->commentList = {1};

  auto flags = std::make_shared<NoticeFlagData>();
  // One more than the flag's number, so that NOTICE_DECO_GUIDE is itself a valid index.
  flags->noticeFlags = Bytes(NoticeFlagData::NOTICE_DECO_GUIDE + 1);
  data->noticeFlagData = flags;
  data->wantedYolkmotes.emplace();
  for (int32_t i = 0; i < YolkmoteConstants::NUM_WANTED; ++i) {
    data->wantedYolkmotes->push_back(std::make_shared<UserWantedData>());
  }

  // Has to exist even while empty, since makeVeteran appends to it without a test.
  data->features.emplace();
  addKitchen(*data, master);
  addFirst(data->decorationMap, master.decorationMap);
  if (!data->decorationMap.empty()) data->decorationId = data->decorationMap.begin()->first;
  for (const auto& [id, def] : master.avatarMap) {
    // The entry is in the map before its size is read below, so the first avatar counts as 1 and
    // the third as 3.
    auto& avatar = data->avatarMap[id] = std::make_shared<AvatarData>();
    avatar->id = id;
    // The first three can be chosen at the first login.
    avatar->acquired = avatar->available = data->avatarMap.size() <= 3;
  }
  if (!master.yolkmoteMap.empty()) {
    data->placedYolkmoteId = master.yolkmoteMap.begin()->first;
    // Comes after addKitchen, which may have entered the same creature with 0 cooked; this entry
    // replaces that one.
    addCreature(*data, data->placedYolkmoteId, 1);
    data->rank = 1;
  }
  data->touchInfo = drawTouchInfo(master);
  return data;
}

// Expects a player from newPlayer, with its flags and features in place. It is meant for one call
// per player, since features are appended without a look for duplicates.
void makeVeteran(UserData& data, const GameDef& master) {
  data.playerName = "たまご";
  data.doneFirstLogin = true;
  data.noticeFlagData->tutorialProgress = NoticeFlagData::PROGRESS_MAX;
  if (!master.feature) return;
  for (const auto& [type, param] : master.feature->paramMap) data.features->push_back(type);
}

}  // namespace yolkmote::server
