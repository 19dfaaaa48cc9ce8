#include "data/compati/OwnedData.h"
#include "data/compati/UserData.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"

namespace {

/// New players who call the server by this name have everything.
std::string asVeteran(const std::string& url) {
  return "http://veterans.localhost" + url.substr(url.rfind(':'));
}

using Launch = Journeys;
ON_DEVICES(Launch, Device{"none", "ja"}, Device{"android", "en"}, Device{"ios", "ja"});

TEST_P(Launch, FromTheFirstStartHome) {
  // The phone's own language is Japanese.
  const std::string language = std::exchange(device.language, "ja");
  device.options = {"--server", asVeteran(server.url())};
  launch();
  tap(read(language == "ja" ? "日本語" : "English"));
  read("はい");
  look("0-language");
  tap("btn0");
  device.language = language;
  if (device.phone != "ios") {
    see("logoGroup");
    look("1-logo");
  }
  see("spCaution");
  tolerate("spCaution", "the notice is in both languages");
  look("2-caution");
  // A touch leads on, once there was time to read.
  tapAt(320, 500);
  run(2);
  EXPECT_TRUE(shows("spCaution"));
  run(1);
  tapAt(320, 500);
  run(0.6);
  EXPECT_FALSE(shows("spCaution"));
  arriveAt<yolkmote::TitleScene>();
  EXPECT_EQ(yolkmote::Engine::getLocale(), language);
  run(4);
  look("3-title");
  logIn();
  // Any language but Japanese begins with a download.
  if (language != "ja") tap("btnClose");
  arriveAt<yolkmote::HomeScene>();
  look("4-home");
}

using FirstStart = Journey;

TEST_F(FirstStart, WhoComesByTheVeteransNameHasEverything) {
  device.options = {"--server", asVeteran(server.url())};
  launch();
  tap(read("日本語"));
  tap("btn0");
  logIn();
  arriveAt<yolkmote::HomeScene>();
  look("veteran");
  const auto record = serverRecord();
  for (const auto& [id, def] : yolkmote::GameSetting::def().yolkmoteMap)
    EXPECT_GT(record->yolkmoteMap.at(id)->count, 0) << id;
}

TEST_F(FirstStart, ALanguageWithoutTextsGetsEnglish) {
  device.language = "ko_KR.UTF-8";
  launch();
  read("English");
  EXPECT_EQ(yolkmote::Engine::getLocale(), "en");
}

TEST_F(FirstStart, MaintenanceIsToldInWords) {
  announce("error response");
  server.order({{"maintenance", "1"}});
  launch();
  read("メンテナンス中です");
}

}  // namespace
