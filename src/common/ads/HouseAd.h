#pragma once

#include "data/compati/Record.h"

/// What the settings of house banners and house interstitials have in common.
namespace yolkmote::houseAd {

bool isForPlayer(const MaybeList<int32_t>& countries, const MaybeList<std::string>& locales);
/// `endTime` is HHMM in the player's zone, or empty for none.
bool isBeforeDailyEnd(const std::string& endTime);
bool isBetween(int32_t startSecs, int32_t limitSecs);
void openPage(const MaybeList<std::string>& urls, int32_t browserType);
void reportPress(int32_t packetType, int32_t id);
/// How often each was shown since the last packet, as packets carry it.
std::vector<std::string> takeShows();

/// For the player's country and language, and not past its end for today.
template <class Setting>
bool isOffered(const Setting& setting) {
  return isForPlayer(setting.allowCountriyCodes, setting.allowCountryLocales) &&
         isBeforeDailyEnd(setting.endTimeStr);
}

template <class Setting>
bool isInWindow(const Setting& setting) {
  return setting.visible && isBetween(setting.startTimeSecs, setting.limitTimeSecs);
}

/// Opens its page and tells the server.
template <class Setting>
void press(const Setting& setting, int32_t packetType) {
  openPage(setting.webURL, setting.browserType);
  reportPress(packetType, setting.id);
}

}  // namespace yolkmote::houseAd
