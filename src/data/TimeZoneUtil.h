#pragma once

#include <cstdint>
#include <string>

#include "platform/runtime/Clock.h"

namespace yolkmote {

/// The game's time unit and its texts. "Offset seconds" are whole seconds since the game epoch,
/// 2010-01-01 00:00:00 at UTC+9; the server and the player data count in them.
class TimeZoneUtil {
 public:
  static constexpr int64_t OFFSET_MILLIS = 1262271600000, OFFSET_SECS = 1262271600;
  static constexpr int32_t MINUTE = 60, HOUR = 3600, DAY = 86400, MONTH = 2678400;

  /// 0 or less means now.
  static int32_t epochMillisToOffsetSecs(int64_t millis = 0);
  static double offsetSecsToEpochMillis(double offsetSecs) {
    return offsetSecs * 1000 + OFFSET_MILLIS;
  }
  static int32_t getServerTimeSec();
  static runtime::CalendarTime getDateInstance(int32_t secs);
  /// Now as the wall clock of the zone that lies `offset` milliseconds ahead of UTC.
  static runtime::CalendarTime getTimeZoneTime(int64_t offset);
  static int64_t getTimeZoneTimeInMillis(int64_t offset) { return runtime::unixMillis() + offset; }

  static std::string getDate(int32_t secs);      ///< 2024-03-07
  static std::string getDateTime(int32_t secs);  ///< 2024-03-07 09:05:00
  static std::string getDateYYmmDD(int32_t secs, const std::string& format = "%1/%2/%3");
  static std::string getDateYYmmDDDoW(int32_t secs, const std::string& format = "%1-%2-%3-%4");
  static std::string getDateMMdd(int32_t secs, const std::string& format = "%1/%2");
  static std::string getDateHHmm(int32_t secs, const std::string& format = "%1:%2");
  static std::string getCurrentDateTime();  ///< with milliseconds after a comma
  static std::string getCurrentDateTimeHHMMSS();
  static std::string getTimeZoneDateTime(int64_t offset);
  static std::string getTimeZoneDateTimeHHMMSS(int64_t offset);
  static std::string getMonthLabels(int32_t index);  ///< of month 0 to 11, else empty

  /// The machine's standard-time zone, as an abbreviation where there is one ("JST").
  static std::string getTimeZone();
  static bool isObservingDTS();
  static std::string getRuntimeElapsedTime();

  static std::string getLastLoginTimeText(int32_t elapsedSecs);
  static std::string getRestTimeText(int32_t restSecs);
};

}  // namespace yolkmote
