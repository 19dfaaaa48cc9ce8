#include "scene/collection/AcquiredRecipeNoteDialog.h"

#include "data/GameSetting.h"
#include "data/RecipeNotePart.h"
#include "data/UserDataWrapper.h"
#include "data/compati/OwnedData.h"

namespace yolkmote {

namespace {
/// Null when none waits. Those of the event's kitchenware are passed over.
Ptr<RecipeNoteDef> takeNext() {
  while (const auto record = UserDataWrapper::recipeNotePart().popNewlyActivatedRecipeNote()) {
    auto note = GameSetting::getRecipeNote(record->id);
    const auto kitchenware = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
    if (kitchenware && kitchenware->type != KitchenwareDef::TYPE_EVENT) return note;
  }
  return nullptr;
}
}  // namespace

void AcquiredRecipeNoteDialog::show(Later<void()> callback) {
  const auto first = takeNext();
  if (!first) return callback();
  push<AcquiredRecipeNoteDialog>(first, callback);
}

AcquiredRecipeNoteDialog::AcquiredRecipeNoteDialog(Ptr<RecipeNoteDef> first,
                                                   const Later<void()>& callback)
    : ModalScene({.layout = "AcquiredRecipeNoteDialog", .sound = "MaxComboSuccess"}, callback),
      note_(std::move(first)) {}

void AcquiredRecipeNoteDialog::layoutBuilt(const BuildResult&) {
  turn("rotate");
  backOnTap("btn_back");
  fill();
}

void AcquiredRecipeNoteDialog::fill() {
  const int32_t type = GameSetting::getKitchenware(note_->kitchenwareId)->type;
  setText("name.text", StringUtil::removeAll(note_->name, "\n"));
  setText("desc", note_->desc);
  setPicture("icon", "recipe0@recipe" + std::to_string(type));
}

void AcquiredRecipeNoteDialog::backButtonCallback() {
  const auto next = takeNext();
  if (!next) return close();
  note_ = next;
  options.sound.clear();
  turnPage([this] { fill(); });
}

}  // namespace yolkmote
