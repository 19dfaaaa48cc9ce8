/*
 * Gives the program its time, calendar conversions and random numbers. Callers reach the time
 * through clock(), which prefers the installed clock and falls back to a machine clock made on
 * first use. The conversions work on the instant they are given and read no clock. The installed
 * pointer and the random engine are shared by the whole program, without a lock.
 */
#include "platform/runtime/Clock.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <random>

namespace runtime {

namespace {

class MachineClock : public Clock {
 public:
  uint32_t timer() const override {
    using namespace std::chrono;
    // Cutting to 32 bits makes the count start again from 0 after about 49.7 days.
    return static_cast<uint32_t>(duration_cast<milliseconds>(steady_clock::now() - start_).count());
  }
  int64_t unixMillis() const override {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
  }

 private:
  // A steady clock, so that setting the machine's time doesn't make timer() jump.
  const std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};

const Clock* installed = nullptr;

// An instant of -1 gives second -1, to which localTime() adds 999 milliseconds.
std::tm localFields(int64_t unixMillis) {
  // Rounds down, so that instants before 1970 keep their fields.
  const std::time_t seconds = (unixMillis - ((unixMillis % 1000) + 1000) % 1000) / 1000;
  std::tm fields{};
  localtime_r(&seconds, &fields);
  return fields;
}

std::mt19937& generator() {
  static std::mt19937 engine{std::random_device{}()};
  return engine;
}

}  // namespace

const Clock& clock() {
  static const MachineClock machine;
  return installed ? *installed : machine;
}

void installClock(const Clock* clock) {
  installed = clock;
}

CalendarTime localTime(int64_t unixMillis) {
  const std::tm fields = localFields(unixMillis);
  return {fields.tm_year + 1900, fields.tm_mon + 1,
          fields.tm_mday,        fields.tm_wday,
          fields.tm_hour,        fields.tm_min,
          fields.tm_sec,         static_cast<int32_t>(((unixMillis % 1000) + 1000) % 1000)};
}

std::string stampText(const CalendarTime& time) {
  char text[96];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d,%03d", time.year, time.month,
                time.day, time.hours, time.minutes, time.seconds, time.millis);
  return text;
}

int32_t zoneOffsetMinutes(int64_t unixMillis) {
  return static_cast<int32_t>(localFields(unixMillis).tm_gmtoff / 60);
}

int64_t fromLocalTime(const CalendarTime& time) {
  std::tm fields{};
  fields.tm_year = time.year - 1900;
  fields.tm_mon = time.month - 1;
  fields.tm_mday = time.day;
  fields.tm_hour = time.hours;
  fields.tm_min = time.minutes;
  fields.tm_sec = time.seconds;
  // Negative lets mktime find out whether daylight saving time holds at that date.
  fields.tm_isdst = -1;
  return static_cast<int64_t>(std::mktime(&fields)) * 1000 + time.millis;
}

double random() {
  // The engine gives at most 4294967295, so the quotient stays below 1.
  return generator()() / 4294967296.0;
}

void seedRandom(uint32_t seed) {
  generator().seed(seed);
}

}  // namespace runtime
