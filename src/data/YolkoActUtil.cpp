/*
 * Collects the obstacles to an action as bits and keeps those that the caller asked about. One of
 * the four masks goes into checkState, which adds cookingStates only on request; a result of
 * STATE_ENABLED means that nothing is in the way.
 */
#include "data/YolkoActUtil.h"

#include "data/GameSetting.h"
#include "data/player/EventPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"

namespace yolkmote {

// All of these but STATE_UNCOUNTABLE come from cookingStates, so this mask needs checkState with
// isCook set.
int32_t YolkoActUtil::getCookCheckStates() {
  return STATE_UNCOUNTABLE | STATE_NOT_COOKABLE | STATE_NEED_AVAILABLE_KITCHENWARE |
         STATE_OUT_OF_TERM | STATE_INVISIBLE_RECIPE_NOTE | STATE_NEED_AVAILABLE_RECIPE_NOTE |
         STATE_NEED_PURCHASE | STATE_NEED_AVAILABLE_RECIPE;
}
int32_t YolkoActUtil::getWantCheckStates() {
  return STATE_UNCOUNTABLE | STATE_NOT_COOKED | STATE_DISABLED;
}
int32_t YolkoActUtil::getShareCheckStates() {
  return STATE_UNCOUNTABLE | STATE_LOCKED;
}
int32_t YolkoActUtil::getPresentCheckStates() {
  return STATE_UNCOUNTABLE | STATE_LOCKED | STATE_DISABLED;
}

int32_t YolkoActUtil::checkState(int32_t yolkoId, int32_t checkStates, bool lock, bool enable,
                                 bool isCook) {
  const auto def = GameSetting::getYolkmote(yolkoId);
  int32_t states = isCook ? cookingStates(yolkoId) : 0;
  if (lock) states |= STATE_LOCKED;
  if (def && def->uncountable) states |= STATE_UNCOUNTABLE;
  if (!UserDataWrapper::yolkmotePart().isCooked(yolkoId)) states |= STATE_NOT_COOKED;
  if (!enable) states |= STATE_DISABLED;
  // A locked creature that was never cooked has 2 and 4 set. The mask for wanting, 13, leaves 4 of
  // them, as a lock doesn't matter there.
  return states & checkStates;
}

int32_t YolkoActUtil::cookingStates(int32_t yolkoId) {
  const auto def = GameSetting::getYolkmote(yolkoId);
  const auto note = def ? GameSetting::getRecipeNote(def->recipeNoteId) : nullptr;
  auto kitchenware = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
  // The note's kitchenware comes first; the creature's own serves when there is no note or its
  // kitchenware is unknown.
  if (!kitchenware && def) kitchenware = GameSetting::getKitchenware(def->kitchenwareId);

  int32_t states = 0;
  // An unknown creature ends up here too, having neither.
  if (!note && !kitchenware) states |= STATE_NOT_COOKABLE;
  if (kitchenware &&
      !UserDataWrapper::kitchenwarePart().isAvailable(kitchenware->type, kitchenware->grade))
    states |= STATE_NEED_AVAILABLE_KITCHENWARE;
  if (note && !UserDataWrapper::eventPart().inTerm(note->eventId, true))
    states |= STATE_OUT_OF_TERM;

  // What goes wrong needs no recipe.
  const auto& creatures = UserDataWrapper::yolkmotePart();
  // Failures still carry the kitchenware and term states found above.
  if (creatures.isFailure(yolkoId)) return states;
  const auto& notes = UserDataWrapper::recipeNotePart();
  if (note && !notes.isVisible(note->id)) states |= STATE_INVISIBLE_RECIPE_NOTE;
  if (note && !notes.isAvailable(note->id)) states |= STATE_NEED_AVAILABLE_RECIPE_NOTE;
  if (note && !notes.isPurchased(note->id)) states |= STATE_NEED_PURCHASE;
  // A happening skips only the check of its own recipe; those of the note apply to it.
  if (!creatures.isHappening(yolkoId) && !creatures.isAvailable(yolkoId))
    states |= STATE_NEED_AVAILABLE_RECIPE;
  return states;
}

}  // namespace yolkmote
