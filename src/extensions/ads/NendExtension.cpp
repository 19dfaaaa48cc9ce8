#include "extensions/ads/NendExtension.h"

#include "data/GameSetting.h"
#include "util/Logger.h"

namespace yolkmote {

using adRules::textAt;

NendExtension::NendExtension() {
  if (!sdk_) return;
  const RuleDef& rule = GameSetting::getRule();
  setupVideo(adRules::androidOr(rule.nendAndroidIds, rule.nendIOSIds));
  setupInterstitial(adRules::androidOr(rule.nendInterstitialAndroid, rule.nendInterstitialIOS));
}

void NendExtension::setupVideo(const adRules::Texts& ids) {
  if (textAt(ids, 0).empty()) return;
  sdk_.call("configure", {AdSdk::VIDEO, textAt(ids, 1), textAt(ids, 0)});
  const auto endWith = [this](bool skipped) {
    return [this, skipped](const std::string&) {
      sdk_.load(AdSdk::VIDEO);
      finish_.report(skipped);
    };
  };
  sdk_.on("videoAdVideoComplete", endWith(false));
  sdk_.on("videoAdClose", endWith(true));
  sdk_.on("videoAdComplete", [](auto&) { Logger::debug("nend video loaded"); });
  sdk_.on("videoAdError", [](const std::string& code) { Logger::debug("nend video error", code); });
  sdk_.load(AdSdk::VIDEO);
}

void NendExtension::setupInterstitial(const adRules::Texts& ids) {
  interstitialSpot_ = textAt(ids, 1);
  isInterstitialUsable_ = !textAt(ids, 0).empty();
  if (isInterstitialUsable_)
    sdk_.call("load", {AdSdk::INTERSTITIAL, interstitialSpot_, textAt(ids, 0)});
}

void NendExtension::displayAd(VideoCallback callback) {
  finish_.await(std::move(callback));
  if (!canShow() || sdk_.show(AdSdk::VIDEO) != 0) finish_.skipped();
}

bool NendExtension::showInterstitial() {
  const int32_t result = sdk_.show(AdSdk::INTERSTITIAL, interstitialSpot_);
  Logger::debug("nend interstitial result", result);
  return result == 0;
}

}  // namespace yolkmote
