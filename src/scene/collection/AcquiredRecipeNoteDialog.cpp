/*
 * Takes newly activated recipe notes one by one and gives each a page. show calls back at once if
 * no note qualifies; otherwise the base class uses takeNote to turn the pages until it answers
 * null.
 */
#include "scene/collection/AcquiredRecipeNoteDialog.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

namespace {
/// Null when none waits. Those of the event's kitchenware are passed over.
Ptr<RecipeNoteDef> takeNote() {
  while (const auto record = UserDataWrapper::recipeNotePart().popNewlyActivatedRecipeNote()) {
    auto note = GameSetting::getRecipeNote(record->id);
    const auto kitchenware = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
    // Notes that are passed over have already been popped. Besides event notes, these are notes
    // without a definition of their own or of their kitchenware.
    if (kitchenware && kitchenware->type != KitchenwareDef::TYPE_EVENT) return note;
  }
  return nullptr;
}
}  // namespace

void AcquiredRecipeNoteDialog::show(Later<void()> callback) {
  const auto first = takeNote();
  if (!first) return callback();
  push<AcquiredRecipeNoteDialog>(first, callback);
}

AcquiredRecipeNoteDialog::AcquiredRecipeNoteDialog(Ptr<RecipeNoteDef> first,
                                                   const Later<void()>& callback)
    : AcquiredDialog("AcquiredRecipeNoteDialog", std::move(first), takeNote, callback) {}

void AcquiredRecipeNoteDialog::fill() {
  // Needs no null check, because takeNote lets through only notes whose kitchenware was found.
  const int32_t type = GameSetting::getKitchenware(acquired->kitchenwareId)->type;
  setText("name.text", StringUtil::removeAll(acquired->name, "\n"));
  setText("desc", acquired->desc);
  setPicture("icon", "recipe0@recipe" + std::to_string(type));
}

}  // namespace yolkmote
