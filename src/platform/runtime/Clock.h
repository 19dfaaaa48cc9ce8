#pragma once

#include <cstdint>
#include <string>

namespace runtime {

/// Where the time of the whole program comes from. Tests install one that they move by hand.
class Clock {
 public:
  virtual ~Clock() = default;
  /// Milliseconds since the start of the program; wraps, so compare by difference.
  virtual uint32_t timer() const = 0;
  /// Milliseconds since 1970.
  virtual int64_t unixMillis() const = 0;
};

/// The clock in force: the machine's, unless another was installed.
const Clock& clock();
/// Null brings back the machine's clock. The caller keeps the clock alive.
void installClock(const Clock* clock);

inline uint32_t getTimer() {
  return clock().timer();
}
inline int64_t unixMillis() {
  return clock().unixMillis();
}

/// A clock that stands still until it is moved.
class ManualClock : public Clock {
 public:
  uint32_t timer() const override { return static_cast<uint32_t>(elapsed_); }
  int64_t unixMillis() const override { return start_ + elapsed_; }
  void advance(int64_t millis) { elapsed_ += millis; }
  void setUnixMillis(int64_t millis) { start_ = millis - elapsed_; }

 private:
  int64_t start_ = 1'700'000'000'000;
  int64_t elapsed_ = 0;
};

struct CalendarTime {
  int32_t year, month, day;  ///< month and day from 1
  int32_t weekday;           ///< 0 is Sunday
  int32_t hours, minutes, seconds, millis;
};

/// Fields of an instant in the machine's time zone, and the zone's offset from UTC at that instant.
CalendarTime localTime(int64_t unixMillis);
int32_t zoneOffsetMinutes(int64_t unixMillis);
/// "2010-01-31 09:05:00,045"
std::string stampText(const CalendarTime& time);
/// The instant of fields in the machine's time zone; fields may overflow ("32nd of January").
int64_t fromLocalTime(const CalendarTime& time);

/// Uniform in [0, 1). Tests seed it.
double random();
void seedRandom(uint32_t seed);

}  // namespace runtime
