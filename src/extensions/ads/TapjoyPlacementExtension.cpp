#include "extensions/ads/TapjoyPlacementExtension.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/OfferwallPoints.h"
#include "data/compati/TuvServletConstants.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Json.h"
#include "ui/kit/Screen.h"
#include "util/Logger.h"

namespace yolkmote {

TapjoyPlacementExtension::TapjoyPlacementExtension(AdSdk& sdk, std::string videoName,
                                                   std::string offerwallName)
    : sdk_(sdk), videoName_(std::move(videoName)), offerwallName_(std::move(offerwallName)) {
  listenToContent();
  listenToPoints();
  sdk_.load(AdSdk::VIDEO, videoName_);
  sdk_.load(AdSdk::OFFERWALL, offerwallName_);
}

// ---- content -------------------------------------------------------------------------------

void TapjoyPlacementExtension::listenToContent() {
  sdk_.on("onContentReady", [this](const std::string& name) {
    if (!isOfferwall(name) || !isOfferwallReady()) return;
    isOfferwallAvailable_ = true;
    // The metal that he earned there came first, and dialogs have hidden the way back.
    if (std::exchange(wasVisited_, false)) Screen::updateScenes();
  });
  sdk_.on("onContentShow", [this](const std::string& name) {
    if (isOfferwall(name) && adRules::isIos()) BannerAdvertisingManager::hideAllBanner();
  });
  sdk_.on("onContentDismiss", [this](const std::string& name) { dismissed(name); });
  for (const char* request : {"onPurchaseRequest", "onRewardRequest"})
    sdk_.on(request, [this](const std::string& id) { sdk_.call("complete", {id}); });
  for (const char* event : {"onRequestSuccess", "onRequestFailure", "PLACEMENT_VIDEO_START",
                            "PLACEMENT_VIDEO_ERROR", "PLACEMENT_VIDEO_COMPLETE", "EARNED_CURRENCY"})
    sdk_.on(event,
            [event](const std::string& what) { Logger::debug("Tapjoy {} {}", event, what); });
}

void TapjoyPlacementExtension::showVideo(VideoCallback callback) {
  finish_.await(std::move(callback));
  if (canShowTapjoy() && sdk_.show(AdSdk::VIDEO, videoName_) == 0) return;
  Logger::debug("Direct play video not ready to show");
  finish_.skipped();
}

void TapjoyPlacementExtension::showOfferwall() {
  if (isOfferwallAvailable_) sdk_.show(AdSdk::OFFERWALL, offerwallName_);
}

void TapjoyPlacementExtension::dismissed(const std::string& name) {
  if (name == videoName_) {
    finish_.watched();
    sdk_.load(AdSdk::VIDEO, videoName_);
  } else if (name == offerwallName_) {
    sdk_.load(AdSdk::OFFERWALL, offerwallName_);
    isOfferwallAvailable_ = false;
    wasVisited_ = true;
    if (adRules::isIos()) BannerAdvertisingManager::showBannerAds();
  }
}

// ---- points --------------------------------------------------------------------------------

void TapjoyPlacementExtension::listenToPoints() {
  sdk_.on("GET_CURRENCY_BALANCE_SUCCESS", [this](const std::string& payload) {
    if (query_ != ASKING) return;
    balance_ = runtime::parseJson(payload)["credits"].toInt();
    balance_ > 0 ? spendAfterPing() : endQuery(ASKING, 0);
  });
  sdk_.on("GET_CURRENCY_BALANCE_FAILURE", [this](auto&) { endQuery(ASKING, 0); });
  sdk_.on("SPEND_CURRENCY_SUCCESS", [this](auto&) { endQuery(SPENDING, balance_); });
  sdk_.on("SPEND_CURRENCY_FAILURE", [this](auto&) {
    if (query_ == SPENDING) offerwallPoints::giveBack(balance_);
    endQuery(SPENDING, 0);
  });
}

void TapjoyPlacementExtension::getTapjoyPoint(Later<void(int32_t)> callback) {
  receiver_ = std::move(callback);
  const bool isPingDropped = query_ == PINGING && ping_.expired();
  if (query_ != NONE && !isPingDropped) return;
  query_ = ASKING;
  sdk_.call("getPoints");
}

/// Points are spent only while the server can be reached to pay for them.
void TapjoyPlacementExtension::spendAfterPing() {
  query_ = PINGING;
  const auto ping = std::make_shared<char>();
  ping_ = ping;
  HttpConnector::main().sendRequest(PacketUtil::create(TuvServletConstants::GENERAL_PING),
                                    runtime::guard(this, [this, ping] {
                                      query_ = SPENDING;
                                      offerwallPoints::keep(balance_);
                                      sdk_.call("spendPoints", {balance_});
                                    }));
}

void TapjoyPlacementExtension::endQuery(Query step, int32_t points) {
  if (query_ != step) return;
  query_ = NONE;
  std::exchange(receiver_, {})(points);
}

}  // namespace yolkmote
