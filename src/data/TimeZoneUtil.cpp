/*
 * Converts between epoch milliseconds, the game's offset seconds and calendar times, and makes
 * texts of them. Most date texts go from offset seconds through getDateInstance to a calendar
 * time, and are then cut from its stamp or put into a format. The zone name and the texts for
 * elapsed and remaining time are worked out separately.
 */
#include "data/TimeZoneUtil.h"

#include <chrono>
#include <cstdlib>

#include "data/GameSetting.h"
#include "platform/runtime/Text.h"
#include "util/Program.h"
#include "util/StringUtil.h"

namespace yolkmote {

using runtime::CalendarTime;
using runtime::toText;

namespace {

// The sign doesn't count as a digit: -5 becomes "-05". Longer numbers are not cut.
std::string padded(int32_t number, size_t digits = 2) {
  std::string text = toText(std::abs(number));
  if (text.size() < digits) text.insert(0, digits - text.size(), '0');
  return number < 0 ? "-" + text : text;
}

// The parts of "2010-01-31 09:05:00,045".
std::string dateText(const CalendarTime& t) {
  return runtime::stampText(t).substr(0, 10);
}
std::string clockText(const CalendarTime& t) {
  return runtime::stampText(t).substr(11, 8);
}

// Searched by the second column, which must match the text built in getTimeZone to the letter. An
// offset that isn't listed is shown as that text itself.
constexpr std::pair<const char*, const char*> TIME_ZONE_ABBREVIATIONS[] = {
    {"Etc/GMT+12", "GMT-1200"}, {"Etc/GMT+11", "GMT-1100"}, {"HST", "GMT-1000"},
    {"AST", "GMT-0900"},        {"PST", "GMT-0800"},        {"MST", "GMT-0700"},
    {"CST", "GMT-0600"},        {"EST", "GMT-0500"},        {"PRT", "GMT-0400"},
    {"AGT", "GMT-0300"},        {"Etc/GMT+2", "GMT-0200"},  {"Etc/GMT+1", "GMT-0100"},
    {"UTC", "GMT+0000"},        {"CET", "GMT+0100"},        {"EET", "GMT+0200"},
    {"EAT", "GMT+0300"},        {"NET", "GMT+0400"},        {"PLT", "GMT+0500"},
    {"BST", "GMT+0600"},        {"VST", "GMT+0700"},        {"CTT", "GMT+0800"},
    {"JST", "GMT+0900"},        {"AET", "GMT+1000"},        {"SST", "GMT+1100"},
    {"NST", "GMT+1200"},        {"MIT", "GMT+1300"}};

/// Texts of a count in the largest unit that it fills.
std::string countText(const std::string& key, int32_t secs) {
  // 90,000 seconds fill a day and give 1 with the key ending in "d"; 7,199 give 1 with "h". Less
  // than a minute gives 0 with "m".
  const bool days = secs >= TimeZoneUtil::DAY, hours = secs >= TimeZoneUtil::HOUR;
  const int32_t unit = days ? TimeZoneUtil::DAY : hours ? TimeZoneUtil::HOUR : TimeZoneUtil::MINUTE;
  return StringUtil::formatFirst(GameSetting::getUIText(key + (days    ? "d"
                                                               : hours ? "h"
                                                                       : "m")),
                                 secs / unit);
}

}  // namespace

int32_t TimeZoneUtil::epochMillisToOffsetSecs(int64_t millis) {
  // The division drops the fraction of a second: 5,999 milliseconds after the game epoch give 5.
  return static_cast<int32_t>(((millis > 0 ? millis : runtime::unixMillis()) - OFFSET_MILLIS) /
                              1000);
}

int32_t TimeZoneUtil::getServerTimeSec() {
  // The machine's clock may be wrong, so the known difference to the server is added.
  return epochMillisToOffsetSecs() + Program::serverTimeOffsetSec();
}

CalendarTime TimeZoneUtil::getDateInstance(int32_t secs) {
  // OFFSET_SECS has 64 bits, which carries the sum and the product; in 32 bits the milliseconds
  // would overflow.
  return runtime::localTime((secs + OFFSET_SECS) * 1000);
}

CalendarTime TimeZoneUtil::getTimeZoneTime(int64_t offset) {
  using namespace std::chrono;
  // The offset is added to the time itself, which is then split as if it were UTC, so the
  // machine's own zone plays no part. At 20:00 UTC an offset of 32,400,000 gives 05:00 on the next
  // day.
  const sys_time<milliseconds> now{milliseconds(runtime::unixMillis() + offset)};
  // Rounds down before 1970 too, which keeps the time of day from turning negative.
  const auto today = floor<days>(now);
  const year_month_day date = today;
  const hh_mm_ss time(now - today);
  // The braces below refuse narrowing conversions, so each part is cast.
  const auto number = [](auto part) { return static_cast<int32_t>(part); };
  return {.year = int{date.year()},
          .month = number(unsigned{date.month()}),
          .day = number(unsigned{date.day()}),
          .weekday = number(weekday(today).c_encoding()),
          .hours = number(time.hours().count()),
          .minutes = number(time.minutes().count()),
          .seconds = number(time.seconds().count()),
          .millis = number(time.subseconds().count())};
}

std::string TimeZoneUtil::getDate(int32_t secs) {
  return dateText(getDateInstance(secs));
}

std::string TimeZoneUtil::getDateTime(int32_t secs) {
  // Nineteen characters end after the seconds and leave out the comma and the milliseconds.
  return runtime::stampText(getDateInstance(secs)).substr(0, 19);
}

std::string TimeZoneUtil::getDateYYmmDD(int32_t secs, const std::string& format) {
  const CalendarTime t = getDateInstance(secs);
  // Month and day go in without leading zeros, as in 2024/3/7, while getDateYYmmDDDoW pads both.
  return StringUtil::format(format, t.year, t.month, t.day);
}

std::string TimeZoneUtil::getDateYYmmDDDoW(int32_t secs, const std::string& format) {
  const CalendarTime t = getDateInstance(secs);
  return StringUtil::format(format, t.year, padded(t.month), padded(t.day), t.weekday);
}

std::string TimeZoneUtil::getDateMMdd(int32_t secs, const std::string& format) {
  const CalendarTime t = getDateInstance(secs);
  return StringUtil::format(format, t.month, t.day);
}

std::string TimeZoneUtil::getDateHHmm(int32_t secs, const std::string& format) {
  const CalendarTime t = getDateInstance(secs);
  return StringUtil::format(format, padded(t.hours), padded(t.minutes));
}

std::string TimeZoneUtil::getCurrentDateTime() {
  return runtime::stampText(runtime::localTime(runtime::unixMillis()));
}

std::string TimeZoneUtil::getCurrentDateTimeHHMMSS() {
  return clockText(runtime::localTime(runtime::unixMillis()));
}

std::string TimeZoneUtil::getTimeZoneDateTime(int64_t offset) {
  return runtime::stampText(getTimeZoneTime(offset));
}

std::string TimeZoneUtil::getTimeZoneDateTimeHHMMSS(int64_t offset) {
  return clockText(getTimeZoneTime(offset));
}

std::string TimeZoneUtil::getMonthLabels(int32_t index) {
  return index >= 0 && index < 12 ? toText(index + 1) : "";
}

bool TimeZoneUtil::isObservingDTS() {
  // Local midnights of a fixed year: the larger offset east of UTC is daylight time.
  int32_t least = 24 * 60, most = -24 * 60;
  for (int32_t month = 1; month <= 12; ++month) {
    const int32_t offset =
        runtime::zoneOffsetMinutes(runtime::fromLocalTime({2015, month, 1, 0, 0, 0, 0, 0}));
    least = std::min(least, offset);
    most = std::max(most, offset);
  }
  const int32_t now = runtime::zoneOffsetMinutes(runtime::unixMillis());
  // Where the clocks never change, least and most are equal and the second test makes this false.
  // With 60 in winter and 120 in summer, it is true while the offset is 120.
  return now == most && now != least;
}

std::string TimeZoneUtil::getTimeZone() {
  int32_t hours = runtime::zoneOffsetMinutes(runtime::unixMillis()) / 60;
  // Takes off the daylight hour so that the name stays the same all year: 120 minutes in summer
  // become 1 hour, "GMT+0100" and finally "CET".
  if (isObservingDTS()) --hours;
  const std::string designation = (hours < 0 ? "GMT-" : "GMT+") + padded(std::abs(hours)) + "00";
  for (const auto& [abbreviation, zone] : TIME_ZONE_ABBREVIATIONS) {
    if (designation == zone) return abbreviation;
  }
  return designation;
}

std::string TimeZoneUtil::getRuntimeElapsedTime() {
  const uint32_t millis = runtime::getTimer();
  const auto part = [&](uint32_t unit, uint32_t wrap) {
    // The hours in the result below are not wrapped and go on past 24. 3,723,045 milliseconds give
    // "1:02:03.045".
    return static_cast<int32_t>(millis / unit % wrap);
  };
  return toText(millis / 3'600'000) + ":" + padded(part(60'000, 60)) + ":" +
         padded(part(1000, 60)) + "." + padded(part(1, 1000), 3);
}

std::string TimeZoneUtil::getLastLoginTimeText(int32_t elapsedSecs) {
  // MONTH is 31 days. From there on the text carries no count.
  return elapsedSecs >= MONTH ? GameSetting::getUIText("common.before.many")
                              : countText("common.before.", elapsedSecs);
}

std::string TimeZoneUtil::getRestTimeText(int32_t restSecs) {
  return countText("common.rest.", restSecs);
}

}  // namespace yolkmote
