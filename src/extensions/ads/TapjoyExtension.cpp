#include "extensions/ads/TapjoyExtension.h"

#include "data/GameSetting.h"
#include "extensions/ads/TapjoyPlacementExtension.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

struct Connection {
  std::optional<AdSdk> sdk;
  std::optional<TapjoyPlacementExtension> placements;  ///< once it is connected
};
runtime::Lasting<Connection> connection;

/// 0 the key, 1 the video's placement, 2 the offerwall's.
std::string setting(int32_t index) {
  const RuleDef& rule = GameSetting::getRule();
  return adRules::textAt(adRules::iosOr(rule.tapjoyAdsIOSId, rule.tapjoyAdsAndroidId), index);
}

}  // namespace

void TapjoyExtension::setup() {
  if (connection->sdk) return;
  AdSdk& sdk = connection->sdk.emplace("TapjoyExtension");
  if (setting(0).empty()) return;
  sdk.on("onConnectSuccess", [&sdk](auto&) {
    sdk.call("getPoints");
    connection->placements.emplace(sdk, setting(1), setting(2));
  });
  sdk.on("onConnectFail", [](auto&) { Logger::debug("Tapjoy can't connect"); });
  sdk.call("start", {setting(0), Value::Map{{"TJC_OPTION_USER_ID", adRules::userId()}}});
}

bool TapjoyExtension::canShowTapjoy() {
  return connection->placements && connection->placements->canShowTapjoy();
}

void TapjoyExtension::showVideo(VideoCallback callback) {
  if (connection->placements) connection->placements->showVideo(std::move(callback));
}

bool TapjoyExtension::canShowOfferwall() {
  return connection->placements && connection->placements->canShowOfferWallTapjoy();
}

void TapjoyExtension::showOfferwall() {
  if (connection->placements) connection->placements->showOfferwall();
}

void TapjoyExtension::getOfferwallPoint(Later<void(int32_t)> callback) {
  if (!connection->placements) return callback(0);
  connection->placements->getTapjoyPoint(std::move(callback));
}

}  // namespace yolkmote
