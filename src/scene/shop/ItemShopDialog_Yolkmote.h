#pragma once

#include "data/compati/ItemParam.h"
#include "scene/shop/ChargeDialogBase.h"
#include "scene/shop/ItemPurchase.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

/// The shelf of one kind of goods, with the sets that the store sells beside them.
class ItemShopDialog_Yolkmote : public ChargeDialogBase {
 public:
  /// `type` is a SHOP_ of YolkmoteConstants.
  static void show(int32_t type) { push<ItemShopDialog_Yolkmote>(type); }

  explicit ItemShopDialog_Yolkmote(int32_t type);
  void backButtonCallback() override;

 private:
  /// One of the goods, as it was listed, or a set.
  struct Tile {
    ItemParam item;
    Goods goods;
    Ptr<SetItemDef> set;
  };

  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override { makeList(); }
  void addedToContainer() override;
  void shown() override;
  void removedPushedSceneFromContainer() override;

  int32_t viewType() const;
  void makeList() override;
  void bindGoods(Row& row, const Tile& tile);
  void bindSet(Row& row, const Ptr<SetItemDef>& set);
  void processPurchaseItem(const Tile& tile);
  void processBuySetItem(const Ptr<SetItemDef>& set);
  int32_t indexOf(const ItemParam& item) const;  ///< -1 for none

  GuideAction guideAction();
  GuidePlace getGuideArrowPos(int32_t index) const;
  void setGuided(bool guided);

  const int32_t itemType_;
  Rows<Tile> tiles_;
  bool onlyBook_ = false;  ///< the guide lets nothing else be bought
};

}  // namespace yolkmote
