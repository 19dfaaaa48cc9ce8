#include "common/ads/HouseAd.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "extensions/ads/AdSdk.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Device.h"
#include "ui/dialogs/WebViewDialog.h"

namespace yolkmote::houseAd {

namespace {

constexpr int32_t SYSTEM_BROWSER = 1;

template <class T>
bool admits(const MaybeList<T>& allowed, const T& everybody, const T& own) {
  return std::ranges::any_of(orEmpty(allowed),
                             [&](const T& each) { return each == everybody || each == own; });
}

using Shows = std::optional<std::map<int32_t, int32_t>>;

void takeShowsOf(Shows& shows, const char* key, std::vector<std::string>& extras) {
  for (const auto& [id, count] : std::exchange(shows, {}).value_or(std::map<int32_t, int32_t>()))
    extras.push_back(key + runtime::toText(id) + "," + runtime::toText(count));
}

}  // namespace

bool isForPlayer(const MaybeList<int32_t>& countries, const MaybeList<std::string>& locales) {
  return admits(countries, 0, Engine::getCountryCode()) &&
         admits<std::string>(locales, "all", Engine::getLocale());
}

bool isBeforeDailyEnd(const std::string& endTime) {
  if (endTime.empty()) return true;
  const runtime::CalendarTime now = player().getTimeZoneTime();
  return now.hours * 10000 + now.minutes * 100 + now.seconds <= runtime::toInt(endTime) * 100LL;
}

bool isBetween(int32_t startSecs, int32_t limitSecs) {
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  return limitSecs > now && (startSecs == -1 || startSecs < now);
}

void openPage(const MaybeList<std::string>& urls, int32_t browserType) {
  std::string url = adRules::textAt(urls, Engine::platform());
  if (url.empty()) url = adRules::textAt(urls, 0);
  if (browserType == SYSTEM_BROWSER) {
    runtime::device::openInBrowser(url);
  } else {
    WebViewDialog::show(url);
  }
}

void reportPress(int32_t packetType, int32_t id) {
  // A banner stands on the title too, where there is no session to report in.
  if (HttpConnector::main().isLoggedIn())
    HttpConnector::main().sendRequest(PacketUtil::createWithInt(packetType, id));
}

std::vector<std::string> takeShows() {
  using Words = TuvServletConstants;
  using Banners = BannerAdvertisingManager;
  std::vector<std::string> extras;
  if (const uint32_t shows = std::exchange(Banners::showTallowfinNum, 0))
    extras.push_back(Words::SEND_EXTRA_SHOW_TFBANNER + runtime::toText(shows));
  takeShowsOf(Banners::showTallowfinBannerNumMap, Words::SEND_EXTRA_SHOW_TFBANNER_IDS, extras);
  takeShowsOf(InterstitialAdvertisingManager::showTallowfinInterMap,
              Words::SEND_EXTRA_SHOW_TFINTERSTITIAL, extras);
  return extras;
}

}  // namespace yolkmote::houseAd
