#pragma once

#include "data/compati/ItemParam.h"
#include "scene/shop/ItemPurchase.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Sells one of the goods for money or metal, or tells what unlocks it.
class PurchaseShopDialog : public ModalScene {
 public:
  /// `callback` comes only after a purchase was answered, when all that it opened has been told.
  static void show(const ItemParam& item, const Goods& goods, Later<void()> callback) {
    push<PurchaseShopDialog>(item, goods, std::move(callback));
  }

  PurchaseShopDialog(const ItemParam& item, const Goods& goods, Later<void()> callback);

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

  void fill();
  void fillPurchase();
  void fillLock();
  void buy();
  void askForMoney();

  const ItemParam item_;
  const Goods goods_;
  const Later<void()> callback_;
  /// The guide's first shopping, which can only be left by buying.
  const bool isLesson_;
};

}  // namespace yolkmote
