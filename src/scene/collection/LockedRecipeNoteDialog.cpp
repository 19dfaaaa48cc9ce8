/*
 * Shows the price, description and unlock condition of one recipe note, with the player's progress
 * towards it.
 */
#include "scene/collection/LockedRecipeNoteDialog.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/collection/CreatureParts.h"

namespace yolkmote {

void LockedRecipeNoteDialog::layoutBuilt(const BuildResult&) {
  const auto note = GameSetting::getRecipeNote(id_);
  const auto kitchenware = GameSetting::getKitchenware(note->kitchenwareId);
  const auto record = UserDataWrapper::recipeNotePart().getRecipeNote(id_);
  // A note without known kitchenware keeps the layout's own book picture and gets an empty
  // kitchenware name in its description.
  if (kitchenware) setPicture("book", "recipe0@recipe" + std::to_string(kitchenware->type));
  setText("price", std::to_string(note->price));
  // Note names may contain line breaks, which are taken out to fit the name into a sentence.
  setText("desc", uiText("lockedRecipeNote.desc", kitchenware ? kitchenware->name : "",
                         StringUtil::removeAll(note->name, "\n")));
  setText("condition", note->conditionDesc);
  showProgress(*this, record ? record->currentValue : 0, record ? record->targetValue : 0);
  backOnTap("btn_back");
}

}  // namespace yolkmote
