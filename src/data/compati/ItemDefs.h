#pragma once

#include "data/compati/Record.h"

/// Things that a player can own besides creatures, kitchenware and recipe notes. A null price means
/// that the thing is not sold.
namespace yolkmote {

struct UsefulDef : RecordOf<UsefulDef, 71> {
  static constexpr int32_t USABLE_HOME = 1;
  static constexpr int32_t USABLE_COOKING = 2;
  static constexpr int32_t USABLE_HURRY = 4;

  int32_t id = 0;
  int32_t rsrc = 0;
  bool privately = false;  ///< left out of the lists
  std::string name;
  std::string desc;
  int32_t usable = 0;  ///< USABLE_ bits
  bool event = false;  ///< as a hurry-up item only for creatures of a running event
  MaybeList<Ptr<AbilityParam>> abilities;
  MaybeList<Ptr<AbilityParam>> assistAbilities;  ///< null: can't assist a friend's cooking
  int32_t friendlyValue = 0;                     ///< friendliness gained by assisting with it
  std::string conditionDesc;
  int32_t sortIndex = 0;  ///< higher first
  Ptr<ItemParam> price;
  bool isNew = false;
  RECORD_FIELDS(id, rsrc, privately, name, desc, usable, event, abilities, assistAbilities,
                friendlyValue, conditionDesc, sortIndex, price, isNew)

  bool isUsable(int32_t flag) const { return (usable & flag) != 0; }
  bool hasAbility() const { return !orEmpty(abilities).empty(); }
  /// Whether one of the abilities has one of the flags.
  bool existsFlags(int32_t flags) const;
  /// The types of the abilities with one of the flags; null when there is none.
  MaybeList<int32_t> getTypesAtFlags(int32_t flags) const;
  bool existsAbilityKind(int32_t kind) const;
  /// The type of the first unique ability, or -1.
  int32_t getUniqueType() const;
  /// Sums of the first values of all abilities of exactly this type.
  int32_t sumAbilities(int32_t type) const;
  int32_t sumAssistAbilities(int32_t type) const;
  bool hasSuccessInAssistAbilities() const;
  bool hasHappeningInAssistAbilities() const;
};

/// An effect of a useful item.
struct AbilityParam : RecordOf<AbilityParam, 90> {
  static constexpr int32_t KIND_HEAVEN = 0;
  static constexpr int32_t KIND_TOUCH = 1;
  static constexpr int32_t KIND_ROULETTE_SPEED = 2;
  static constexpr int32_t KIND_SUCCESS_PROB = 3;
  static constexpr int32_t KIND_HAPPENING_PROB = 4;
  static constexpr int32_t KIND_VOICE_PROB = 5;
  static constexpr int32_t KIND_HIDDEN_PROB = 6;
  static constexpr int32_t KIND_HURRY = 7;
  static constexpr int32_t KIND_GET_PTS_COOK = 8;

  static constexpr int32_t FLAGMASK_TOUCH_INFO = 256;
  static constexpr int32_t FLAGMASK_UNIQUE = 512;
  static constexpr int32_t FLAGMASK_OVERWRITE = 1024;  ///< using it again replaces a running effect

  static constexpr int32_t TYPE_HEAVEN = KIND_HEAVEN | FLAGMASK_TOUCH_INFO;
  static constexpr int32_t TYPE_TOUCH = KIND_TOUCH | FLAGMASK_TOUCH_INFO;
  static constexpr int32_t TYPE_ROULETTE_SPEED = KIND_ROULETTE_SPEED;
  static constexpr int32_t TYPE_SUCCESS_PROB = KIND_SUCCESS_PROB | FLAGMASK_UNIQUE;
  static constexpr int32_t TYPE_HAPPENING_PROB = KIND_HAPPENING_PROB | FLAGMASK_UNIQUE;
  static constexpr int32_t TYPE_VOICE_PROB = KIND_VOICE_PROB | FLAGMASK_TOUCH_INFO;
  static constexpr int32_t TYPE_HIDDEN_PROB = KIND_HIDDEN_PROB;
  static constexpr int32_t TYPE_HURRY = KIND_HURRY;
  static constexpr int32_t TYPE_GET_PTS_COOK = KIND_GET_PTS_COOK | FLAGMASK_OVERWRITE;

  int32_t type = 0;  ///< a kind in the low 8 bits, flags above
  MaybeList<int32_t> values;
  int32_t secs = 0;
  RECORD_FIELDS(type, values, secs)

  bool existsFlags(int32_t flags) const { return (type & flags) != 0; }
  int32_t getKind() const { return type & 0xFF; }
  bool equalsKind(int32_t kind) const { return getKind() == kind; }
  /// 0 past the end.
  int32_t getValue(int32_t index) const;
};

struct UtensilDef : RecordOf<UtensilDef, 76> {
  static constexpr int32_t UTENSIL_PICTURE_BOOK = 1;
  static constexpr int32_t UTENSIL_TIMING_PLATE = 3;
  static constexpr int32_t UTENSIL_MICROWAVE = 4;

  int32_t id = 0;
  int32_t rsrc = 0;
  std::string name;
  std::string desc;
  std::string conditionDesc;
  Ptr<ItemParam> price;
  bool isNew = false;
  RECORD_FIELDS(id, rsrc, name, desc, conditionDesc, price, isNew)
};

/// A room decoration.
struct DecorationDef : RecordOf<DecorationDef, 73> {
  int32_t id = 0;
  int32_t rsrc = 0;
  std::string name;
  std::string desc;
  std::string conditionDesc;
  Ptr<ItemParam> price;
  bool isNew = false;
  RECORD_FIELDS(id, rsrc, name, desc, conditionDesc, price, isNew)
};

struct AvatarDef : RecordOf<AvatarDef, 79> {
  int32_t id = 0;
  int32_t rsrc = 0;
  std::string name;
  std::string desc;
  std::string conditionDesc;
  Ptr<ItemParam> price;
  bool isNew = false;
  RECORD_FIELDS(id, rsrc, name, desc, conditionDesc, price, isNew)
};

/// A stamp for pictures of the AR camera.
struct StampDef : RecordOf<StampDef, 78> {
  int32_t id = 0;
  int32_t rsrc = 0;
  bool privately = false;  ///< left out of the lists
  std::string name;
  std::string desc;
  std::string conditionDesc;
  Ptr<ItemParam> price;
  bool isNew = false;
  RECORD_FIELDS(id, rsrc, privately, name, desc, conditionDesc, price, isNew)
};

/// A profile comment to choose.
struct CommentDef : RecordOf<CommentDef, 115> {
  int32_t id = 0;
  std::string name;
  RECORD_FIELDS(id, name)
};

/// An item that lists of rewards show and nobody can hold.
struct OnlyShowItemDef : RecordOf<OnlyShowItemDef, 128> {
  int32_t id = 0;
  int32_t rsrc = 0;
  std::string name;
  std::string desc;
  RECORD_FIELDS(id, rsrc, name, desc)
};

/// Several items that the store sells as one product for a limited time.
struct SetItemDef : RecordOf<SetItemDef, 124> {
  static constexpr int8_t VIEW_NONE = 0;
  static constexpr int8_t VIEW_SHOP_USEFUL = 1;

  int32_t id = 0;
  int8_t viewType = VIEW_NONE;
  MaybeList<Ptr<ItemParam>> items;
  int32_t startTimeSec = 0;
  int32_t endTimeSec = 0;            ///< exclusive; 0: no end
  Ptr<MetalShopItemDef> chargeItem;  ///< the store's product; null: never offered
  int16_t buyableCount = 0;          ///< 0: no limit
  int32_t rsrc = 0;
  Ptr<SetItemAlternativeParam> alternativeParam;
  RECORD_FIELDS(id, viewType, items, startTimeSec, endTimeSec, chargeItem, buyableCount, rsrc,
                alternativeParam)

  /// `secs` is a second of the game clock.
  bool inTerm(int32_t secs) const;
};

/// What a set offers to a player who can receive none of its items.
struct SetItemAlternativeParam : RecordOf<SetItemAlternativeParam, 130> {
  int32_t rsrc = 0;
  MaybeList<Ptr<ItemParam>> items;
  RECORD_FIELDS(rsrc, items)
};

}  // namespace yolkmote
