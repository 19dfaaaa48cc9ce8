#include "common/ads/HouseAd.h"

#include "data/TimeZoneUtil.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "extensions/ads/AdSdk.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Window.h"
#include "ui/dialogs/WebViewDialog.h"

namespace yolkmote::houseAd {

namespace {

constexpr int32_t SYSTEM_BROWSER = 1;

template <class T>
bool admits(const MaybeList<T>& allowed, const T& everybody, const T& own) {
  return std::ranges::any_of(orEmpty(allowed),
                             [&](const T& each) { return each == everybody || each == own; });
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

}  // namespace yolkmote::houseAd
