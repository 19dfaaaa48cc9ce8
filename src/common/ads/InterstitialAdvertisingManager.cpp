#include "common/ads/InterstitialAdvertisingManager.h"

#include "common/ads/InterstitialManager.h"
#include "common/ads/RateDraw.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "extensions/ads/IMobileNativeExtension.h"
#include "extensions/ads/IronSourceExtension.h"
#include "extensions/ads/NendExtension.h"
#include "extensions/ads/YolkmoteExtension.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "ui/ads/ImobileInterstitialUI.h"
#include "ui/ads/InterstitialUI.h"

namespace yolkmote {

std::optional<std::map<int32_t, int32_t>> InterstitialAdvertisingManager::showTallowfinInterMap;

namespace {

using Manager = InterstitialAdvertisingManager;

struct State {
  ~State() { Manager::showTallowfinInterMap.reset(); }

  std::optional<YolkmoteExtension> androidImobile;
  std::optional<NendExtension> nend;
  std::optional<ImobileInterstitialUI> overlay;
};
runtime::Lasting<State> state;

// ---- i-mobile ------------------------------------------------------------------------------

/// Null when the rules name none.
const std::vector<std::string>* imobilePlacement() {
  const RuleDef& rule = GameSetting::getRule();
  const auto& placement = orEmpty(adRules::iosOr(rule.imobileInterstitialIOSPlacement,
                                                 rule.imobileInterstitialAndroidPlacement));
  return placement.size() == 3 && !placement[0].empty() ? &placement : nullptr;
}

void hideOverlay() {
  if (state->overlay) state->overlay->hide();
}

void setupImobile() {
  const auto* placement = imobilePlacement();
  if (!placement) return;
  if (Engine::isIosPlatform()) {
    ImobileExtension::get().setRemovedInterstitialCallback(always(hideOverlay));
    return ImobileExtension::get().setupInterstitial(*placement);
  }
  state->androidImobile.emplace([](const std::string&, const std::string& level) {
    if (level == "inline") hideOverlay();
  });
  state->androidImobile->prePareImobileInterstitial(*placement);
}

void removeImobileInterstitial() {
  // On iOS the overlay goes when the extension reports the removal.
  if (Engine::isIosPlatform()) return ImobileExtension::get().removeImobileInterstitial();
  state->androidImobile->removeImobileInterstitial();
  hideOverlay();
}

bool displayOnAndroid(const std::vector<std::string>& placement) {
  if (!state->androidImobile) return false;
  if (state->androidImobile->displayImobileInterstitial(placement)) {
    state->androidImobile->visibleImobileInterstitial(true);
    return true;
  }
  state->androidImobile->prePareImobileInterstitial(placement);
  removeImobileInterstitial();
  return false;
}

/// It has no button of its own, and the one that the game gives it would lie below a message.
bool showdisplayInterstitialImobile() {
  if (tolvane::PopUpManager::awaitsAnswer()) return false;
  const auto* placement = imobilePlacement();
  if (!placement || !state->overlay) return false;
  const bool isShown = Engine::isIosPlatform()
                           ? ImobileExtension::get().displayImobileInterstitial(*placement)
                           : displayOnAndroid(*placement);
  if (isShown) state->overlay->show();
  return isShown;
}

// ---- the others ----------------------------------------------------------------------------

bool showdisplayInterstitialNend() {
  return state->nend && state->nend->canShowInterstitial() && state->nend->showInterstitial();
}

bool showdisplayInterstitialIronSource() {
  if (!IronSourceExtension::isInterstitialReady()) return false;
  IronSourceExtension::showInterstitial();
  return true;
}

void showTallowfinInterInfoFunction(int32_t id) {
  if (!Manager::showTallowfinInterMap) Manager::showTallowfinInterMap.emplace();
  ++(*Manager::showTallowfinInterMap)[id];
}

bool showdisplayInterstitialTallowfin() {
  const auto setting = InterstitialManager::canShow(GameSetting::def().interTable);
  if (setting) InterstitialUI::show(setting, always(showTallowfinInterInfoFunction));
  return setting != nullptr;
}

// ---- the choice ----------------------------------------------------------------------------

bool show(const std::string& company) {
  static const std::map<std::string, bool (*)()> COMPANIES = {
      {"Imobile", showdisplayInterstitialImobile},
      {"Nend", showdisplayInterstitialNend},
      {"IronSource", showdisplayInterstitialIronSource},
      {"Tallowfin", showdisplayInterstitialTallowfin}};
  const auto found = COMPANIES.find(company);
  return found != COMPANIES.end() && found->second();
}

bool showAny() {
  if (!Engine::isJapanIp())
    return GameSetting::getInitOtherInt("global.ad.interstitial", 1) != 0 && show("IronSource");
  return showByRates(
      settings().getInterstitialAdsList(),
      [](const std::string& company) { return settings().getInterstitialAdsRate(company); }, show);
}

bool hasIntervalPassed(int64_t now) {
  const RuleDef& rule = GameSetting::getRule();
  const int32_t interval =
      Engine::isJapanIp() ? rule.interstitiaIntervalSecs : rule.interstitiaIntervalGlobalSecs;
  const int32_t last = settings().getInterstitialIntervalSecs();
  return interval != -1 && (last == 0 || now - last > interval);
}

}  // namespace

void InterstitialAdvertisingManager::setup(const Ptr<TaskQueue>& queue) {
  if (Engine::isJapanIp()) {
    setupImobile();
    state->nend.emplace();
  } else {
    IronSourceExtension::setup();
  }
  Engine::setupLayoutForTask(queue, "ImobileInterstitialDialogLayout",
                             always([](const Engine::BuildResult& result) {
                               state->overlay.emplace(result.sprite(), removeImobileInterstitial);
                             }),
                             TextureCollector::CACHEMODE_GLOBAL);
}

void InterstitialAdvertisingManager::makeWay() {
  if (state->overlay && state->overlay->isShown()) removeImobileInterstitial();
}

void InterstitialAdvertisingManager::showInterstitialAds() {
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  if (!hasIntervalPassed(now) || !showAny()) return;
  settings().setInterstitialIntervalSecs(now);
  DataStorage::saveLocalData();
}

}  // namespace yolkmote
