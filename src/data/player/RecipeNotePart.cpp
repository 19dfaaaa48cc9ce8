/*
 * Stores the player's recipe notes, queues newly purchased ones and marks the recipes they open
 * up. A note is compared with the stored state first, then its recipes are marked, and only then
 * is it stored. Marking depends on the kitchenware part, so the kitchenware a note needs must
 * already be available there when the note is added.
 */
#include "data/player/RecipeNotePart.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"

namespace yolkmote {

void RecipeNotePart::addRecipeNote(const Note& note) {
  if (!note) return;
  // This must run before the note is stored, or the check would find the new note itself and
  // nothing would be queued.
  if (note->purchased && !isPurchased(note->id)) newlyActivated_.push_back(note);
  markRecipes(*note);
  put(data().recipeNoteMap, note);
}

void RecipeNotePart::addRecipeNotes(const std::vector<Note>& notes) {
  for (const Note& note : notes) addRecipeNote(note);
}

void RecipeNotePart::markRecipes(const RecipeNoteData& note) const {
  const int32_t type = getUsableKitchenwareType(note.id);
  // A type of 0 or more also proves that the note's definition exists, which is why `def` is used
  // below without a null check.
  if (!note.available || !note.purchased || type < 0) return;
  const auto def = GameSetting::getRecipeNote(note.id);
  for (const auto* creatures : {&def->defaults, &def->appends}) {
    for (const int32_t id : orEmpty(*creatures)) {
      const bool isNew = UserDataWrapper::yolkmotePart().isUntriedRecipe(id);
      player().updateNewRecipe(type, id, isNew);
    }
  }
}

int32_t RecipeNotePart::getUsableKitchenwareType(int32_t id) const {
  const auto note = GameSetting::getRecipeNote(id);
  const auto kitchenware = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
  if (!kitchenware) return -1;
  const auto& part = UserDataWrapper::kitchenwarePart();
  // The exact grade the note asks for must be available; a higher one does not stand in for it.
  return part.isAvailable(kitchenware->type, kitchenware->grade, true) ? kitchenware->type : -1;
}

IdMap<RecipeNotePart::Note> RecipeNotePart::getPurchasedRecipeNoteMap() const {
  // The map is copied, so erasing here leaves the user data untouched.
  IdMap<Note> purchased = getRecipeNoteMap();
  std::erase_if(purchased,
                [](const auto& note) { return !note.second || !note.second->purchased; });
  return purchased;
}

bool RecipeNotePart::isVisible(int32_t id) const {
  return fieldAt(getRecipeNoteMap(), id, &RecipeNoteData::visible);
}
bool RecipeNotePart::isAvailable(int32_t id) const {
  return isOffered(getRecipeNote(id));
}
bool RecipeNotePart::isPurchased(int32_t id) const {
  return fieldAt(getRecipeNoteMap(), id, &RecipeNoteData::purchased);
}

RecipeNotePart::Note RecipeNotePart::popNewlyActivatedRecipeNote() {
  if (newlyActivated_.empty()) return nullptr;
  // The note added last comes out first.
  Note note = std::move(newlyActivated_.back());
  newlyActivated_.pop_back();
  return note;
}

}  // namespace yolkmote
