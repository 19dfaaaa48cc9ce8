#include "common/PushNotificationManager.h"

#include <gmock/gmock.h>

#include "common/NativeExtensions.h"
#include "support/EngineTest.h"
#include "support/ScriptedPhone.h"

using namespace yolkmote;
using runtime::always;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The engine takes its extensions from the phone, so the phone comes first.
struct Android {
  ScriptedPhone phone{phone::Platform::ANDROID, {"PushNotificationExtension"}};
};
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
  run(1);
  ask();  // answered from memory
  EXPECT_THAT(tokens, ElementsAre("token", "token"));
}

TEST_F(AndroidTokenTest, ALateTokenIsDropped) {
  ask();
  phone.report("TOKEN_FAIL", "reason");
  run(1.9);
  EXPECT_THAT(tokens, IsEmpty());
  run(0.2);
  EXPECT_THAT(tokens, ElementsAre(""));
  EXPECT_TRUE(PushNotificationManager::hasPushToken());
  phone.report("TOKEN_SUCCESS", "late");
  EXPECT_THAT(tokens, ElementsAre(""));
  ask();
  phone.report("TOKEN_SUCCESS", "token");
  EXPECT_THAT(tokens, ElementsAre("", "token"));
}

struct Ios {
  ScriptedPhone phone{phone::Platform::IOS, {}};
};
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

}  // namespace
