#include "scene/decoration/DecorationPurchaseDialog.h"

#include "common/YolkmoteUtil.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/player/Currencies.h"
#include "data/player/UserDataWrapper.h"
#include "scene/collection/AcquiredDialog.h"
#include "scene/shop/ItemPurchase.h"
#include "ui/kit/Price.h"

namespace yolkmote {

DecorationPurchaseDialog::DecorationPurchaseDialog(const Ptr<ItemParam>& item, Later<void()> bought)
    : ModalScene({.layout = "DecorationPurchaseDialog_1"}),
      item_(std::make_shared<ItemParam>(item->kind, item->id, 1)),
      room_(GameSetting::getDecoration(item->id)),
      bought_(std::move(bought)) {}

void DecorationPurchaseDialog::layoutBuilt(const BuildResult&) {
  setPicture("icon", YolkmoteUtil::getItemImageName(item_->kind, item_->id));
  if (room_->price) {
    setText("price", withCommas(room_->price->num));
    if (isMetal(*room_->price)) pose("", "metal");
    if (isMoney(*room_->price)) pose("", "money");
  }
  onTap("buyButton", [this] { buy(); });
  onTap("purchaseButton", [] { Price{Price::METAL}.openShop(); });
  onTap("purchaseMoneyButton", [] { Price{Price::MONEY}.openShop(); });
  onTap("offerwallButton", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
  backOnTap("btn_back");
  onUpdate([this] { update(); });
  update();
}

void DecorationPurchaseDialog::update() {
  const bool isForSale = room_->price && player().isAvailable(*item_);
  isForSale ? showOffer() : showCondition();
}

void DecorationPurchaseDialog::showOffer() {
  const bool addable = player().isItemAddable(*item_);
  const bool affordable = player().hasItem(*room_->price);
  setText("title", room_->name);
  setText("desc", room_->desc);
  setEnabled("buyButton", addable && affordable);
  setShown("less", !affordable);
  setShown("sumi", !addable);
  pose("", Price::hasOfferwall() ? "offerwall" : "noOfferwall");
  pose("", addable && !affordable ? "pos1" : "pos0");
}

void DecorationPurchaseDialog::showCondition() {
  setText("title", uiText("common.unlock.cond"));
  setText("itemNameGroup.name", room_->name);
  setText("desc", room_->conditionDesc);
  pose("", "lock");
}

void DecorationPurchaseDialog::buy() {
  buyItem(*this, *item_,
          guard(this, [this] { closeThen(always([bought = bought_] { showAcquired(bought); })); }));
}

}  // namespace yolkmote
