/*
 * Checks how log lines are composed and which of them are posted. The Logger tests catch lines
 * through a hook set with setPost; the trace tests let the engine post through FakeHttp and read
 * the lines back from the request forms.
 */
#include "util/Logger.h"

#include <gmock/gmock.h>

#include "support/EngineTest.h"
#include "support/FakeHttp.h"

namespace yolkmote {
namespace {

TEST(Logger, FillsPlaceholdersAndAppendsTheRest) {
  struct Case {
    const char* format;
    std::vector<std::string> args;
    const char* message;
  };
  // A placeholder without an argument stays, and spare arguments are appended after a space. A
  // placeholder that an argument brings along is filled by the next one, as in the last case.
  const Case cases[] = {
      {"a {} b {}", {"1"}, "a 1 b {}"}, {"a", {"1", "2"}, "a 1 2"}, {"{}", {"<{}>", "x"}, "<x>"}};
  for (const Case& c : cases) EXPECT_EQ(Logger::fill(c.format, c.args), c.message);
}

TEST(Logger, PostsWhatMattersWithItsHead) {
  std::vector<std::string> posted;
  Logger::setPost([&](const std::string& line) { posted.push_back(line); });
  Logger::setUid([] { return 1234; });
  Logger::debug("quiet");
  Logger::info("shown {}", 1);
  Logger::error("failed", std::runtime_error("broken"));
  Logger::info("a box of", "eggs " + std::string(5000, 'x'));
  // The hook refers to a local vector, so it must be removed before the test ends.
  Logger::setPost({});
  Logger::setUid({});
  // The debug line is not posted.
  ASSERT_EQ(posted.size(), 3u);
  EXPECT_THAT(posted[0], testing::EndsWith("] [INFO] [u:1234] [v:] [p:-1]\tshown 1"));
  EXPECT_THAT(posted[1], testing::EndsWith("\tfailed std::runtime_error: broken"));
  EXPECT_LT(posted[2].size(), 4200u);
  EXPECT_THAT(posted[2], testing::EndsWith("xxx… (5005 bytes)"));
}

/// The lines that the engine posts as error traces.
struct TracesTest : EngineTest {
  std::vector<std::string> posted() const {
    std::vector<std::string> lines;
    for (const auto& call : http.calls()) {
      for (const auto& [name, value] : call->request().form) {
        if (name == "log") lines.push_back(value);
      }
    }
    return lines;
  }
  FakeHttp http;
};

TEST_F(TracesTest, AreSentOnceAndErrorsThreeTimesAtMost) {
  // The first three calls use up the limit, but the second a is a repetition and isn't sent. That
  // leaves a and b.
  for (const char* text : {"a", "a", "b", "c", "d"}) Engine::traceLog(std::runtime_error(text));
  EXPECT_EQ(posted().size(), 2u) << "the repeated one counts as well";
  const std::string head(100, 'x');
  Engine::traceLog(head + "1", "{a},{1},");
  // Texts still go out after the errors have reached their limit. This one equals the last in its
  // first 100 characters and counts as a repetition.
  Engine::traceLog(head + "2");
  ASSERT_EQ(posted().size(), 3u);
  EXPECT_EQ(posted().back(), head + "1\n{a},{1},");
}

TEST_F(TracesTest, BrokenAssumptionsAreReportedOrThrown) {
  Engine::assertWithTraceLog(true);
  Engine::assertWithTraceLog(false, {"egg", 3});
  ASSERT_EQ(posted().size(), 1u);
  EXPECT_THAT(posted()[0], testing::EndsWith("Assertion failed\n{egg},{3},"));
  EXPECT_NO_THROW(Engine::assertWithError(true));
  EXPECT_THROW(Engine::assertWithError(false), std::runtime_error);
}

}  // namespace
}  // namespace yolkmote
