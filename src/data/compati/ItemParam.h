#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// What an item can be, and how an item of that kind is presented.
struct ItemKinds {
  static constexpr int32_t KIND_MONEY = 0;
  static constexpr int32_t KIND_FREE_METAL = 1;
  static constexpr int32_t KIND_CHARGE_METAL = 2;
  static constexpr int32_t KIND_SUB_METAL = 3;
  static constexpr int32_t KIND_KITCHENWARE = 4;
  static constexpr int32_t KIND_RECIPE_NOTE = 5;
  static constexpr int32_t KIND_RECIPE = 6;
  static constexpr int32_t KIND_YOLKMOTE = 7;
  static constexpr int32_t KIND_USEFUL = 8;
  static constexpr int32_t KIND_DECORATION = 9;
  static constexpr int32_t KIND_UTENSIL = 10;
  static constexpr int32_t KIND_STAMP = 11;
  static constexpr int32_t KIND_AVATAR = 12;
  static constexpr int32_t KIND_COMMENT = 13;
  static constexpr int32_t KIND_CHARGE_MONEY = 14;
  static constexpr int32_t KIND_RANKING_POINT = 15;
  static constexpr int32_t KIND_MONTHLY_BONUS = 16;
  static constexpr int32_t KIND_ONLY_SHOW = 17;
  static constexpr int32_t KIND_SET_ITEM = 18;
  static constexpr int32_t KIND_NUM = 19;

  /// Whether the number of an item of the kind is a count or an amount.
  static bool hasNumber(int32_t kind);
  static bool useOnlyNum(int32_t kind);
  static bool useOnlyName(int32_t kind);
  static bool useOnlyNameAndNum(int32_t kind);
};

/// Some amount of something that the player can get, spend or be shown.
struct ItemParam : RecordOf<ItemParam, 29>, ItemKinds {
  int32_t kind = 0;
  int32_t id = 0;  ///< of the definition within the kind; the currencies have none
  int32_t num = 0;
  RECORD_FIELDS(kind, id, num)

  ItemParam() = default;
  ItemParam(int32_t kind, int32_t id, int32_t num) : kind(kind), id(id), num(num) {}

  using ItemKinds::hasNumber;
  bool hasNumber() const { return hasNumber(kind); }
};

/// A granted item that may have turned into another one on receipt.
struct ConvertParam : RecordOf<ConvertParam, 30>, ItemKinds {
  Ptr<ItemParam> originalItem;   ///< what was given up
  Ptr<ItemParam> convertedItem;  ///< what it became; null when there is no conversion to show
  Value convertedParam;          ///< the acquired record of convertedItem
  int32_t kind = 0;
  int32_t id = 0;
  int32_t num = 0;
  RECORD_FIELDS(originalItem, convertedItem, convertedParam, kind, id, num)

  using ItemKinds::hasNumber;
  bool hasNumber() const { return hasNumber(kind); }
};

}  // namespace yolkmote
