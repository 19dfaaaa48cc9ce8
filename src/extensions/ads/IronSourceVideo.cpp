/*
 * Shows rewarded videos through ironSource and turns the library's events into one report of
 * watched or skipped, holding a touch lock around the end of the ad. UnityAdsExtension reuses this
 * with a key of its own and starts only the video unit.
 */
#include "extensions/ads/IronSourceVideo.h"

#include "data/GameSetting.h"
#include "engine/Engine.h"

namespace yolkmote {

IronSourceVideo::IronSourceVideo(int32_t medium) : finish_(medium) {
  // Whoever hears of the end releases the lock; when he has heard already, it lasts until the ad
  // is closed.
  const auto endWith = [this](bool skipped) {
    return [this, skipped](const std::string&) {
      // Locked before the report, because the listener releases the lock from within it; the other
      // way round the lock would outlast its release.
      Engine::lockTouchInput(VIDEO_OFFER_LOCK);
      finish_.report(skipped);
    };
  };
  sdk.on("onRewardedVideoAdShowFailed", endWith(true));
  sdk.on("onRewardedVideoAdEnded", endWith(false));
  sdk.on("onRewardedVideoAdRewarded", [this](auto&) { finish_.watched(); });
  sdk.on("onRewardedVideoAdClosed", [](auto&) { Engine::unlockTouchInput(VIDEO_OFFER_LOCK); });
}

void IronSourceVideo::displayAd(VideoCallback callback, const Value& placement) {
  finish_.await(std::move(callback));
  sdk.show(AdSdk::VIDEO, placement);
}

UnityAdsExtension::UnityAdsExtension() : IronSourceVideo(VideoMedia::ADS_VIDEO_UNITY_ADS) {
  const RuleDef& rule = GameSetting::getRule();
  const std::string& key = adRules::iosOr(rule.ironsourceAdsIOSId, rule.ironsourceAdsAndroidId);
  // Without a key the handlers exist but the library is never started.
  if (key.empty()) return;
  sdk.call("configure", {"validateIntegration"});
  sdk.call("start", {key, AdSdk::VIDEO});
  sdk.call("configure", {"trackNetworkState", true});
}

}  // namespace yolkmote
