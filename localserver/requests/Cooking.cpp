// The kitchen: unlocking, starting, hurrying and calling off.
#include "data/HurrySteps.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Dishes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Recipes.h"

namespace yolkmote::server {

namespace {

constexpr int32_t WARN_TOO_LITTLE_METAL = 2;

void simmer(Call& call, int32_t passedSecs) {
  for (const auto& [type, slot] : call.data().kitchenwareMap) {
    if (slot->isCooking()) slot->restTimeSecs -= passedSecs;
  }
}

Ptr<KitchenwareData> putOn(Call& call, const RecipeNoteDef& note, const YolkmoteDef& dish,
                           int32_t target) {
  require(hasKitchenware(call, note.kitchenwareId), "he lacks the kitchenware");
  const auto slot =
      call.data().kitchenwareMap.at(call.master.kitchenwareMap.at(note.kitchenwareId)->type);
  require(!slot->isCooking(), "something cooks there already");
  slot->recipeNoteId = note.id;
  slot->yolkmoteId = dish.id;
  slot->restTimeSecs = note.minutes * MINUTE;
  slot->target = target == KitchenwareData::TARGET_HAPPENING && dish.existsHappening()
                     ? KitchenwareData::TARGET_HAPPENING
                     : KitchenwareData::TARGET_SUCCESS;
  return slot;
}

Value start(Call& call) {
  const auto note = valueAt(call.master.recipeNoteMap, call.number(0));
  require(note && held(call, ItemParam::KIND_RECIPE_NOTE, note->id), "he lacks the note");
  if (!eventCounts(call, note->eventId)) return Value::List{Words::COOKING_START_WARN_OUT_OF_TERM};
  const auto recipe = valueAt(call.data().yolkmoteMap, call.number(1));
  require(recipe && note->existsInRecipe(recipe->id), "the note has no such recipe");
  require(recipe->available && recipe->unlocked, "the recipe is locked");

  const YolkmoteDef& dish = *call.master.yolkmoteMap.at(recipe->id);
  const auto slot = putOn(call, *note, dish, call.number(2));
  payDish(call, *slot, dish.cost);
  recipe->alreadyChallenge = true;
  recipe->currentTarget = slot->target;
  changed(call, Part::CREATURE, recipe->id);
  return slot;
}

Value unlock(Call& call) {
  const auto recipe = valueAt(call.data().yolkmoteMap, call.number());
  require(recipe && recipe->available && !recipe->unlocked, "there is nothing to unlock");
  for (const auto& needed : orEmpty(call.master.yolkmoteMap.at(recipe->id)->requiredYolkmotes))
    pay(call, *needed);
  recipe->unlocked = true;
  return recipe;
}

Value cancel(Call& call) {
  const auto slot = busySlot(call, call.number());
  if (slot->restTimeSecs < 0) return Value::List{Words::COOKING_CANCEL_WARN_COMPLETED};
  return Value::List{slot, Value::List{callOffCooking(call, *slot)}};
}

/// A rest of 0 would not be done yet.
void shorten(KitchenwareData& slot, int64_t secs) {
  slot.restTimeSecs =
      secs >= slot.restTimeSecs ? -1 : static_cast<int32_t>(slot.restTimeSecs - secs);
}

Value hurryWithMetal(Call& call) {
  const auto slot = busySlot(call, call.number(0));
  if (slot->restTimeSecs < 0) return Value::List{Words::COOKING_HURRY_UP_WARN_COMPLETED};
  require(call.number(1) >= 0, "no such step");
  const HurrySteps needed(*call.master.rule, slot->restTimeSecs);
  const int32_t step = std::min(call.number(1), needed.last);
  const bool free = isFirstCooking(call) && call.numbers().size() > 2 && call.number(2) == 0;
  const int32_t price = free ? 0 : needed.price(step);
  if (!canPay(call, metal(price))) return Value::List{WARN_TOO_LITTLE_METAL};
  pay(call, metal(price));
  shorten(*slot, int64_t{needed.minutes(step)} * MINUTE);
  return Value::List{slot, Value::List{price}};
}

Value hurryWithItem(Call& call) {
  const auto slot = busySlot(call, call.number(0));
  if (slot->restTimeSecs < 0) return Value::List{Words::COOKING_HURRY_UP_WARN_COMPLETED};
  const auto item = valueAt(call.master.usefulMap, call.number(1));
  require(item && item->existsAbilityKind(AbilityParam::KIND_HURRY), "the item doesn't hurry");
  const int32_t event = call.master.recipeNoteMap.at(slot->recipeNoteId)->eventId;
  if (item->event && (event <= 0 || !eventRuns(call, event)))
    return Value::List{Words::COOKING_HURRY_UP_WARN_OUT_OF_TERM};
  pay(call, useful(item->id));
  count(call, Deed::USED_ITEM, 1, item->id);
  shorten(*slot, int64_t{item->sumAbilities(AbilityParam::TYPE_HURRY)} * MINUTE);
  return Value::List{slot, call.data().usefulMap.at(item->id)};
}

/// "cooking=CREATURE,REST_SECS" in place of what cooks on its kitchenware, for free.
void orderCooking(Call& call) {
  const YolkmoteDef& dish = *call.master.yolkmoteMap.at(call.number(0));
  const RecipeNoteDef& note = *call.master.recipeNoteMap.at(dish.recipeNoteId);
  openRecipeNote(call, note.id);
  emptySlot(call, *openKitchenware(call, note.kitchenwareId));
  putOn(call, note, dish, KitchenwareData::TARGET_SUCCESS)->restTimeSecs = call.number(1);
}

}  // namespace

void cookingTopic(Topic& topic) {
  topic.countdown(simmer);
  topic.answer(Words::COOKING_START, start);
  topic.answer(Words::COOKING_UNLOCK, unlock);
  topic.answer(Words::COOKING_CANCEL, cancel);
  topic.answer(Words::COOKING_HURRY_UP, hurryWithMetal);
  topic.answer(Words::COOKING_HURRY_UP_BY_USEFUL, hurryWithItem);
  topic.order("cooking", orderCooking);
}

}  // namespace yolkmote::server
