#include "common/ads/OfferwallAdvertisingManager.h"

#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "extensions/ads/IronSourceExtension.h"
#include "extensions/ads/TapjoyExtension.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

namespace {
bool isJp = true;
}

void OfferwallAdvertisingManager::setup() {
  isJp = Engine::isJapanIp();
  if (!isJp) IronSourceExtension::setup();
}

bool OfferwallAdvertisingManager::canShowOfferwall() {
  return isJp ? TapjoyExtension::canShowOfferwall() : IronSourceExtension::canShowOfferwall();
}

void OfferwallAdvertisingManager::showOfferwallAds() {
  if (canShowOfferwall())
    return isJp ? TapjoyExtension::showOfferwall() : IronSourceExtension::showOfferwall();
  MessageDialog::show(MessageDialog::TYPE_MESSAGE,
                      GameSetting::getUIText("offerwall.tapjoy.error1"));
}

void OfferwallAdvertisingManager::getOfferwallPoint(Later<void(int32_t)> callback) {
  (isJp ? TapjoyExtension::getOfferwallPoint
        : IronSourceExtension::getOfferwallPoint)(std::move(callback));
}

}  // namespace yolkmote
