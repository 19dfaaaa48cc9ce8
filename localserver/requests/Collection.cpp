// The collection, the wanted list, recipe notes and rooms.
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/Recipes.h"

namespace yolkmote::server {

namespace {

/// The better kitchenware that comes with a bought note.
const IdMap<int32_t> KITCHENWARE_OF_NOTE = {{6, 6}, {9, 7}};

Value changeDecoration(Call& call) {
  require(held(call, ItemParam::KIND_DECORATION, call.number()), "the room is not his");
  call.data().decorationId = call.number();
  count(call, Deed::CHANGED_ROOM);
  return nullptr;
}

Value placeOne(Call& call) {
  require(hasFeature(call, FeatureDef::TYPE_PLACE), "he can't place creatures yet");
  require(hasCooked(call, call.number()), "he has never cooked it");
  call.data().placedYolkmoteId = call.number();
  return nullptr;
}

Value updateWanted(Call& call) {
  auto& slots = *call.data().wantedYolkmotes;
  const int32_t slot = call.number(0), id = call.number(1);
  const auto creature = valueAt(call.master.yolkmoteMap, id);
  require(slot >= 0 && slot < std::ssize(slots), "no such slot");
  require(id == 0 || (creature && !creature->uncountable), "it can't be wished for");
  slots[slot] = std::make_shared<UserWantedData>();
  slots[slot]->id = id;
  slots[slot]->updateTime = now();
  return toList(slots);
}

void addRecipesOf(Call& call, const RecipeNoteDef& note, Value::List& records) {
  for (const auto& [id, record] : call.data().yolkmoteMap) {
    if (note.existsInRecipe(id)) records.push_back(record);
  }
}

Value buyRecipeNote(Call& call) {
  const int32_t id = call.number();
  const auto note = valueAt(call.master.recipeNoteMap, id);
  const auto record = valueAt(call.data().recipeNoteMap, id);
  require(note && record && record->available && !record->purchased, "the note is not for sale");
  require(eventCounts(call, note->eventId), "the note's event is over");
  pay(call, metal(note->price));
  openRecipeNote(call, id);

  Value::List slots, notes, recipes;
  addRecipesOf(call, *note, recipes);
  if (const auto tie = KITCHENWARE_OF_NOTE.find(id); tie != KITCHENWARE_OF_NOTE.end()) {
    slots.push_back(openKitchenware(call, tie->second));
    openEarnedRecipes(call);
    for (const int32_t other : orEmpty(call.master.kitchenwareMap.at(tie->second)->recipeNoteIds)) {
      notes.push_back(call.data().recipeNoteMap.at(other));
      addRecipesOf(call, *call.master.recipeNoteMap.at(other), recipes);
    }
  }
  return Value::List{record, slots, notes, recipes};
}

/// He has cooked it, holds one, and has heard both its voices.
void orderCooked(Call& call) {
  YolkmoteData& record = recordOf(call.data().yolkmoteMap, call.number());
  record.available = record.unlocked = true;
  record.count = record.num = 1;
  record.unlockedVoiceIndex = 0b11;
  recountRank(call);
  changed(call, Part::CREATURE, record.id);
}

}  // namespace

void collectionTopic(Topic& topic) {
  topic.answer(Words::HOME_DECORATION_CHANGE, changeDecoration);
  topic.answer(Words::COLLECTION_PLACE, placeOne);
  topic.answer(Words::GENERAL_UPDATE_WANTED, updateWanted);
  topic.answer(Words::COOKING_PURCHASE_RECIPE, buyRecipeNote);
  topic.order("cooked", orderCooked);  // ID
}

}  // namespace yolkmote::server
