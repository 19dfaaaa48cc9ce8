#pragma once

#include "scene/kitchen/book/CardPage.h"

namespace yolkmote {

/// The page of one recipe note: its creatures, and the one that happens by accident.
class RecipeUI : public CardPage {
 public:
  using CardPage::CardPage;

  void setup(int32_t recipeNoteId);
  /// The marks of the cards follow the player's record.
  void refresh();
  int32_t currentRecipeNoteId() const { return noteId_; }

 private:
  void setupHappening(const RecipeNoteDef& note);
  void choose(int32_t yolkmoteId);

  int32_t noteId_ = 0;
  std::vector<int32_t> yolkmoteIds_;  ///< of the cards
};

}  // namespace yolkmote
