#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

class RecipeNotePart : public UserDataPart {
 public:
  using Note = Ptr<RecipeNoteData>;

  /// Also marks the recipes that the note opens as new.
  void addRecipeNote(const Note& note);
  void addRecipeNotes(const std::vector<Note>& notes);

  Note getRecipeNote(int32_t id) const { return valueAt(data().recipeNoteMap, id); }
  const IdMap<Note>& getRecipeNoteMap() const { return data().recipeNoteMap; }
  IdMap<Note> getPurchasedRecipeNoteMap() const;
  bool hasRecipeNote(int32_t id) const { return getRecipeNote(id) != nullptr; }
  bool isVisible(int32_t id) const;
  bool isAvailable(int32_t id) const;
  bool isPurchased(int32_t id) const;
  /// The type of kitchenware that the note's recipes need; -1 while the player can't use it.
  int32_t getUsableKitchenwareType(int32_t id) const;

  /// Notes bought since the last look, the newest first; null when there is no more.
  Note popNewlyActivatedRecipeNote();

 private:
  void markRecipes(const RecipeNoteData& note) const;

  std::vector<Note> newlyActivated_;
};

}  // namespace yolkmote
