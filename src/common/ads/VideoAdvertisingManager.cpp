#include "common/ads/VideoAdvertisingManager.h"

#include "common/ads/RateDraw.h"
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "extensions/ads/ChartboostExtension.h"
#include "extensions/ads/IronSourceExtension.h"
#include "extensions/ads/NendExtension.h"
#include "extensions/ads/TapjoyExtension.h"
#include "extensions/ads/YolkmoteMaioExtensions.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Shutdown.h"
#include "ui/ads/MovieDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/Screen.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

using Manager = VideoAdvertisingManager;

struct State {
  bool isInit = false, wasPreloading = true;
  std::optional<NendExtension> nend;
  std::optional<ChartboostExtension> chartboost;

  VideoCallback callback;                ///< until a video has taken it
  Ptr<quorral::DelayedCall> checkTimer;  ///< while the networks are waited for
  std::weak_ptr<const void> report;      ///< lives while the connector holds the start report
  int32_t currentVideoID = Manager::ADS_VIDEO_NONE;
  bool isPriority = false;
};
runtime::Lasting<State> state;

int32_t rateOf(const std::string& company) {
  return settings().getVideoAdsRate(company);
}

void initMaioExtension() {
  const RuleDef& rule = GameSetting::getRule();
  const std::string& mediaId = adRules::androidOr(rule.maioAdsAndroidId, rule.maioAdsIOSId);
  if (!Engine::isMobilePlatform() || mediaId.empty()) return;
  YolkmoteMaioExtensions::initMaioExtension(
      mediaId, adRules::androidOr(rule.maioAdsZoneAndroidId, rule.maioAdsZoneIOSId));
}

/// Tells the server, and starts the video on its answer.
void sendShowingInfo(int32_t medium, bool isPriority, std::function<void(VideoCallback)> start) {
  state->currentVideoID = medium;
  state->isPriority = isPriority;
  const auto report = std::make_shared<char>();
  state->report = report;
  sendUnderOverlay(PacketUtil::createWithInt(TuvServletConstants::GENERAL_STARTED_VIDEO, medium),
                   always([=] {
                     if (state->report.lock() != report) return;
                     state->report.reset();
                     start(std::exchange(state->callback, {}));
                   }));
}

// ---- the sources ---------------------------------------------------------------------------

struct Network {
  const char* company;
  int32_t medium;
  bool (*canShow)();
  void (*show)(VideoCallback);
};
/// In the order in which they are tried at last. "UnityAds" is never set up, so it isn't here.
const Network NETWORKS[] = {
    {"Maio", Manager::ADS_VIDEO_MAIO, YolkmoteMaioExtensions::canShowMaio,
     YolkmoteMaioExtensions::showdisplayMaio},
    {"Tapjoy", Manager::ADS_VIDEO_TAPJOY, TapjoyExtension::canShowTapjoy,
     TapjoyExtension::showVideo},
    {"Nend", Manager::ADS_VIDEO_NEND, [] { return state->nend && state->nend->canShow(); },
     [](VideoCallback callback) { state->nend->displayAd(callback); }},
    {"IronSource", Manager::ADS_VIDEO_IRONSOURCE_ADS, IronSourceExtension::canShow,
     IronSourceExtension::displayAd},
    {"Chartboost", Manager::ADS_VIDEO_CHARTBOOOST_ADS,
     [] { return state->chartboost && state->chartboost->canShow(); },
     [](VideoCallback callback) { state->chartboost->showAd(callback); }}};

/// By weight among those of the player's language; the first has one chance more than its weight.
std::optional<int32_t> choosePromotionVideo() {
  std::vector<std::pair<int32_t, int64_t>> offered;
  int64_t total = 0;
  for (const auto& pair : orEmpty(GameSetting::getRule().promotionVideoIdAndRatio)) {
    const auto video = pair.size() < 2 ? nullptr : GameSetting::getPromotionVideo(pair[0]);
    if (!video || (video->locales && !std::ranges::count(*video->locales, Engine::getLocale())))
      continue;
    offered.emplace_back(pair[0], pair[1]);
    total += pair[1];
  }
  auto drawn = static_cast<int64_t>(runtime::random() * static_cast<double>(total + 1));
  for (const auto& [id, weight] : offered) {
    if ((drawn -= weight) <= 0) return id;
  }
  return std::nullopt;
}

bool showdisplayPromotionVideo(bool isPriority) {
  const auto id = choosePromotionVideo();
  if (!id) return false;
  sendShowingInfo(Manager::ADS_VIDEO_SELF_ADS, isPriority, [id](const VideoCallback& callback) {
    MovieDialog::show(*id, always([callback] { callback(0, false); }));
  });
  return true;
}

bool show(const std::string& company, bool isPriority) {
  if (company == "PromotionVideo") return showdisplayPromotionVideo(isPriority);
  const auto network = std::ranges::find(NETWORKS, company, &Network::company);
  if (network == std::end(NETWORKS) || !network->canShow()) return false;
  sendShowingInfo(network->medium, isPriority, network->show);
  return true;
}

// ---- the choice ----------------------------------------------------------------------------

bool showByPriority() {
  if (settings().showedPriorityVideoCount >= GameSetting::getRule().priorityMaxVideoCount ||
      !settings().notEqualShowedPriorityVideoDate())
    return false;
  return std::ranges::any_of(
      settings().getPriorityvideoAdsCompanyList(),
      [](const std::string& company) { return rateOf(company) > 0 && show(company, true); });
}

/// The last try: every network in its turn, then the house's own video.
void delayLastedShowVideo() {
  for (const Network& network : NETWORKS) {
    if (rateOf(network.company) != 0 && show(network.company, false)) return;
  }
  if (showdisplayPromotionVideo(false))
    return Logger::warn("Video advertisement was exhausted. japan ? {}", Engine::isJapanIp());
  Engine::hideLoading();
  MessageDialog::show(MessageDialog::TYPE_MESSAGE,
                      GameSetting::getUIText("advertising.video.error1"));
}

void endWaiting() {
  if (!state->checkTimer) return;
  std::exchange(state->checkTimer, nullptr)->cancel();
  Engine::hideLoading();
}

void waitForTheNetworks() {
  const RuleDef& rule = GameSetting::getRule();
  const int32_t millis = Engine::isJapanIp() ? rule.videoLodingIntervalMillisec
                                             : rule.videoGlobalLodingIntervalMillisec;
  Engine::showLoading();
  state->checkTimer = Engine::realTimeJuggler().delayCall(always([] {
                                                            endWaiting();
                                                            delayLastedShowVideo();
                                                          }),
                                                          millis / 1000.0);
}

}  // namespace

void VideoAdvertisingManager::setup(bool wasPreloading) {
  if (std::exchange(state->isInit, true)) return;
  state->wasPreloading = wasPreloading;
  if (Engine::isJapanIp()) {
    initMaioExtension();
    TapjoyExtension::setup();
    state->nend.emplace();
    state->chartboost.emplace();
  }
  IronSourceExtension::setup();
}

bool VideoAdvertisingManager::isSetuped() {
  return state->isInit;
}

void VideoAdvertisingManager::showVideoAds(VideoCallback callback) {
  endWaiting();
  state->callback = std::move(callback);
  const bool wasPreloading = std::exchange(state->wasPreloading, true);
  const auto showPlainly = [](const std::string& company) { return show(company, false); };
  if (showByPriority() || showByRates(settings().getVideoAdsList(), rateOf, showPlainly)) return;
  wasPreloading ? delayLastedShowVideo() : waitForTheNetworks();
}

bool VideoAdvertisingManager::isStarting() {
  return state->checkTimer || !state->report.expired();
}

void VideoAdvertisingManager::cancel() {
  endWaiting();
  state->report.reset();
  state->callback = {};
  resetCurrentVideoID();
}

int32_t VideoAdvertisingManager::currentVideoID() {
  return state->currentVideoID;
}

bool VideoAdvertisingManager::isPriority() {
  return state->isPriority;
}

void VideoAdvertisingManager::resetCurrentVideoID() {
  state->currentVideoID = ADS_VIDEO_NONE;
  state->isPriority = false;
}

}  // namespace yolkmote
