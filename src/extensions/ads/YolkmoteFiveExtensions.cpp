#include "extensions/ads/YolkmoteFiveExtensions.h"

#include "data/GameSetting.h"
#include "util/Logger.h"

namespace yolkmote {

YolkmoteFiveExtensions::YolkmoteFiveExtensions(int32_t type, bool testMode) {
  const RuleDef& rule = GameSetting::getRule();
  slotId_ =
      adRules::textAt(adRules::androidOr(rule.fiveAdsAndroidSlotId, rule.fiveAdsIOSSlotId), type);
  sdk_.listen([slot = slotId_](const std::string& event, const std::string& errorCode) {
    Logger::debug("Five {} {} {}", slot, event, errorCode);
  });
  sdk_.call("start", {adRules::androidOr(rule.fiveAdsAndroidId, rule.fiveAdsIOSId), "customLayout",
                      testMode});
}

bool YolkmoteFiveExtensions::showAd(int32_t width, int32_t x, int32_t y) {
  clear();
  hasAd_ = true;
  sdk_.load(AdSdk::BANNER, slotId_);
  if (!canshow()) return false;
  sdk_.call("placeBanner", {x, y, width});
  sdk_.showBanner(true);
  return true;
}

void YolkmoteFiveExtensions::clear() {
  if (std::exchange(hasAd_, false)) sdk_.showBanner(false);
}

}  // namespace yolkmote
