#pragma once

#include "data/compati/Record.h"

/// What the player can spend on: gacha machines, products of the store, AR places.
namespace yolkmote {

/// A gacha machine.
struct GachaDef : RecordOf<GachaDef, 64> {
  static constexpr int32_t RARITY_COMMON = 0;
  static constexpr int32_t RARITY_UNCOMMON = 1;
  static constexpr int32_t RARITY_RARE = 2;

  int32_t id = 0;
  int32_t rsrc = 0;
  int32_t sortIndex = 0;
  std::string name;
  std::string desc;
  std::string lineupDesc;
  MaybeList<Ptr<GachaPriceDef>> prices;
  int32_t numFree = 0;
  int32_t numOnceMore = 0;
  MaybeList<Ptr<ScreeningGachaItemParam>> screeningItems;  ///< the lineup
  MaybeList<int32_t> ratesAtKind;                          ///< hundredths of a percent
  RECORD_FIELDS(id, rsrc, sortIndex, name, desc, lineupDesc, prices, numFree, numOnceMore,
                screeningItems, ratesAtKind)

  /// 0 for an item kind that isn't drawn.
  int32_t getRateAtKind(int32_t kind) const;
};

/// A way to pay for plays of a machine.
struct GachaPriceDef : RecordOf<GachaPriceDef, 65> {
  int32_t num = 0;                   ///< draws in one play
  MaybeList<Ptr<ItemParam>> prices;  ///< the first that the player holds is taken
  int32_t numDaily = 0;              ///< 0 or less: no limit
  bool enabledCollect = false;       ///< offers as many plays as can be paid
  RECORD_FIELDS(num, prices, numDaily, enabledCollect)
};

/// A prize of the lineup.
struct ScreeningGachaItemParam : RecordOf<ScreeningGachaItemParam, 70> {
  Ptr<ItemParam> item;
  bool newFlag = false;
  bool pickupFlag = false;
  int32_t rate = 0;  ///< hundredths of a percent
  RECORD_FIELDS(item, newFlag, pickupFlag, rate)
};

/// A currency shop.
struct MetalShopDef : RecordOf<MetalShopDef, 40> {
  // The ids of the shops.
  static constexpr int32_t TYPE_MONEY = 1;
  static constexpr int32_t TYPE_METAL = 2;
  static constexpr int32_t TYPE_SETITEM = 3;

  int32_t id = 0;
  std::string name;
  MaybeList<Ptr<MetalShopItemDef>> items;
  RECORD_FIELDS(id, name, items)
};

/// A product of the store.
struct MetalShopItemDef : RecordOf<MetalShopItemDef, 41> {
  int32_t key = 0;  ///< of the player's purchase count
  int8_t rsrc = 0;
  // The currency that the product gives, in three parts:
  int32_t value = 0;
  int32_t bonus = 0;
  int32_t campaign = 0;

  int32_t price = 0;  ///< where the store has no price text
  std::string product_id;
  MaybeList<Ptr<ItemParam>> items;  ///< given besides
  int32_t limit = 0;                ///< purchases; 0 or less: no limit
  Ptr<MetalShopItemDef> overlap;    ///< stands in this one's place while it can be bought
  RECORD_FIELDS(key, rsrc, value, bonus, campaign, price, product_id, items, limit, overlap)
};

/// A present that comes once with a purchase.
struct PurchasePresentDef : RecordOf<PurchasePresentDef, 107> {
  int32_t id = 0;
  MaybeList<Ptr<PurchasePresentItemDef>> presents;
  std::string message;
  RECORD_FIELDS(id, presents, message)

  /// The present for exactly this price, else the last one for any price, else null.
  Ptr<PurchasePresentItemDef> getItem(int32_t price) const;
};

struct PurchasePresentItemDef : RecordOf<PurchasePresentItemDef, 108> {
  int32_t price = 0;  ///< 0: any
  std::string message;
  MaybeList<Ptr<ItemParam>> items;
  RECORD_FIELDS(price, message, items)
};

/// A monthly pass.
struct MonthlyPremiumBonusDef : RecordOf<MonthlyPremiumBonusDef, 117> {
  int16_t id = 0;
  int16_t validDays = 0;
  Ptr<MetalShopItemDef> item;
  MaybeList<Ptr<ItemParam>> bonusItems;  ///< given every day
  RECORD_FIELDS(id, validDays, item, bonusItems)
};

/// One more creature or stamp in the pictures of the AR camera.
struct ARExpansionGoodsDef : RecordOf<ARExpansionGoodsDef, 112> {
  static constexpr int16_t TYPE_PLACE_YOLKMOTE = 0;
  static constexpr int16_t TYPE_PLACE_STAMP = 1;
  // An id is one of these plus the expansions already made.
  static constexpr int32_t YOLKMOTE_OFFSET = 10;
  static constexpr int32_t STAMP_OFFSET = 100;

  int16_t id = 0;
  int16_t type = TYPE_PLACE_YOLKMOTE;
  Ptr<ItemParam> price;
  RECORD_FIELDS(id, type, price)
};

}  // namespace yolkmote
