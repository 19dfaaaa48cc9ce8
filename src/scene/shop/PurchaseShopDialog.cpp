#include "scene/shop/PurchaseShopDialog.h"

#include "common/YolkmoteUtil.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/Currencies.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "scene/collection/AcquiredDialog.h"
#include "ui/kit/Price.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

constexpr int32_t LESSON = NoticeFlagData::NOTICE_FIRST_SHOPPING;
constexpr uint32_t BRIGHT = 0xFFFFFF, GREYED = 0x808080;
constexpr uint32_t METAL_COLOR = 0xB46B0F, MONEY_COLOR = 0x666769;

}  // namespace

PurchaseShopDialog::PurchaseShopDialog(const ItemParam& item, const Goods& goods,
                                       Later<void()> callback)
    : ModalScene({.layout = "PurchaseShopDialog"}),
      item_(item),
      goods_(goods),
      callback_(std::move(callback)),
      isLesson_(player().isCanStartNoticeFlag(LESSON) && player().isAvailable(item)) {
  if (!isLesson_) return;
  options.backKey = BACK_IGNORED;
  options.menu = VISIBLE_ON_WITHOUT_LOWER_BUTTON;
}

void PurchaseShopDialog::layoutBuilt(const BuildResult&) {
  const Price price = Price::of(goods_.price->kind, goods_.price->num);
  price.show(*this, "price", "priceIcon");
  setTextColor("price", price.currency == Price::METAL ? METAL_COLOR : MONEY_COLOR);
  setPicture("itemIcon", YolkmoteUtil::getItemIconName(item_.kind, item_.id));
  setText("spriteItemName.name", goods_.name);
  setShown("btn_back", !isLesson_);
  backOnTap("btn_back");
  onTap("buyButton", [this] { buy(); });
  onTap("purchaseButton", [] { ResidentMenuUI_Yolkmote::showMetalShop(); });
  onTap("offerwallButton", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
  fill();
  onUpdate([this] { fill(); });
}

void PurchaseShopDialog::fill() {
  const bool isOffered = player().isAvailable(item_);
  setShown("lock", !isOffered);
  setShown("spriteItemName", !isOffered);
  setShown("spriteBuy", isOffered);
  isOffered ? fillPurchase() : fillLock();
}

void PurchaseShopDialog::fillPurchase() {
  const bool hasRoom = player().isItemAddable(item_), holds = player().hasItem(*goods_.price);
  setText("title", goods_.name);
  setText("desc", goods_.desc);
  part<quorral::Image>("itemIcon")->setColor(holds || isLesson_ ? BRIGHT : GREYED);
  setEnabled("buyButton", (hasRoom && holds) || isLesson_);
  setShown("less", !holds && !isLesson_);
  setShown("sumi", !hasRoom);
  setShown("spriteCharge", !holds && isMetal(*goods_.price));
  pose("spriteCharge", Price::hasOfferwall() ? "both" : "single");
  pose("", holds ? "pos0" : "pos1");
}

void PurchaseShopDialog::fillLock() {
  setText("title", uiText("common.unlock.cond"));
  setText("desc", goods_.conditionDesc);
  part<quorral::Image>("itemIcon")->setColor(GREYED);
  setShown("spriteCharge", false);
  pose("", "lock");
}

void PurchaseShopDialog::buy() {
  buyItem(*this, item_, guard(this, [this] {
    closeThen(always([callback = callback_] { showAcquired(callback); }));
  }));
}

// ---- the first shopping --------------------------------------------------------------------

void PurchaseShopDialog::shown() {
  if (!isLesson_) return;
  resumeNoticeTutorial(LESSON,
                       guard(this,
                             [this](int32_t action) {
                               if (action == 0) askForMoney();
                             }),
                       guard(this, [this](int32_t arrow) {
                         return arrow == 2 ? GuidePlace(placeOf("buyButton")) : std::nullopt;
                       }));
}

void PurchaseShopDialog::askForMoney() {
  request(PacketUtil::create(TuvServletConstants::PACKET_SEND_MONEY_4PICTUREBOOK),
          always([](const Value& money) {
            if (money.asInt() > 0) ResidentMenuUI_Yolkmote::addFreeMoney(money.asInt());
          }),
          guard(this, [this] { fill(); }));
}

}  // namespace yolkmote
