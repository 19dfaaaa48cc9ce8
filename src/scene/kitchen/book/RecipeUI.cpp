/*
 * Builds the page of one recipe note with a card for each cookable creature, and decides which
 * marks the cards carry. setup() stores the ids, adds the cards in that order and ends with
 * refresh(), which reads the player's record again and pairs cards with ids by index. A tap goes
 * to choose(), which leads to the locked-recipe dialog or to the scene's confirm step.
 */
#include "scene/kitchen/book/RecipeUI.h"

#include "scene/collection/CreatureParts.h"
#include "scene/collection/HappeningDetailDialog.h"
#include "scene/collection/LockedRecipeDialog.h"
#include "scene/kitchen/KitchenWords.h"

namespace yolkmote {

using namespace kitchen;

namespace {

void showCount(Parts& parts, const std::string& group, int32_t id) {
  parts.setShown(group, creatures().isCooked(id));
  parts.setText(group + ".text", uiText("mult.mark", creatures().getNumYolkmote(id)));
}

void showMarks(Row& card, int32_t id) {
  const YolkmotePart& own = creatures();
  const bool available = own.isAvailable(id), unlocked = own.isUnlocked(id);
  // Needs both the required creatures and isUnlockable(); a recipe that meets only the latter
  // shows neither the lock nor spUnlockable.
  const bool unlockable =
      available && !unlocked && own.hasRequiredYolkmote(id) && own.isUnlockable(id);
  // An unlockable recipe is left out, so a card never shows "new" and "spUnlockable" together.
  const bool isNew = available && !unlockable && !own.isCooked(id);
  // Availability is tested first: an unavailable creature is black even if it counts as unlocked,
  // and an available one is white or, while locked, grey.
  card.part<quorral::Image>("icon")->setColor(!available ? 0x000000
                                              : unlocked ? 0xFFFFFF
                                                         : 0x808080);
  card.setShown("complete", unlocked && own.isCooked(id));
  card.setShown("lock", !unlocked && !own.isUnlockable(id));
  card.setShown("spUnlockable", unlockable);
  card.setShown("new", isNew);
  card.setShown("spCookable", isNew && unlocked && own.hasCookableYP(id));
  showCount(card, "numGroup", id);
}

}  // namespace

void RecipeUI::setup(int32_t recipeNoteId) {
  noteId_ = recipeNoteId;
  const RecipeNoteDef& note = known(GameSetting::getRecipeNote(recipeNoteId));
  const KitchenwareDef& ware = known(GameSetting::getKitchenware(note.kitchenwareId));
  setPicture("titleBg", "recipe0@mat" + std::to_string(ware.type));
  // Kitchenware ids count from 1 but the circle pictures from 0, so id 1 takes circle0.
  setPicture("circle", "recipe0@circle" + std::to_string(note.kitchenwareId - 1));
  setText("name", StringUtil::removeAll(note.name, "\n"));
  setupHappening(note);

  // Keep the order that layOut() returns, because refresh() matches cards to ids by position.
  yolkmoteIds_ = layOut(creatures().getCookableYolkmoteIds(recipeNoteId));
  for (const int32_t id : yolkmoteIds_) {
    const YolkmoteDef& creature = known(GameSetting::getYolkmote(id));
    Row& card = addCard(scene.templates().recipe);
    // One or two cards get size0, three or more size2.
    card.pose("", yolkmoteIds_.size() <= 2 ? "size0" : "size2");
    setVisitPicture(card, "icon", largeIconName(creature));
    card.setText("name", creature.name);
    card.onTap("button", [this, id] { choose(id); });
  }
  refresh();
}

void RecipeUI::setupHappening(const RecipeNoteDef& note) {
  const bool offered = !inTutorial() && !orEmpty(note.happeningIds).empty();
  setShown("happeningButton", offered);
  if (!offered) return;
  // Only the first happening of the note is offered here.
  const int32_t id = note.happeningIds->front();
  showCount(*this, "happeningButton.numGroup", id);
  // Until it is cooked the picture has the suffix "_b": an uncooked id 12 gives
  // "yolkmote-12-happening_b".
  setPicture("happeningButton.icon", StringUtil::format("yolkmote-%1-happening%2", id,
                                                        creatures().isCooked(id) ? "" : "_b"));
  onTap("happeningButton", [id] { HappeningDetailDialog::show(id); });
}

void RecipeUI::refresh() {
  for (size_t i = 0; i < cards.size(); ++i) showMarks(*cards[i], yolkmoteIds_[i]);
}

/// The card springs back first.
void RecipeUI::choose(int32_t yolkmoteId) {
  constexpr double SPRING_SECONDS = 0.395;
  // Touches stay locked while the card springs back, so a second tap cannot start another choice.
  // The unlock comes first in the callback, ahead of both ways out, and must use the same key.
  Engine::lockTouchInput(classKey<RecipeUI>());
  scene.after(SPRING_SECONDS, [this, yolkmoteId] {
    Engine::unlockTouchInput(classKey<RecipeUI>());
    if (!creatures().isAvailable(yolkmoteId)) return LockedRecipeDialog::show(yolkmoteId);
    SoundManager::playEffect(Sounds::COOKING_PAGE_NEXT);
    scene.setupForConfirm(yolkmoteId, noteId_);
  });
}

}  // namespace yolkmote
