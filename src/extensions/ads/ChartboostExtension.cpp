/*
 * Starts Chartboost with the ids from the rules and turns its video events into one outcome,
 * watched or skipped, which finish_ passes to the caller of showAd. Without a first id the library
 * is never started and no handler is registered.
 */
#include "extensions/ads/ChartboostExtension.h"

#include "data/GameSetting.h"
#include "util/Logger.h"

namespace yolkmote {

ChartboostExtension::ChartboostExtension() {
  const RuleDef& rule = GameSetting::getRule();
  const auto& ids = adRules::androidOr(rule.chartboosVideoAndroidIds, rule.chartboosVideoIOSIds);
  if (adRules::textAt(ids, 0).empty()) return;
  sdk_.call("start", {adRules::textAt(ids, 0), adRules::textAt(ids, 1)});
  sdk_.on("didCompleteRewardedVideo", [this](auto&) { finish_.watched(); });
  sdk_.on("didCloseRewardedVideo", [this](auto&) { finish_.watched(); });
  sdk_.on("didDismissRewardedVideo", [this](auto&) { finish_.skipped(); });
  sdk_.on("didFailToLoadRewardedVideo", [this](const std::string& error) {
    finish_.skipped();
    Logger::warn("chartboost video error :{}", error);
  });
  sdk_.load(AdSdk::VIDEO, LOCATION);
}

void ChartboostExtension::showAd(VideoCallback callback) {
  // The callback is in place before the video is asked for, so an event raised during show already
  // finds it.
  finish_.await(std::move(callback));
  sdk_.show(AdSdk::VIDEO, LOCATION);
}

}  // namespace yolkmote
