#pragma once

#include "data/compati/RecordClasses.h"
#include "scene/shop/StorePrice.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// A dialog that sells products of the phone's store: it knows their prices, and sees a purchase
/// through the store and the game server.
class ChargeDialogBase : public ModalScene {
 public:
  using Product = Ptr<MetalShopItemDef>;
  /// Gets the shop's type after the server's last answer to each purchase.
  using Charged = Later<void(int32_t chargeType)>;

  /// The packs of a shop, those that may stand in their places, and every pass.
  static std::vector<Product> productsOf(const MetalShopDef& shop);

  bool isBusy() const override { return purchasing_ || ModalScene::isBusy(); }

 protected:
  ChargeDialogBase(Options options, int32_t chargeType, Charged callback = {});
  ChargeDialogBase(Options options, const Later<void()>& closed);

  /// The options of a currency shop.
  static Options currencyShop(const char* layout);

  /// Asks the server and the store as tasks of the set-up. The store's failure is told, a missing
  /// store is not.
  void loadPrice(const std::vector<Product>& products);
  void loadPrice(const MetalShopDef& shop) { loadPrice(productsOf(shop)); }
  bool pricesArrived() const { return pricesArrived_; }
  bool hasPrice(const MetalShopItemDef& product) const;
  StorePrice getPrice(const MetalShopItemDef& product) const;

  /// `accepted` changes the player as soon as the server has accepted this purchase, also when the
  /// dialog is gone. `ended` runs once when the purchase has ended in any way.
  void purchase(const Product& product, Later<void()> accepted = {}, Later<void()> ended = {});
  void purchasePass(const Ptr<MonthlyPremiumBonusDef>& pass, Later<void()> ended = {});

  /// After every accepted purchase.
  virtual void makeList() {}

 private:
  class Purchase;

  const int32_t chargeType_ = 0;
  const Charged callback_;
  std::map<std::string, std::string> priceMap_;
  bool pricesArrived_ = false, purchasing_ = false;
};

}  // namespace yolkmote
