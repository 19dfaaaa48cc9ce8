/*
 * Covers the helpers for text, time, hashes and lists, mostly with tables of inputs and expected
 * results. The time tests replace the global clock and the TZ variable, which the fixture puts
 * back afterwards; the text and list tests need no setup.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "platform/runtime/Clock.h"
#include "util/ObjectUtil.h"
#include "util/StringUtil.h"

namespace yolkmote {
namespace {

using Texts = std::pair<std::string, std::string>;

TEST(StringUtil, Placeholders) {
  // A number may be used twice, and one without an argument stays as it is.
  EXPECT_EQ(StringUtil::format("%1 / %2, %1 %3", 3, "x"), "3 / x, 3 %3");
  // Placeholders are replaced in rising order. The %2 brought in by the first argument is
  // therefore still filled, while in the fourth case below a %1 brought in by the second argument
  // comes too late.
  EXPECT_EQ(StringUtil::format("%1", "%2", "x"), "x");
  // The ending (s) depends on the number before it: 1 drops it and 1,000 turns it into s. The one
  // inside an argument is left alone.
  EXPECT_EQ(StringUtil::format("%1: %2 day(s), %3 more coin(s)", "a(s)", 1, "1,000"),
            "a(s): 1 day, 1,000 more coins");
  EXPECT_EQ(StringUtil::format("%2", "x", "%1"), "%1");
  EXPECT_EQ(StringUtil::format("%1 %2 %3", 1.5, true, runtime::Value()), "1.5 true null");
}

TEST(StringUtil, Numbers) {
  const std::pair<double, const char*> grouped[] = {
      {1234567, "1,234,567"},       {-1234, "-1,234"},         {999, "999"}, {0, "0"},
      {1000000.25, "1,000,000.25"}, {1234.5678, "1,234.5,678"}};
  for (const auto& [number, text] : grouped)
    EXPECT_EQ(StringUtil::getNumStringCommas(number), text);
  EXPECT_EQ(StringUtil::decimalFormat("000", 7), "007");
  EXPECT_EQ(StringUtil::decimalFormat("000", 1234), "1234");
  EXPECT_EQ(StringUtil::decimalFormat("000", -5), "0-5");
}

TEST(StringUtil, TrimsEveryLine) {
  // The ideographic space U+3000 is trimmed like an ordinary one, and spaces between words stay.
  const Texts cases[] = {{"  a  ", "a"}, {"a \n b", "a\nb"},           {"a\n\nb", "ab"},
                         {"a b", "a b"}, {"\u3000玉子\u3000", "玉子"}, {" \n ", ""}};
  for (const auto& [text, trimmed] : cases) EXPECT_EQ(StringUtil::trim(text), trimmed) << text;
}

TEST(StringUtil, Searching) {
  EXPECT_EQ(StringUtil::replaceAll("a.b.c", ".", ""), "abc");
  // An empty search text puts the replacement between characters, not between UTF-8 bytes and not
  // at the ends.
  EXPECT_EQ(StringUtil::replaceAll("玉子", "", "-"), "玉-子");
  // The search text is a pattern, so the dot matches the first g. The index counts characters: as
  // bytes it would be 7.
  EXPECT_EQ(StringUtil::searchIgnoreCase("玉子 Egg", "e.g"), 3);
  EXPECT_EQ(StringUtil::searchIgnoreCase("ham", "egg"), -1);
  EXPECT_EQ(StringUtil::getTextNumLines("a\r\nb"), 2);
}

// ---- time ----------------------------------------------------------------------------------

/// Rules instead of names, so that no time-zone files are needed.
struct TimeZoneUtilTest : testing::Test {
  TimeZoneUtilTest() { runtime::installClock(&clock); }
  // The clock is a member, so it has to be uninstalled before it is destroyed. The zone is reset
  // as well, since it belongs to the whole process.
  ~TimeZoneUtilTest() override {
    unsetenv("TZ");
    tzset();
    runtime::installClock(nullptr);
  }
  static void moveTo(const char* zone) {
    setenv("TZ", zone, 1);
    // Makes the C library read the changed variable.
    tzset();
  }
  runtime::ManualClock clock;
};

TEST_F(TimeZoneUtilTest, SecondsSinceTheGameBegan) {
  // Parts of a second are cut off towards zero, so -1 gives 0 and -1500 gives -1.
  const std::pair<int64_t, int32_t> cases[] = {{0, 0}, {999, 0}, {1000, 1}, {-1, 0}, {-1500, -1}};
  for (const auto& [millis, secs] : cases)
    EXPECT_EQ(TimeZoneUtil::epochMillisToOffsetSecs(TimeZoneUtil::OFFSET_MILLIS + millis), secs);
  clock.setUnixMillis(TimeZoneUtil::OFFSET_MILLIS + 7000);
  EXPECT_EQ(TimeZoneUtil::epochMillisToOffsetSecs(), 7);
  EXPECT_EQ(TimeZoneUtil::offsetSecsToEpochMillis(1.5), 1262271601500.0);
}

TEST_F(TimeZoneUtilTest, DatesAreThoseOfTheDevice) {
  moveTo("UTC0");
  EXPECT_EQ(TimeZoneUtil::getDateTime(0), "2009-12-31 15:00:00");
  // In a POSIX zone rule the sign is reversed: JST-9 is nine hours ahead of UTC. Offset 0 is thus
  // midnight of New Year 2010 there.
  moveTo("JST-9");
  EXPECT_EQ(TimeZoneUtil::getDateTime(0), "2010-01-01 00:00:00");
  const int32_t march = 447498300;  // 2024-03-07 09:05, a Thursday
  EXPECT_EQ(TimeZoneUtil::getDateYYmmDD(march), "2024/3/7");
  EXPECT_EQ(TimeZoneUtil::getDateYYmmDDDoW(march), "2024-03-07-4");
  EXPECT_EQ(TimeZoneUtil::getDateHHmm(march), "09:05");
  // %1 is the month and %2 the day, so a translation may swap them.
  EXPECT_EQ(TimeZoneUtil::getDateMMdd(march, "%2.%1."), "7.3.");
  clock.setUnixMillis(TimeZoneUtil::OFFSET_MILLIS + 45);
  EXPECT_EQ(TimeZoneUtil::getCurrentDateTime(), "2010-01-01 00:00:00,045");
  // The argument is an offset from UTC in milliseconds and the device's zone plays no part.
  EXPECT_EQ(TimeZoneUtil::getTimeZoneDateTime(0), "2009-12-31 15:00:00,045");

  // Half an hour before the device's own summer time.
  moveTo("CET-1CEST,M3.5.0,M10.5.0/3");
  // This is 00:30 UTC, and nine hours more make 09:30. The device's clocks change at 01:00 UTC,
  // which must not shift the result.
  clock.setUnixMillis(1'711'845'000'000);
  EXPECT_EQ(TimeZoneUtil::getTimeZoneDateTime(9 * 3'600'000), "2024-03-31 09:30:00,000");
}

struct ZoneCase {
  const char *zone, *name;
  int64_t unixSeconds;
};

TEST_F(TimeZoneUtilTest, TheStandardZoneHasAName) {
  constexpr int64_t JANUARY = 1'705'000'000, JULY = 1'720'000'000;
  // The name comes from the standard offset and not from the abbreviation in the rule, hence PLT
  // for IST-5:30. An offset without a name is written out as GMT+1400. Summer time is ignored: New
  // York is EST in July too, and Sydney is AET in January.
  const ZoneCase cases[] = {{"JST-9", "JST", JULY},
                            {"UTC0", "UTC", JULY},
                            {"IST-5:30", "PLT", JULY},
                            {"XXX-14", "GMT+1400", JULY},
                            {"EST5EDT,M3.2.0,M11.1.0", "EST", JULY},
                            {"EST5EDT,M3.2.0,M11.1.0", "EST", JANUARY},
                            {"AEST-10AEDT,M10.1.0,M4.1.0/3", "AET", JANUARY}};
  for (const auto& [zone, name, seconds] : cases) {
    moveTo(zone);
    clock.setUnixMillis(seconds * 1000);
    EXPECT_EQ(TimeZoneUtil::getTimeZone(), name) << zone;
  }
}

TEST_F(TimeZoneUtilTest, Spans) {
  auto def = std::make_shared<GameDef>();
  def->dict = std::make_shared<DictDef>();
  // The unit is the letter after the dot, so before.d becomes "%1d".
  for (const char* key : {"before.d", "before.h", "before.m", "rest.d", "rest.h", "rest.m"})
    def->dict->uitext[std::string("common.") + key] =
        "%1" + std::string(1, *(strchr(key, '.') + 1));
  def->dict->uitext["common.before.many"] = "long ago";
  GameSetting::install(def);
  // 2678400 seconds are 31 days, where the count gives way to a fixed text. Below that the largest
  // whole unit is shown, rounded down, so 59 seconds are 0m.
  const std::pair<int32_t, const char*> before[] = {
      {2678400, "long ago"}, {2678399, "30d"}, {3600, "1h"}, {3599, "59m"}, {59, "0m"}};
  for (const auto& [secs, text] : before) EXPECT_EQ(TimeZoneUtil::getLastLoginTimeText(secs), text);
  // The remaining time has no such limit, and a negative one is cut towards zero: -90 seconds are
  // -1m.
  const std::pair<int32_t, const char*> rest[] = {
      {2678400, "31d"}, {86399, "23h"}, {0, "0m"}, {-90, "-1m"}};
  for (const auto& [secs, text] : rest) EXPECT_EQ(TimeZoneUtil::getRestTimeText(secs), text);
  // Replaces the texts made up above, because the setting is global.
  GameSetting::install(std::make_shared<GameDef>());
  clock.advance(3723004);
  EXPECT_EQ(TimeZoneUtil::getRuntimeElapsedTime(), "1:02:03.004");
}

// ---- hashes and lists ----------------------------------------------------------------------

runtime::Bytes bytes(size_t length) {
  runtime::Bytes bytes(length);
  for (size_t i = 0; i < length; ++i) bytes[i] = static_cast<uint8_t>(i * 7);
  return bytes;
}

TEST(ObjectUtil, FilesAreHashedWholeOrBySamples) {
  EXPECT_EQ(ObjectUtil::hashValueExt({}), 0);
  // Four bytes at a time form a big-endian number, and a short rest is filled with zeros: abc is
  // 0x61626300. Each further number is added to 31 times the hash so far, as the next line shows.
  EXPECT_EQ(ObjectUtil::hashValueExt({'a', 'b', 'c'}), 1633837824);
  EXPECT_EQ(ObjectUtil::hashValueExt({0, 0, 0, 2, 1}), 2 * 31 + 0x01000000);
  // One byte in the middle counts up to the limit, and beyond it only where a sample lies.
  for (const size_t length : {51200u, 60000u}) {
    auto changed = bytes(length);
    changed[13] ^= 1;
    EXPECT_EQ(ObjectUtil::hashValueExt(changed) == ObjectUtil::hashValueExt(bytes(length)), false)
        << "offset 12 is sampled";
    changed = bytes(length);
    changed[17] ^= 1;
    // Up to 51200 bytes the whole file counts. At 60000 offset 17 lies between the samples, so the
    // change goes unnoticed and the hashes are equal.
    EXPECT_EQ(ObjectUtil::hashValueExt(changed) == ObjectUtil::hashValueExt(bytes(length)),
              length > 51200);
  }
  // The same sum as Java's String.hashCode: 97 * 961 + 98 * 31 + 99.
  EXPECT_EQ(ObjectUtil::hashCode("abc"), 96354);
}

TEST(ObjectUtil, Lists) {
  // A missing key gives the place where it would be inserted, plus one and negated: 25 belongs at
  // index 2, so the result is -3.
  const std::pair<int32_t, int32_t> cases[] = {{20, 1}, {5, -1}, {25, -3}, {35, -4}};
  for (const auto& [key, index] : cases)
    EXPECT_EQ(ObjectUtil::binarySearch({10, 20, 30}, key), index);
  EXPECT_EQ(ObjectUtil::concatString(runtime::Value::List{1, "a"}), "{1},{a},");
}

}  // namespace
}  // namespace yolkmote
