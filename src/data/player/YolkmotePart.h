#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The creatures: recipes, how many are held, voices.
class YolkmotePart : public UserDataPart {
 public:
  using Yolkmote = Ptr<YolkmoteData>;

  void init(const Ptr<UserData>& data);
  /// Marks those that are new; an event's only once the event is known.
  void markRecipes() const;

  /// UserDataWrapper has the same, which also works out the player's rank.
  void addRecipe(const Yolkmote& yolkmote);
  void addRecipes(const std::vector<Yolkmote>& yolkmotes);

  Yolkmote getYolkmote(int32_t id) const { return valueAt(data().yolkmoteMap, id); }
  const IdMap<Yolkmote>& getYolkmoteMap() const { return data().yolkmoteMap; }
  bool hasRecipe(int32_t id) const { return getYolkmote(id) != nullptr; }
  bool isAvailable(int32_t id) const;
  bool isUnlocked(int32_t id) const;
  bool isAlreadyChallenge(int32_t id) const;
  /// The player could cook it and never tried.
  bool isUntriedRecipe(int32_t id) const;
  bool isCooked(int32_t id) const;
  bool isCookedHappening(int32_t id) const;
  bool isCookedFailure(int32_t id) const;

  int32_t getNumYolkmote(int32_t id) const;
  bool hasYolkmote(int32_t id, int32_t amount) const;
  bool isYolkmoteAddable(int32_t id, int32_t amount) const;
  /// Throws when fewer are held or the amount isn't positive.
  void consumeYolkmote(int32_t id, int32_t amount);
  void setYolkmoteNum(int32_t id, int32_t amount);

  void unlockVoice(int32_t id, int32_t voiceIndex);
  bool isUnlockedVoice(int32_t id, int32_t voiceIndex) const;
  int32_t getNumUnlockedVoice(int32_t id) const;

  bool hasRequiredYolkmote(int32_t id) const;  ///< others are needed to unlock its recipe
  bool isUnlockable(int32_t id) const;         ///< and the player holds them
  bool hasCookableYP(int32_t id) const;
  std::vector<int32_t> getCookableYolkmoteIds(int32_t recipeNoteId) const;
  bool isHappening(int32_t id) const;
  bool isFailure(int32_t id) const;

 private:
  void markRecipe(const YolkmoteData& yolkmote) const;
};

}  // namespace yolkmote
