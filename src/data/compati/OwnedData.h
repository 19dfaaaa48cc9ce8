#pragma once

#include "data/compati/Record.h"
#include "platform/runtime/Clock.h"

/// What the player has of each thing, and how the server changes it.
namespace yolkmote {

struct YolkmoteData : RecordOf<YolkmoteData, 61> {
  static constexpr int32_t YOLKMOTE_MAX = 999;

  int32_t id = 0;
  int16_t count = 0;              ///< times cooked
  int16_t num = 0;                ///< held
  int8_t unlockedVoiceIndex = 0;  ///< a bit for each voice
  bool available = false;         ///< the recipe is open to the player
  bool unlocked = false;          ///< the player has learned the recipe
  bool alreadyChallenge = false;  ///< tried to cook it
  bool cookedHappening = false;
  bool cookedFailure = false;
  int32_t targetValue = 0;    ///< of the unlock condition; 0: none
  int32_t currentValue = 0;   ///< progress towards it
  int32_t currentTarget = 0;  ///< last chosen target of KitchenwareData
  RECORD_FIELDS(id, count, num, unlockedVoiceIndex, available, unlocked, alreadyChallenge,
                cookedHappening, cookedFailure, targetValue, currentValue, currentTarget)
};

struct RecipeNoteData : RecordOf<RecipeNoteData, 59> {
  int32_t id = 0;
  bool visible = false;
  bool available = false;  ///< can be bought
  bool purchased = false;
  int32_t targetValue = 0;   ///< of the unlock condition; 0: none
  int32_t currentValue = 0;  ///< progress towards it
  RECORD_FIELDS(id, visible, available, purchased, targetValue, currentValue)
};

/// A cooking slot.
struct KitchenwareData : RecordOf<KitchenwareData, 55> {
  static constexpr int32_t TARGET_SUCCESS = 0;
  static constexpr int32_t TARGET_HAPPENING = 1;

  int32_t type = 0;                       ///< of KitchenwareDef
  IdMap<Ptr<KitchenwareParam>> paramMap;  ///< the kitchenware of the type that the player holds
  int32_t recipeNoteId = 0;               ///< above 0 while something cooks
  int32_t yolkmoteId = 0;
  int32_t restTimeSecs = 0;              ///< at restBaseSecs; negative: done
  MaybeList<int32_t> assistUsefulIds;    ///< useful items that friends have helped with
  MaybeList<int32_t> assistEncodedUids;  ///< those friends
  int32_t target = TARGET_SUCCESS;
  RECORD_FIELDS(type, paramMap, recipeNoteId, yolkmoteId, restTimeSecs, assistUsefulIds,
                assistEncodedUids, target)

  /// A second of the Unix clock, at first that of the receipt. Never travels.
  int64_t restBaseSecs = runtime::unixMillis() / 1000;

  bool isCooking() const { return recipeNoteId > 0; }
  bool existsUsefulIdInAssist(int32_t usefulId) const;
};

struct KitchenwareParam : RecordOf<KitchenwareParam, 56> {
  int32_t id = 0;
  bool available = false;  ///< else only shown
  RECORD_FIELDS(id, available)
};

struct KitchenwareInfo : RecordOf<KitchenwareInfo, 57> {
  MaybeList<int32_t> unavailableRecipeNoteIds;
  MaybeList<int32_t> unavailableYolkmoteIds;
  RECORD_FIELDS(unavailableRecipeNoteIds, unavailableYolkmoteIds)

  explicit KitchenwareInfo(MaybeList<int32_t> unavailableRecipeNoteIds = {},
                           MaybeList<int32_t> unavailableYolkmoteIds = {})
      : unavailableRecipeNoteIds(std::move(unavailableRecipeNoteIds)),
        unavailableYolkmoteIds(std::move(unavailableYolkmoteIds)) {}
};

struct UsefulData : RecordOf<UsefulData, 72> {
  static constexpr int32_t USEFUL_MAX = 99'999;

  int32_t id = 0;
  int32_t num = 0;
  bool available = false;  ///< offered to the player
  RECORD_FIELDS(id, num, available)

  explicit UsefulData(int32_t id = 0) : id(id) {}
};

struct StampData : RecordOf<StampData, 101> {
  static constexpr int32_t STAMP_MAX = 99'999;

  int32_t id = 0;
  int32_t num = 0;
  bool available = false;  ///< offered to the player
  RECORD_FIELDS(id, num, available)

  explicit StampData(int32_t id = 0) : id(id) {}
};

struct AvatarData : RecordOf<AvatarData, 96> {
  int32_t id = 0;
  bool acquired = false;
  bool available = false;  ///< offered to the player
  RECORD_FIELDS(id, acquired, available)
};

struct UtensilData : RecordOf<UtensilData, 77> {
  int32_t id = 0;
  bool acquired = false;
  bool available = false;  ///< offered to the player
  RECORD_FIELDS(id, acquired, available)
};

struct DecorationData : RecordOf<DecorationData, 74> {
  int32_t id = 0;
  bool acquired = false;
  bool available = false;  ///< offered to the player
  RECORD_FIELDS(id, acquired, available)
};

// Update lists: first the records are put in place by their ids, then the ids are removed.

struct UsefulInfo : RecordOf<UsefulInfo, 104> {
  MaybeList<Ptr<UsefulData>> updateUsefuls;
  MaybeList<int32_t> removeUsefulIds;
  RECORD_FIELDS(updateUsefuls, removeUsefulIds)
};

struct StampInfo : RecordOf<StampInfo, 102> {
  MaybeList<Ptr<StampData>> updateStamps;
  MaybeList<int32_t> removeStampIds;
  RECORD_FIELDS(updateStamps, removeStampIds)
};

struct AvatarInfo : RecordOf<AvatarInfo, 103> {
  MaybeList<Ptr<AvatarData>> updateAvatars;
  MaybeList<int32_t> removeAvatarIds;
  RECORD_FIELDS(updateAvatars, removeAvatarIds)
};

struct UtensilInfo : RecordOf<UtensilInfo, 105> {
  MaybeList<Ptr<UtensilData>> updateUtensils;
  MaybeList<int32_t> removeUtensilIds;
  RECORD_FIELDS(updateUtensils, removeUtensilIds)
};

struct DecorationInfo : RecordOf<DecorationInfo, 75> {
  MaybeList<Ptr<DecorationData>> updateDecorations;
  MaybeList<int32_t> removeDecorationIds;
  RECORD_FIELDS(updateDecorations, removeDecorationIds)
};

/// An ability that works for a time.
struct UserAbilityData : RecordOf<UserAbilityData, 91> {
  Ptr<AbilityParam> ability;
  int32_t restTimeSecs = 0;  ///< on receipt
  RECORD_FIELDS(ability, restTimeSecs)
};

struct SetItemBuyData : RecordOf<SetItemBuyData, 125> {
  int16_t count = 0;  ///< times bought
  RECORD_FIELDS(count)
};

struct UserGachaData : RecordOf<UserGachaData, 67> {
  int32_t id = 0;
  int32_t playCount = 0;
  MaybeList<Ptr<UserGachaPriceData>> prices;  ///< by price step; may be shorter
  int8_t onceMorePlayCount = 0;
  int8_t freePlayCount = 0;  ///< used
  RECORD_FIELDS(id, playCount, prices, onceMorePlayCount, freePlayCount)
};

struct UserGachaPriceData : RecordOf<UserGachaPriceData, 68> {
  int32_t dailyPlayCount = 0;
  RECORD_FIELDS(dailyPlayCount)
};

/// A slot of the list of wanted creatures.
struct UserWantedData : RecordOf<UserWantedData, 49> {
  int32_t id = 0;  ///< 0: empty
  int32_t updateTime = 0;
  RECORD_FIELDS(id, updateTime)
};

/// A collaboration that the player has achieved.
struct LinkageData : RecordOf<LinkageData, 95> {
  int32_t id = 0;
  std::string code;
  bool notified = false;
  RECORD_FIELDS(id, code, notified)
};

}  // namespace yolkmote
