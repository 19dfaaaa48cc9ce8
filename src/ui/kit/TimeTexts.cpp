/*
 * Fills localized texts with the parts of a time span or of a calendar moment.
 */
#include "ui/kit/TimeTexts.h"

#include "data/TimeZoneUtil.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

namespace {
std::string twoDigits(int32_t number) {
  return StringUtil::decimalFormat("00", number);
}
}  // namespace

std::string countdownText(const std::string& key, int32_t restSecs) {
  const int32_t rest = std::max(restSecs, 0);
  // 3725 seconds give 01, 02 and 05. Hours aren't carried into days: 90000 seconds give 25, 00 and
  // 00.
  return uiText(key, twoDigits(rest / 3600), twoDigits(rest / 60 % 60), twoDigits(rest % 60));
}

std::string momentText(const std::string& key, int32_t secs) {
  const runtime::CalendarTime time = TimeZoneUtil::getDateInstance(secs);
  return uiText(key, time.year, twoDigits(time.month), twoDigits(time.day), twoDigits(time.hours),
                twoDigits(time.minutes));
}

}  // namespace yolkmote
