/*
 * Decides which creatures and recipe notes the player gets to see, counts the recipes marked as
 * new and lists the items that shorten cooking. Definitions from GameSetting are combined with the
 * player's state in the parts, and an unknown creature or note id leads to a plain false. Marks
 * and counts of new recipes are kept apart: updateNewRecipe changes only the marks, so
 * updateNumNewRecipe has to run before getNewRecipeCount reflects them.
 */
#include <algorithm>

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/EventPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"

namespace yolkmote {

namespace {

/// Bought, and still offered.
bool isOpen(int32_t recipeNoteId) {
  const auto& notes = UserDataWrapper::recipeNotePart();
  return notes.isAvailable(recipeNoteId) && notes.isPurchased(recipeNoteId);
}

bool isKitchenwareAvailable(int32_t id, bool isTally) {
  const auto def = GameSetting::getKitchenware(id);
  // Availability is asked by type and grade, not by id, so an id without a definition counts as
  // unavailable.
  return def && UserDataWrapper::kitchenwarePart().isAvailable(def->type, def->grade, isTally);
}

bool areCooked(const MaybeList<int32_t>& yolkmoteIds) {
  // A missing list is treated as empty, and all_of is true for an empty one. A note without
  // happenings or failures therefore counts as completed.
  return std::ranges::all_of(orEmpty(yolkmoteIds), [](int32_t id) {
    return UserDataWrapper::yolkmotePart().isCooked(id);
  });
}

}  // namespace

bool UserDataWrapper::isScreenableInCollection(int32_t yolkmoteId) const {
  const auto def = GameSetting::getYolkmote(yolkmoteId);
  if (!def || !yolkmotePart().isAvailable(yolkmoteId)) return false;
  const auto note = GameSetting::getRecipeNote(def->recipeNoteId);
  // Gacha creatures, those without a note and those of event notes are shown without the note
  // being bought.
  if (def->isGacha || !note || note->eventId > 0) return true;
  return isOpen(note->id) &&
         (note->kitchenwareId <= 0 || isKitchenwareAvailable(note->kitchenwareId, false));
}

bool UserDataWrapper::isScreenableInRecipeNote(int32_t yolkmoteId) const {
  const auto def = GameSetting::getYolkmote(yolkmoteId);
  const auto note = def ? GameSetting::getRecipeNote(def->recipeNoteId) : nullptr;
  // Stricter than the collection: the note is required, its event must be in term, and gacha or
  // event creatures get no exception.
  return note && yolkmotePart().isAvailable(yolkmoteId) && isOpen(note->id) &&
         eventPart().inTerm(note->eventId, true) &&
         isKitchenwareAvailable(note->kitchenwareId, true);
}

void UserDataWrapper::updateNewRecipe(int32_t type, int32_t yolkmoteId, bool isNew) {
  auto& marked = newRecipes_[type];
  // Removing the id first keeps it in the list once at most, however often it is marked; marking
  // it again moves it to the end.
  std::erase(marked, yolkmoteId);
  if (isNew) marked.push_back(yolkmoteId);
}

void UserDataWrapper::updateNumNewRecipe() {
  numNewRecipes_.clear();
  for (const auto& [type, marked] : newRecipes_) {
    // Marks that can't be shown now are left out of the count but stay in newRecipes_, so a later
    // call can count them once they become visible.
    numNewRecipes_[type] = static_cast<int32_t>(std::ranges::count_if(
        marked, [this](int32_t yolkmoteId) { return isScreenableInRecipeNote(yolkmoteId); }));
  }
}

int32_t UserDataWrapper::getNewRecipeCount(int32_t type) const {
  return valueAt(numNewRecipes_, type);
}

std::vector<int32_t> UserDataWrapper::createPossessingRecipeNoteIds(int32_t kitchenwareType,
                                                                    int32_t grade) const {
  std::vector<int32_t> noteIds;
  const auto slot = kitchenwarePart().getKitchenwareByType(kitchenwareType);
  if (!slot) return noteIds;
  for (const auto& [id, param] : slot->paramMap) {
    const auto def = GameSetting::getKitchenware(id);
    // Looks for the owned kitchenware of the wanted grade; the first match supplies the notes and
    // ends the search.
    if (!def || def->grade != grade) continue;
    std::ranges::copy_if(orEmpty(def->recipeNoteIds), std::back_inserter(noteIds), [](int32_t id) {
      const auto note = GameSetting::getRecipeNote(id);
      return note && eventPart().inTerm(note->eventId, true) && recipeNotePart().isVisible(id);
    });
    break;
  }
  return noteIds;
}

bool UserDataWrapper::isHappeningCompleted(int32_t recipeNoteId) const {
  const auto note = GameSetting::getRecipeNote(recipeNoteId);
  return note && areCooked(note->happeningIds);
}
bool UserDataWrapper::isFailureCompleted(int32_t recipeNoteId) const {
  const auto note = GameSetting::getRecipeNote(recipeNoteId);
  return note && areCooked(note->failureIds);
}

// ---- items that shorten the cooking -------------------------------------------------------

namespace {

/// Leaves out what only serves creatures of events; null when there was nothing.
MaybeList<int32_t> usableFor(int32_t yolkmoteId, std::vector<int32_t> usefulIds) {
  if (usefulIds.empty()) return {};
  if (UserDataWrapper::eventPart().existsYolkmoteId(yolkmoteId)) return usefulIds;
  std::erase_if(usefulIds, [](int32_t id) { return GameSetting::getUseful(id)->event; });
  // May be empty but not null when every item was for events, so callers can't take a non-null
  // result as proof of a usable item.
  return usefulIds;
}

}  // namespace

MaybeList<int32_t> UserDataWrapper::getHurryUsefulId(int32_t yolkmoteId) const {
  return usableFor(yolkmoteId, usefulPart().getHurryUsefulIds());
}

MaybeList<int32_t> UserDataWrapper::getAllHurryUsefulId(int32_t yolkmoteId) const {
  auto ids = usableFor(yolkmoteId, usefulPart().getAllHurryUsefulIds());
  if (!ids) return ids;
  std::erase_if(*ids, [](int32_t id) {
    const auto def = GameSetting::getUseful(id);
    // Keeps what the player can buy or already has: an item without a price stays only if owned, a
    // private one never does.
    return def->privately || (!def->price && !usefulPart().hasUseful(id));
  });
  return ids;
}

}  // namespace yolkmote
