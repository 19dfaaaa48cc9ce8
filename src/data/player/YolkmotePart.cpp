#include "data/player/YolkmotePart.h"

#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

namespace {

bool contains(const MaybeList<int32_t>& list, int32_t id) {
  return std::ranges::count(orEmpty(list), id) > 0;
}

bool isUntried(const YolkmoteData& yolkmote) {
  return yolkmote.available && yolkmote.unlocked && !yolkmote.alreadyChallenge;
}

/// The note of the creature's recipe; null for none.
Ptr<RecipeNoteDef> noteOf(int32_t yolkmoteId) {
  const auto def = GameSetting::getYolkmote(yolkmoteId);
  return def ? GameSetting::getRecipeNote(def->recipeNoteId) : nullptr;
}

}  // namespace

void YolkmotePart::init(const Ptr<UserData>& data) {
  UserDataPart::init(data);
  markRecipes();
}

void YolkmotePart::markRecipes() const {
  for (const auto& [id, yolkmote] : getYolkmoteMap()) {
    if (yolkmote && !yolkmote->alreadyChallenge) markRecipe(*yolkmote);
  }
}

void YolkmotePart::addRecipe(const Yolkmote& yolkmote) {
  if (!yolkmote) return;
  markRecipe(*yolkmote);
  put(data().yolkmoteMap, yolkmote);
}

void YolkmotePart::addRecipes(const std::vector<Yolkmote>& yolkmotes) {
  for (const Yolkmote& yolkmote : yolkmotes) addRecipe(yolkmote);
}

void YolkmotePart::markRecipe(const YolkmoteData& yolkmote) const {
  const auto note = noteOf(yolkmote.id);
  if (!note || contains(note->happeningIds, yolkmote.id)) return;
  const auto& notes = UserDataWrapper::recipeNotePart();
  const int32_t type = notes.getUsableKitchenwareType(note->id);
  if (type < 0 || !notes.isAvailable(note->id) || !notes.isPurchased(note->id)) return;
  player().updateNewRecipe(type, yolkmote.id, isUntried(yolkmote));
}

bool YolkmotePart::isUntriedRecipe(int32_t id) const {
  const Yolkmote yolkmote = getYolkmote(id);
  return yolkmote && isUntried(*yolkmote);
}

// ---- flags and numbers --------------------------------------------------------------------

bool YolkmotePart::isAvailable(int32_t id) const {
  return isOffered(getYolkmote(id));
}
bool YolkmotePart::isUnlocked(int32_t id) const {
  return fieldAt(getYolkmoteMap(), id, &YolkmoteData::unlocked);
}
bool YolkmotePart::isAlreadyChallenge(int32_t id) const {
  return fieldAt(getYolkmoteMap(), id, &YolkmoteData::alreadyChallenge);
}
bool YolkmotePart::isCooked(int32_t id) const {
  return fieldAt(getYolkmoteMap(), id, &YolkmoteData::count) > 0;
}
bool YolkmotePart::isCookedHappening(int32_t id) const {
  return fieldAt(getYolkmoteMap(), id, &YolkmoteData::cookedHappening);
}
bool YolkmotePart::isCookedFailure(int32_t id) const {
  return fieldAt(getYolkmoteMap(), id, &YolkmoteData::cookedFailure);
}

int32_t YolkmotePart::getNumYolkmote(int32_t id) const {
  return fieldAt(getYolkmoteMap(), id, &YolkmoteData::num);
}
bool YolkmotePart::hasYolkmote(int32_t id, int32_t amount) const {
  return hasRecipe(id) && getNumYolkmote(id) >= amount;
}
bool YolkmotePart::isYolkmoteAddable(int32_t id, int32_t amount) const {
  return int64_t{getNumYolkmote(id)} + amount <= YolkmoteData::YOLKMOTE_MAX;
}

void YolkmotePart::consumeYolkmote(int32_t id, int32_t amount) {
  const Yolkmote yolkmote = getYolkmote(id);
  if (!yolkmote || amount <= 0 || amount > yolkmote->num)
    throw std::runtime_error("more creatures given away than are held");
  yolkmote->num = static_cast<int16_t>(yolkmote->num - amount);
}

void YolkmotePart::setYolkmoteNum(int32_t id, int32_t amount) {
  const Yolkmote yolkmote = getYolkmote(id);
  if (!yolkmote) return;
  if (amount < 0) throw std::runtime_error("a negative number of creatures");
  yolkmote->num = static_cast<int16_t>(amount);
}

// ---- voices -------------------------------------------------------------------------------

void YolkmotePart::unlockVoice(int32_t id, int32_t voiceIndex) {
  const Yolkmote yolkmote = getYolkmote(id);
  if (yolkmote) yolkmote->unlockedVoiceIndex |= static_cast<int8_t>(1U << (voiceIndex & 31));
}
bool YolkmotePart::isUnlockedVoice(int32_t id, int32_t voiceIndex) const {
  const Yolkmote yolkmote = getYolkmote(id);
  return yolkmote &&
         (static_cast<uint32_t>(yolkmote->unlockedVoiceIndex) >> (voiceIndex & 31) & 1) != 0;
}
int32_t YolkmotePart::getNumUnlockedVoice(int32_t id) const {
  int32_t num = 0;
  for (int32_t i = 0; i < YolkmoteDef::MAX_NUM_VOICE; ++i) num += isUnlockedVoice(id, i);
  return num;
}

// ---- recipes ------------------------------------------------------------------------------

bool YolkmotePart::hasRequiredYolkmote(int32_t id) const {
  const auto def = GameSetting::getYolkmote(id);
  return def && def->requiredYolkmotes;
}

bool YolkmotePart::isUnlockable(int32_t id) const {
  const auto def = GameSetting::getYolkmote(id);
  return def && std::ranges::all_of(orEmpty(def->requiredYolkmotes), [this](const auto& required) {
           return !required || getNumYolkmote(required->id) >= required->num;
         });
}

bool YolkmotePart::hasCookableYP(int32_t id) const {
  const auto def = GameSetting::getYolkmote(id);
  return def && player().hasMoney(def->cost);
}

std::vector<int32_t> YolkmotePart::getCookableYolkmoteIds(int32_t recipeNoteId) const {
  std::vector<int32_t> ids;
  const auto note = GameSetting::getRecipeNote(recipeNoteId);
  if (!note) return ids;
  for (const auto* creatures : {&note->defaults, &note->appends}) {
    std::ranges::copy_if(orEmpty(*creatures), std::back_inserter(ids),
                         [this](int32_t id) { return hasRecipe(id); });
  }
  return ids;
}

bool YolkmotePart::isHappening(int32_t id) const {
  const auto note = noteOf(id);
  return note && contains(note->happeningIds, id);
}

bool YolkmotePart::isFailure(int32_t id) const {
  const auto def = GameSetting::getYolkmote(id);
  return def && GameSetting::getKitchenware(def->kitchenwareId);
}

}  // namespace yolkmote
