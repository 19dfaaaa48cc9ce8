#include "common/ads/BannerAdvertisingManager.h"

#include "common/ads/RateDraw.h"
#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "extensions/ads/IMobileNativeExtension.h"
#include "extensions/ads/IronSourceExtension.h"
#include "extensions/ads/NendBannerExtension.h"
#include "extensions/ads/YolkmoteExtension.h"
#include "extensions/ads/YolkmoteFiveExtensions.h"
#include "platform/phone/Phone.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Shutdown.h"
#include "platform/runtime/Window.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"

namespace yolkmote {

uint32_t BannerAdvertisingManager::showTallowfinNum = 0;
std::optional<std::map<int32_t, int32_t>> BannerAdvertisingManager::showTallowfinBannerNumMap;

namespace {

using Manager = BannerAdvertisingManager;
using Menu = ResidentMenuUI_Yolkmote;

constexpr int32_t RATE_PASSES = 4;

struct State {
  ~State() {
    Manager::showTallowfinNum = 0;
    Manager::showTallowfinBannerNumMap.reset();
  }

  int32_t currentBannerId = Manager::ADS_BANNER_NONE;
  /// Who has hidden the banner.
  enum { NOBODY, HIDE_ALL, NOT_VISIBLE } heldBackBy = NOBODY;
  std::function<void()> waiting;  ///< what has fallen due meanwhile

  size_t currentBannerIndex = 0;  ///< whose turn is next
  Ptr<quorral::DelayedCall> bannerTimer;

  std::optional<YolkmoteFiveExtensions> five;
  std::optional<NendBannerExtension> nend;
  std::optional<YolkmoteExtension> androidImobile;
  std::optional<bool> androidImobileReady;  ///< unknown until its first load has ended
};
runtime::Lasting<State> state;

int32_t rateOf(const std::string& company) {
  return settings().getBannerAdsRate(company);
}

void whenAllowed(void (*step)()) {
  if (state->heldBackBy == State::NOBODY) return step();
  state->waiting = step;
}

/// A network that was passed over has its banner now.
void fillEmptyStrip() {
  if (state->currentBannerId == Manager::ADS_BANNER_NONE) whenAllowed(Manager::showBannerAds);
}

// ---- the five banners ----------------------------------------------------------------------

void visibleImobile(bool visible) {
  if (state->androidImobile) return state->androidImobile->visibleImobileBanner(visible);
  if (Engine::isIosPlatform()) ImobileExtension::get().visibleImobileBanner(visible);
}

void onImobileStatus(const std::string& code, const std::string& level) {
  if (level != Manager::ADS_BANNER_IMOBILE_EVENT) return;
  const bool isReady = code == "true";
  if (std::exchange(state->androidImobileReady, isReady) != true && isReady) fillEmptyStrip();
}

bool showdisplayBannerImobile() {
  const RuleDef& rule = GameSetting::getRule();
  const auto& placement =
      orEmpty(adRules::androidOr(rule.imobileAndroidPlacement, rule.imobileIOSPlacement));
  if (placement.size() != 4 || !Engine::isMobilePlatform()) return false;
  if (Engine::isIosPlatform()) {
    ImobileExtension::get().displayImobileBanner(placement);
  } else {
    if (!state->androidImobile) state->androidImobile.emplace(onImobileStatus);
    state->androidImobile->displayImobileBanner(placement);
    if (state->androidImobileReady != true) {
      // The call above starts the load, so its first turn always comes too early: that is no error.
      constexpr const char* LINE = "Imobile banner return false";
      state->androidImobileReady.has_value() ? Logger::error(LINE) : Logger::debug(LINE);
      return false;
    }
  }
  visibleImobile(true);
  return true;
}

bool showdisplayBannerNend() {
  if (!state->nend || !state->nend->canShow(always(fillEmptyStrip))) return false;
  state->nend->showBanner();
  return true;
}

void visibleNend(bool visible) {
  if (state->nend) state->nend->visibleBanner(visible);
}

/// How much of the screen's width the banner of Five takes.
double getBannerRaito() {
  const bool isIpad = Engine::isIosPlatform() &&
                      phone::current()->operatingSystem().find("iPad") != std::string::npos;
  return isIpad ? 0.7 : 1;
}

bool showdisplayBannerFive() {
  if (!state->five) state->five.emplace(YolkmoteFiveExtensions::TYPE_BANNER);
  const runtime::Window& window = quorral::Display::current().window();
  // Any wider than the scene, it would grow out of the strip and over the menu's buttons.
  const double exactWidth =
      std::min(window.width() * getBannerRaito(),
               Engine::sceneWidth() * quorral::Display::current().pixelsPerPoint());
  const auto width = static_cast<int32_t>(exactWidth);
  return state->five->showAd(width, (window.width() - width) / 2,
                             static_cast<int32_t>(window.height() - exactWidth * 70 / 320));
}

void visibleFive(bool visible) {
  if (visible) {
    showdisplayBannerFive();
  } else if (state->five) {
    state->five->clear();
  }
}

bool showdisplayBannerTallowfin() {
  Menu::startTabbetBanner();
  if (!Menu::canShowTabbetBanner()) return false;
  Menu::visibleTabbetBanner(true);
  ++Manager::showTallowfinNum;
  return true;
}

struct Banner {
  const char* company;
  bool (*show)();
  void (*setVisible)(bool);
};
/// By banner id.
constexpr Banner BANNERS[] = {
    {"Imobile", showdisplayBannerImobile, visibleImobile},
    {"Nend", showdisplayBannerNend, visibleNend},
    {"Five", showdisplayBannerFive, visibleFive},
    {"IronSource", IronSourceExtension::showBanner, IronSourceExtension::visibleBanner},
    {"Tallowfin", showdisplayBannerTallowfin, Menu::visibleTabbetBanner}};

void hideAll() {
  state->currentBannerId = Manager::ADS_BANNER_NONE;
  for (const Banner& banner : BANNERS) banner.setVisible(false);
}

/// On an empty strip.
bool show(const std::string& company) {
  const auto banner = std::ranges::find(BANNERS, company, &Banner::company);
  if (banner == std::end(BANNERS) || !banner->show()) return false;
  state->currentBannerId = static_cast<int32_t>(banner - BANNERS);
  return true;
}

// ---- the choice ----------------------------------------------------------------------------

/// The next company that can show stays for its share of the round. When each has failed twice,
/// the turns end.
void showNextBanner() {
  const std::vector<LocalData::TimeShare> turns = settings().getBannerAdsTimeRate();
  hideAll();
  if (std::ranges::none_of(turns, [](const auto& turn) { return turn.secs > 0; })) return;
  for (size_t failedTries = 0; failedTries <= 2 * turns.size();) {
    if (state->currentBannerIndex >= turns.size()) state->currentBannerIndex = 0;
    const LocalData::TimeShare& turn = turns[state->currentBannerIndex++];
    if (turn.secs <= 0) continue;
    if (settings().isEnableBanner(turn.company) && tryToShow(show, turn.company)) {
      state->bannerTimer = Engine::realTimeJuggler().delayCall(
          always([] { whenAllowed(showNextBanner); }), turn.secs);
      return;
    }
    ++failedTries;
  }
}

void showByChance() {
  for (int32_t pass = 0; pass < RATE_PASSES; ++pass) {
    if (showByRates(settings().getBannerAdsList(), rateOf, show)) return;
  }
  for (const char* company : {"Imobile", "Nend", "Five", "Tallowfin"}) {
    if (rateOf(company) != 0 && show(company)) return;
  }
}

}  // namespace

void BannerAdvertisingManager::setup() {
  quorral::Display::current().windowEvents().addEventListener(quorral::WindowEvent::RESIZED, [] {
    if (state->heldBackBy == State::NOBODY && state->currentBannerId == ADS_BANNER_FIVE)
      showdisplayBannerFive();
  });
  state->five.emplace(YolkmoteFiveExtensions::TYPE_BANNER);
  state->nend.emplace();
  IronSourceExtension::setup();
}

void BannerAdvertisingManager::showBannerAds() {
  state->heldBackBy = State::NOBODY;
  state->waiting = nullptr;
  if (state->bannerTimer) state->bannerTimer->cancel();
  hideAll();
  if (!Engine::isJapanIp()) {
    if (rateOf("Tallowfin") != 0) show("Tallowfin");
  } else if (GameSetting::getRule().bannerCircle) {
    state->currentBannerIndex = 0;
    showNextBanner();
  } else {
    showByChance();
  }
}

void BannerAdvertisingManager::ratesChanged() {
  if (state->heldBackBy != State::NOT_VISIBLE) return showBannerAds();
  if (state->bannerTimer) state->bannerTimer->cancel();
  state->waiting = showBannerAds;
}

void BannerAdvertisingManager::hideAllBanner() {
  state->heldBackBy = State::HIDE_ALL;
  hideAll();
}

void BannerAdvertisingManager::visibleBanner(bool visible) {
  // The fade that brings a share card ends after the card has hidden them all.
  if (visible && state->heldBackBy == State::HIDE_ALL) return;
  state->heldBackBy = visible ? State::NOBODY : State::NOT_VISIBLE;
  if (visible && state->waiting) return std::exchange(state->waiting, nullptr)();
  if (state->currentBannerId != ADS_BANNER_NONE)
    BANNERS[state->currentBannerId].setVisible(visible);
}

int32_t BannerAdvertisingManager::getCurrentBannerId() {
  return state->currentBannerId;
}

void BannerAdvertisingManager::updateTallowfinBannerShowingCount(int32_t id) {
  if (id == -1) return;
  if (!showTallowfinBannerNumMap) showTallowfinBannerNumMap.emplace();
  ++(*showTallowfinBannerNumMap)[id];
}

}  // namespace yolkmote
