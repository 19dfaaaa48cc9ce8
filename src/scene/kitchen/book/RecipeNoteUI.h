#pragma once

#include "scene/kitchen/book/CardPage.h"

namespace yolkmote {

/// The shelf of recipe notes for one grade of a kitchenware, with a tab for each grade.
class RecipeNoteUI : public CardPage {
 public:
  using CardPage::CardPage;

  void setup(int32_t kitchenwareType, int32_t grade);
  /// That of the shelf shown last.
  int32_t currentGrade() const { return grade_; }
  void setCurrentGrade(int32_t grade) { grade_ = grade; }

 private:
  void setupTabs(int32_t kitchenwareType);
  void addOpenNote(const RecipeNoteDef& note);
  void addLockedNote(int32_t id);
  void addNoteToBuy(const RecipeNoteDef& note, int32_t kitchenwareType);

  int32_t grade_ = 0;
};

}  // namespace yolkmote
