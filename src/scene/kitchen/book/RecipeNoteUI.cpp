#include "scene/kitchen/book/RecipeNoteUI.h"

#include "data/player/RecipeNotePart.h"
#include "scene/collection/LockedKitchenwareDialog.h"
#include "scene/collection/LockedRecipeNoteDialog.h"
#include "scene/kitchen/KitchenWords.h"

namespace yolkmote {

using namespace kitchen;

void RecipeNoteUI::setup(int32_t kitchenwareType, int32_t grade) {
  grade_ = grade;
  const std::string type = std::to_string(kitchenwareType);
  setPicture("titleBg", "recipe0@mat" + type);
  setText("name", uiText("cooking.recipeNote.name", uiText("kitchenware.type.name." + type)));
  setText("grade", uiText("cooking.recipeNote.grade", grade + 1));
  setupTabs(kitchenwareType);

  const RecipeNotePart& notes = UserDataWrapper::recipeNotePart();
  for (const int32_t id : layOut(player().createPossessingRecipeNoteIds(kitchenwareType, grade))) {
    const RecipeNoteDef& note = known(GameSetting::getRecipeNote(id));
    if (!notes.isAvailable(id)) {
      addLockedNote(id);
    } else {
      notes.isPurchased(id) ? addOpenNote(note) : addNoteToBuy(note, kitchenwareType);
    }
  }
}

/// Grades count from 0 without a gap, so tab N is grade N.
void RecipeNoteUI::setupTabs(int32_t kitchenwareType) {
  const auto grades = static_cast<int32_t>(slots().getKitchenwareGrades(kitchenwareType).size());
  setShown("gradeGroup", !inTutorial() && slots().getKitichenwareHighestGrade(kitchenwareType) > 0);
  pose("gradeGroup", "pos" + std::to_string(grades - 1));
  for (int32_t grade = 0; findPart("tab" + std::to_string(grade)); ++grade) {
    const std::string tab = "tab" + std::to_string(grade);
    const bool available = slots().isAvailable(kitchenwareType, grade, true);
    setShown(tab, grade < grades);
    setText(tab + ".grade", std::to_string(grade + 1));
    setShown(tab + ".lockGroup", !available);
    setShown(tab + ".select", grade == grade_);
    part(tab)->setTouchable(grade != grade_);
    onTap(tab + ".button", [this, grade, available] {
      if (!available) return LockedKitchenwareDialog::show();
      SoundManager::playEffect(Sounds::COOKING_PAGE_NEXT);
      scene.setupForRecipeNote(grade);
    });
  }
}

void RecipeNoteUI::addOpenNote(const RecipeNoteDef& note) {
  std::vector<int32_t> dishes = creatures().getCookableYolkmoteIds(note.id);
  const bool hasNew =
      std::ranges::any_of(dishes, [](int32_t id) { return creatures().isUntriedRecipe(id); });
  std::ranges::copy(orEmpty(note.happeningIds), std::back_inserter(dishes));
  const size_t cooked =
      std::ranges::count_if(dishes, [](int32_t id) { return creatures().isCooked(id); });
  const bool complete = cooked == dishes.size();

  Row& card = addCard(scene.templates().note);
  card.setText("name", note.name);
  card.setText("num", std::to_string(cooked));
  card.setText("max", std::to_string(dishes.size()));
  card.setShown("incompleteBg", !complete);
  card.setShown("completeBg", complete);
  card.setShown("complete", complete);
  card.setShown("new", hasNew);
  card.onTap("button", [this, id = note.id] { scene.setupForRecipeWithAnime(id); });
}

void RecipeNoteUI::addLockedNote(int32_t id) {
  addCard(scene.templates().lockedNote).onTap("button", [id] { LockedRecipeNoteDialog::show(id); });
}

void RecipeNoteUI::addNoteToBuy(const RecipeNoteDef& note, int32_t kitchenwareType) {
  Row& card = addCard(scene.templates().noteToBuy);
  card.setPicture("icon", "recipe0@recipebuy" + std::to_string(kitchenwareType));
  card.setText("price", std::to_string(note.price));
  card.onTap("button",
             [this, id = note.id] { scene.triggeredPurchaseRecipeNoteItemUICallback(id); });
}

}  // namespace yolkmote
