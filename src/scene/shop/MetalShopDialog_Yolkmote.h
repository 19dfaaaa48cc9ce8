#pragma once

#include "scene/shop/ChargeDialogBase.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

/// The shop for the premium currency: packs, campaigns, passes and the way to the offerwall.
class MetalShopDialog_Yolkmote : public ChargeDialogBase {
 public:
  /// Does nothing while one is open.
  static void show(int32_t id, Charged callback = {});

  MetalShopDialog_Yolkmote(int32_t id, Charged callback);

 private:
  struct Offer {
    enum Kind { TOP, OFFERWALL, MONTHLY, ITEM, CAMPAIGN } kind;
    Product pack;
    Ptr<MonthlyPremiumBonusDef> pass;
  };

  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override { makeList(); }
  void makeList() override;
  /// The deepest of those that stand in the pack's place and can be had.
  Product shownFor(Product pack) const;
  void bindPack(Row& row, const Offer& offer);
  void buy(const Product& pack, bool usesPresent);

  const Ptr<MetalShopDef> def_;
  Rows<Offer> rows_;
};

}  // namespace yolkmote
