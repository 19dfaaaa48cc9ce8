/*
 * Runs one shared Bridge to the ironSource library, which adds banner, interstitial and offerwall
 * to the videos of its base class. setup stores the Bridge only once the library has been started;
 * the other functions fetch it through bridge() and do nothing, or answer false or 0, while it is
 * null. Placement names are read from the rules at each show, by platform and country. Offerwall
 * credits come back as events, are kept, and then go to the receiver that getOfferwallPoint has
 * set.
 */
#include "extensions/ads/IronSourceExtension.h"

#include "common/ads/OfferwallPoints.h"
#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "extensions/ads/IronSourceVideo.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

constexpr int32_t STANDARD_SIZE = 1, AT_THE_BOTTOM = 2;

Value fieldsOf(const std::string& payload) {
  // An empty payload never reaches the parser; its fields are then read from an empty Value.
  return payload.empty() ? Value() : runtime::parseJson(payload);
}

class Bridge : public IronSourceVideo {
 public:
  Bridge() : IronSourceVideo(VideoMedia::ADS_VIDEO_IRONSOURCE_ADS) {
    warnOf("onBannerAdLoadFailed");
    warnOf("onGetOfferwallCreditsFailed");
    sdk.on("onOfferwallAdCredited", [this](const std::string& payload) { credit(payload); });
  }

  using IronSourceVideo::sdk;
  Later<void(int32_t)> creditsReceiver;

 private:
  void warnOf(const std::string& event) {
    sdk.on(event, [event](const std::string& payload) {
      const Value error = fieldsOf(payload);
      Logger::warn("IronSourceExtension#{} errorCode : {} , errorDescription : {}", event,
                   error["error_code"], error["error_description"]);
    });
  }

  void credit(const std::string& payload) {
    const int32_t credits = fieldsOf(payload)["credits"].toInt();
    // Kept before anyone is told, so credits that arrive without a receiver are still recorded. A
    // payload of {"credits": 30} keeps 30 and then hands 30 to the receiver.
    offerwallPoints::keep(credits);
    // A copy, because the receiver may call getOfferwallPoint again and so replace creditsReceiver
    // while it runs.
    if (const auto receiver = creditsReceiver) return receiver(credits);
    if (payload.empty()) return;
    Logger::warn(
        "IronSourceExtension#onOfferwallAdCredited offerwallPointcallback is null credits : {}",
        credits);
  }
};

/// Null until a set-up has succeeded.
Bridge* bridge(std::unique_ptr<Bridge> started = nullptr) {
  static runtime::Lasting<std::unique_ptr<Bridge>> instance;
  // Called with a Bridge it stores it, called without one it only looks it up.
  if (started) *instance = std::move(started);
  return instance->get();
}

/// The name for the player's country; null stands for the library's default.
Value placement(const adRules::Texts& android, const adRules::Texts& ios) {
  // Country codes count from 1 and the list from 0: code 1 reads the first name. Code 0 becomes
  // -1, for which textAt gives an empty text, and so null is returned.
  const std::string name =
      adRules::textAt(adRules::androidOr(android, ios), Engine::getCountryCode() - 1);
  return name.empty() ? Value() : name;
}

const RuleDef& rule() {
  return GameSetting::getRule();
}

}  // namespace

void IronSourceExtension::setup() {
  const std::string& key =
      adRules::iosOr(rule().ironSourceGlobalAdsIOSId, rule().ironSourceGlobalAdsAndroidId);
  if (bridge() || key.empty()) return;
  auto made = std::make_unique<Bridge>();
  AdSdk& sdk = made->sdk;
  // Returning here destroys the unfinished Bridge and leaves the shared one null, so a later setup
  // tries again.
  if (!sdk) return;
  sdk.call("configure", {"validateIntegration"});
  sdk.call("configure", {"userId", adRules::userId()});
  for (const char* unit : {AdSdk::VIDEO, AdSdk::BANNER, AdSdk::INTERSTITIAL, AdSdk::OFFERWALL})
    sdk.call("start", {key, unit});
  sdk.load(AdSdk::INTERSTITIAL);
  sdk.call("configure", {"trackNetworkState", true});
  // Only the pointer moves, not the Bridge, so the handlers that captured its address in the
  // constructors stay valid.
  bridge(std::move(made));
}

bool IronSourceExtension::canShow() {
  return bridge() && bridge()->canShow();
}

void IronSourceExtension::displayAd(VideoCallback callback) {
  // The callback is dropped unheard here, so callers ask canShow first.
  if (!bridge()) return;
  bridge()->displayAd(std::move(callback), placement(rule().ironVideoPlacementAndroidId,
                                                     rule().ironVideoPlacementIOSId));
}

bool IronSourceExtension::showBanner() {
  if (!bridge()) return false;
  try {
    bridge()->sdk.call("load", {AdSdk::BANNER, STANDARD_SIZE, AT_THE_BOTTOM});
    // True says that the request went out, not that a banner is on the screen.
    return true;
  } catch (const std::exception& error) {
    Logger::warn("showBanner error :{}", error);
    return false;
  }
}

void IronSourceExtension::visibleBanner(bool visible) {
  try {
    if (bridge()) bridge()->sdk.showBanner(visible);
  } catch (const std::exception&) {
    // The library may have no banner yet, and then there is nothing to show or hide.
  }
}

bool IronSourceExtension::isInterstitialReady() {
  if (!bridge()) return false;
  if (bridge()->sdk.isReady(AdSdk::INTERSTITIAL)) return true;
  // Each call that finds none ready asks again, so polling this is enough to get an interstitial
  // in the end, if the library has one to give.
  bridge()->sdk.load(AdSdk::INTERSTITIAL);
  return false;
}

void IronSourceExtension::showInterstitial() {
  if (!bridge()) return;
  bridge()->sdk.show(AdSdk::INTERSTITIAL,
                     placement(rule().ironInterPlacementAndroidId, rule().ironInterPlacementIOSId));
  // Asks for the next one straight away, so that isInterstitialReady can find it by the next
  // occasion.
  bridge()->sdk.load(AdSdk::INTERSTITIAL);
}

bool IronSourceExtension::canShowOfferwall() {
  return bridge() && bridge()->sdk.isReady(AdSdk::OFFERWALL);
}

void IronSourceExtension::showOfferwall() {
  if (!bridge()) return;
  bridge()->sdk.show(AdSdk::OFFERWALL,
                     placement(rule().ironOfferPlacementAndroidId, rule().ironOfferPlacementIOSId));
}

void IronSourceExtension::getOfferwallPoint(Later<void(int32_t)> callback) {
  if (!bridge()) return callback(0);
  // Set before the query, so that a report raised during the call finds it. credit doesn't clear
  // it.
  bridge()->creditsReceiver = std::move(callback);
  bridge()->sdk.call("getPoints");
}

void IronSourceExtension::onResume() {
  if (bridge()) bridge()->onResume();
}

void IronSourceExtension::onPause() {
  if (bridge()) bridge()->onPause();
}

}  // namespace yolkmote
