#include "extensions/ads/NendBannerExtension.h"

#include "data/GameSetting.h"
#include "util/Logger.h"

namespace yolkmote {

NendBannerExtension::NendBannerExtension() {
  const RuleDef& rule = GameSetting::getRule();
  const auto& ids = adRules::androidOr(rule.nendAdsAndroidIds, rule.nendAdsIOSIds);
  hasAd_ = sdk_ && !adRules::textAt(ids, 0).empty();
  if (!hasAd_) return;
  sdk_.call("configure", {AdSdk::BANNER, adRules::textAt(ids, 1), adRules::textAt(ids, 0)});
  sdk_.on("bannerAdComplete", [this](auto&) {
    isReady_ = true;
    std::exchange(readyCallback_, {})();
  });
  sdk_.on("bannerAdError", [this](const std::string& code) {
    Logger::warn("NendBannerAdEvent.ERROR errorCode: {}", code);
    isReady_ = false;
  });
  visibleBanner(false);
  sdk_.load(AdSdk::BANNER);
  visibleBanner(false);
}

bool NendBannerExtension::canShow(Later<void()> readyCallback) {
  if (hasAd_ && !isReady_) readyCallback_ = std::move(readyCallback);
  return isReady_;
}

void NendBannerExtension::showBanner() {
  sdk_.load(AdSdk::BANNER);
  visibleBanner(true);
}

void NendBannerExtension::visibleBanner(bool visible) {
  if (hasAd_) sdk_.showBanner(visible);
}

}  // namespace yolkmote
