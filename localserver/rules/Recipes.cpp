#include "localserver/rules/Recipes.h"

#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/MasterData.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

KitchenwareParam& showKitchenware(Call& call, const KitchenwareDef& def) {
  Ptr<KitchenwareData>& slot = call.data().kitchenwareMap[def.type];
  if (!slot) slot = std::make_shared<KitchenwareData>();
  slot->type = def.type;
  return recordOf(slot->paramMap, def.id);
}

void addRecipe(Call& call, int32_t id, bool available) {
  const auto def = valueAt(call.master.yolkmoteMap, id);
  const bool unlocked = !def || orEmpty(def->requiredYolkmotes).empty();
  const auto known = valueAt(call.data().yolkmoteMap, id);
  if (known && known->available >= available && known->unlocked >= unlocked) return;
  YolkmoteData& record = recordOf(call.data().yolkmoteMap, id);
  record.available |= available;
  record.unlocked |= unlocked;
  changed(call, Part::CREATURE, id);
}

/// Also for a note that he has: newer master data may have added one, or asks nothing for it any
/// more.
void addRecipes(Call& call, const RecipeNoteDef& note) {
  for (const int32_t creature : orEmpty(note.defaults)) addRecipe(call, creature, true);
  for (const int32_t creature : orEmpty(note.appends)) {
    // To the box and the machines, a recipe is held as soon as it has a record, even a locked one.
    const bool isGacha = call.master.yolkmoteMap.at(creature)->isGacha;
    if (!isGacha || held(call, ItemParam::KIND_RECIPE, creature) > 0)
      addRecipe(call, creature, false);
  }
}

bool hasCookedFrom(Call& call, int32_t noteId) {
  const auto note = valueAt(call.master.recipeNoteMap, noteId);
  return note && std::ranges::any_of(call.data().yolkmoteMap, [&](const auto& entry) {
           return entry.second->count > 0 && note->existsInRecipe(entry.first);
         });
}

template <class Holds>
int32_t howMany(const MaybeList<int32_t>& ids, Holds holds) {
  return static_cast<int32_t>(std::ranges::count_if(orEmpty(ids), holds));
}

/// Newer master data took it out, so only who has bought it keeps it.
void hideUnbought(Call& call, RecipeNoteData& note) {
  if (note.purchased || !note.visible) return;
  note.visible = note.available = false;
  changed(call, Part::RECIPE_NOTE, note.id);
}

/// A note comes in sight with the first of its premises that is bought. One of a higher grade stays
/// hidden until its kitchenware is there.
void offerIfEarned(Call& call, const RecipeNoteDef& def) {
  RecipeNoteData& note = recordOf(call.data().recipeNoteMap, def.id);
  if (!call.world.masterData.offered().recipeNoteMap.contains(def.id))
    return hideUnbought(call, note);
  const auto ware = valueAt(call.master.kitchenwareMap, def.kitchenwareId);
  if (note.available || (ware && ware->grade > 0 && !hasKitchenware(call, ware->id))) return;
  const auto needed = static_cast<int32_t>(orEmpty(def.premises).size());
  const int32_t met = howMany(def.premises, [&](int32_t id) { return hasCookedFrom(call, id); });
  const bool earned = met == needed;
  const bool visible = earned || howMany(def.premises, [&](int32_t id) {
                                   return held(call, ItemParam::KIND_RECIPE_NOTE, id) > 0;
                                 }) > 0;
  if (!earned && visible == note.visible && met == note.currentValue && needed == note.targetValue)
    return;

  note.targetValue = needed;
  note.currentValue = met;
  note.visible = visible;
  note.available = earned;
  changed(call, Part::RECIPE_NOTE, def.id);
  if (!earned) return;
  if (ware && !hasKitchenware(call, ware->id)) openKitchenware(call, ware->id);
  if (def.price == 0) openRecipeNote(call, def.id);
}

/// The added recipes of a note open once all its own were cooked, but for those that a machine
/// gives.
void openAddedRecipes(Call& call, const RecipeNoteDef& note) {
  const auto needed = static_cast<int32_t>(orEmpty(note.defaults).size());
  const int32_t cooked = howMany(note.defaults, [&](int32_t id) { return hasCooked(call, id); });
  for (const int32_t id : orEmpty(note.appends)) {
    if (call.master.yolkmoteMap.at(id)->isGacha) continue;
    YolkmoteData& recipe = recordOf(call.data().yolkmoteMap, id);
    if (recipe.available) continue;
    if (recipe.targetValue == needed && recipe.currentValue == cooked) continue;
    recipe.targetValue = needed;
    recipe.currentValue = cooked;
    recipe.available = cooked == needed;
    changed(call, Part::CREATURE, id);
  }
}

bool knowsEventKitchenware(Call& call) {
  return noticeState(call, NoticeFlagData::NOTICE_EVENT_KW_INFO) == NoticeFlagData::FLAG_DONE;
}

}  // namespace

void equipKitchen(Call& call) {
  for (const auto& [id, def] : call.world.masterData.offered().kitchenwareMap) {
    if (def->type != KitchenwareDef::TYPE_EVENT) showKitchenware(call, *def);
  }
  openEarnedRecipes(call);
}

void openEarnedRecipes(Call& call, bool isQuietHome) {
  for (const auto& [id, def] : call.master.recipeNoteMap) {
    const bool waits = def->eventId > 0 && !isQuietHome && !knowsEventKitchenware(call);
    if (!waits && eventRuns(call, def->eventId)) offerIfEarned(call, *def);
    if (held(call, ItemParam::KIND_RECIPE_NOTE, id) == 0) continue;
    addRecipes(call, *def);
    openAddedRecipes(call, *def);
  }
}

bool hasKitchenware(Call& call, int32_t id) {
  return std::ranges::any_of(call.data().kitchenwareMap, [&](const auto& slot) {
    const auto param = valueAt(slot.second->paramMap, id);
    return param && param->available;
  });
}

Ptr<KitchenwareData> openKitchenware(Call& call, int32_t id) {
  const KitchenwareDef& def = *call.master.kitchenwareMap.at(id);
  showKitchenware(call, def).available = true;
  changed(call, Part::SLOT, def.type);
  return call.data().kitchenwareMap[def.type];
}

Ptr<RecipeNoteData> openRecipeNote(Call& call, int32_t id) {
  const RecipeNoteDef& def = *call.master.recipeNoteMap.at(id);
  RecipeNoteData& note = recordOf(call.data().recipeNoteMap, id);
  note.visible = note.available = note.purchased = true;
  changed(call, Part::RECIPE_NOTE, id);
  addRecipes(call, def);
  return call.data().recipeNoteMap[id];
}

bool hasCooked(Call& call, int32_t creatureId) {
  const auto record = valueAt(call.data().yolkmoteMap, creatureId);
  return record && record->count > 0;
}

void recountRank(Call& call) {
  call.data().rank = static_cast<int32_t>(std::ranges::count_if(
      call.data().yolkmoteMap, [](const auto& entry) { return entry.second->count > 0; }));
}

}  // namespace yolkmote::server
