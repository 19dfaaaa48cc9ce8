#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/title/CautionScene.h"
#include "scene/title/TitleScene.h"
#include "support/Pictures.h"

namespace {

struct Start {
  const char *phone, *language, *name;  ///< the language's own
};

class LaunchTest : public Journey, public testing::WithParamInterface<Start> {
 protected:
  LaunchTest() : Journey({.phone = GetParam().phone}) {}

  void take(const std::string& what) {
    takePicture(std::string("launch-") + GetParam().phone + "-" + GetParam().language + "-" + what);
  }
};

TEST_P(LaunchTest, FromTheFirstStartHome) {
  launch();
  tap(read(GetParam().name));
  read("はい");
  run(0.5);
  take("0-language");
  tap("btn0");
  if (device.phone != "ios") {
    see("logoGroup");
    run(1);
    take("1-logo");
  }
  see("spCaution");
  run(1);
  take("2-caution");
  arriveAt<yolkmote::TitleScene>();
  EXPECT_EQ(yolkmote::Engine::getLocale(), GetParam().language);
  run(4);
  take("3-title");
  tap("imgTap");
  arriveAt<yolkmote::HomeScene>();
  run(2);
  take("4-home");
}

INSTANTIATE_TEST_SUITE_P(
    AllPhones, LaunchTest,
    testing::Values(Start{"none", "ja", "日本語"}, Start{"none", "en", "English"},
                    Start{"android", "ja", "日本語"}, Start{"android", "en", "English"},
                    Start{"ios", "ja", "日本語"}, Start{"ios", "en", "English"}),
    [](const auto& start) { return std::string(start.param.phone) + "_" + start.param.language; });

}  // namespace
