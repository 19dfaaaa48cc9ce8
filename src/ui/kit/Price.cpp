#include "ui/kit/Price.h"

#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/player/Currencies.h"
#include "data/player/UserDataWrapper.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

using Menu = ResidentMenuUI_Yolkmote;

Price Price::of(int32_t itemKind, int32_t amount) {
  return {isMetal({itemKind, 0, amount}) ? METAL : MONEY, amount};
}

int32_t Price::held() const {
  return currency == METAL ? player().getMetal() : player().getMoney();
}

void Price::pay() const {
  if (amount <= 0) return;
  currency == METAL ? Menu::consumeMetal(amount) : Menu::consumeMoney(amount);
}

void Price::openShop(Later<void()> bought) const {
  (currency == METAL ? Menu::showMetalShop : Menu::showMoneyShop)(std::move(bought));
}

void Price::show(Parts& parts, std::string_view text, std::string_view picture) const {
  parts.setText(text, withCommas(amount));
  if (!picture.empty()) parts.setPicture(picture, icon());
}

bool Price::hasOfferwall() {
  return player().isEnabledOfferwall() && OfferwallAdvertisingManager::canShowOfferwall();
}

bool Price::offerMore(Parts& parts, Later<void()> changed) const {
  const bool isShort = !isAffordable();
  parts.setShown("chargeButton", isShort);
  parts.onTap("chargeButton", [price = *this, changed] { price.openShop(changed); });
  if (!parts.findPart("offerwallButton")) return false;
  const bool offered = isShort && currency == METAL && hasOfferwall();
  parts.setShown("offerwallButton", offered);
  parts.onTap("offerwallButton", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
  return offered;
}

}  // namespace yolkmote
