/*
 * Checks how a push token is asked for, waited for, remembered and passed to the server, and how
 * notices are read. A test asks through PushNotificationManager or the Engine and plays the
 * phone's answer, with time running in between. The token is static state, so the fixtures reset
 * it before a test begins.
 */
#include "common/PushNotificationManager.h"

#include <gmock/gmock.h>

#include "common/NativeExtensions.h"
#include "extensions/PushNotificationEvent.h"
#include "support/EngineTest.h"
#include "support/FakeSession.h"
#include "support/ScriptedPhone.h"

using namespace yolkmote;
using runtime::always;
using runtime::Value;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The engine takes its extensions from the phone, so the phone comes first.
struct Android {
  ScriptedPhone phone{phone::Platform::ANDROID, {"PushNotificationExtension"}};
};
// Bases are built in the order they are listed, so Android must stand before EngineTest for the
// phone to exist when the engine starts.
class AndroidTokenTest : protected Android, public EngineTest {
 protected:
  AndroidTokenTest() : EngineTest(640, 1136, 1) { PushNotificationManager::resetPushToken(); }

  void ask() {
    PushNotificationManager::registerToken(
        always([this](const std::string& token) { tokens.push_back(token); }));
  }

  std::vector<std::string> tokens;
};

TEST_F(AndroidTokenTest, ATokenInTimeIsKept) {
  ask();
  run(1.5);
  EXPECT_FALSE(PushNotificationManager::hasPushToken());
  phone.report("TOKEN_SUCCESS", "token");
  // 2.5 seconds have passed since the question, more than the wait allows, and the list below
  // shows that no empty answer follows the token.
  run(1);
  ask();  // answered from memory
  EXPECT_THAT(tokens, ElementsAre("token", "token"));
}

TEST_F(AndroidTokenTest, ALateTokenIsDropped) {
  ask();
  // A failure isn't passed on at once; the listener gets its empty answer when the wait is over.
  // At 1.9 seconds nothing has come, at 2.1 it has.
  phone.report("TOKEN_FAIL", "reason");
  run(1.9);
  EXPECT_THAT(tokens, IsEmpty());
  run(0.2);
  EXPECT_THAT(tokens, ElementsAre(""));
  // The empty answer counts as having a token here, yet the next ask() still turns to the phone.
  EXPECT_TRUE(PushNotificationManager::hasPushToken());
  phone.report("TOKEN_SUCCESS", "late");
  EXPECT_THAT(tokens, ElementsAre(""));
  ask();
  phone.report("TOKEN_SUCCESS", "token");
  EXPECT_THAT(tokens, ElementsAre("", "token"));
}

TEST_F(AndroidTokenTest, TheServerGetsATokenUntilItHasTakenIt) {
  FakeSession server;
  server.login();
  int32_t checks = 0;
  // Plays one check with the phone's answer and tells whether a request went out to the server.
  const auto check = [&](const std::string& token) {
    const size_t before = server.http.calls().size();
    Engine::checkPushToken(always([&] { ++checks; }));
    phone.report("TOKEN_SUCCESS", token);
    return server.http.calls().size() > before;
  };
  EXPECT_FALSE(check(""));
  EXPECT_TRUE(check("token"));
  // An answer of null leaves the token unsent in the program's eyes, so the next check sends it
  // again; the list further down settles it.
  server.answer(nullptr);  // not taken
  EXPECT_TRUE(check("token"));
  server.answer(Value::List());
  EXPECT_FALSE(check("token"));
  EXPECT_TRUE(PushNotificationManager::hasPushToken());
  EXPECT_FALSE(check("another")) << "it isn't asked for again";
  // The callback comes once per check, whether or not something was sent.
  EXPECT_EQ(checks, 5);
}

struct Ios {
  ScriptedPhone phone{phone::Platform::IOS, {}};
};
// Ios stands first for the same reason as Android above. No extension is offered: the token
// arrives through noticeToken().
class IosTokenTest : protected Ios, public EngineTest {
 protected:
  IosTokenTest() : EngineTest(640, 1136, 0) { PushNotificationManager::resetPushToken(); }
};

TEST_F(IosTokenTest, TheSystemGivesTheToken) {
  std::string heard;
  PushNotificationManager::registerToken(always([&](const std::string& token) { heard = token; }));
  phone.noticeToken("token");
  EXPECT_EQ(heard, "token");
}

TEST(PushStatus, ANoticeBringsItsParametersUnlessTheyAreNoJson) {
  const auto parameters = [](const char* level) {
    return PushNotificationEvent::fromStatus("COMING_FROM_NOTIFICATION", level)->parameters;
  };
  EXPECT_EQ(parameters(R"({"id": 3})")["id"].asInt(), 3);
  // Broken JSON still gives an event, with null parameters; a code that isn't known gives no
  // event.
  EXPECT_TRUE(parameters("{").isNull());
  EXPECT_FALSE(PushNotificationEvent::fromStatus("OTHER", ""));
}

}  // namespace
