#include <filesystem>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "platform/runtime/Files.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"

using namespace yolkmote;

namespace {

class Language : public Journey {
 protected:
  void chooseAtTitle(const char* name) {
    tap("btnLocale");
    tap(read(name));
    tap("btn0");
  }
  /// From now on the server's master data are in Japanese only.
  void publishWithoutEnglish() {
    const std::string next = folder() + "/next";
    std::filesystem::create_directory(next);
    std::filesystem::copy("build/package/server", next + "/server",
                          std::filesystem::copy_options::recursive);
    const runtime::Folder packaged("build/package"), package(next);
    const auto def = GameSetting::decode(*packaged.read("rsrc/setting/0.dat"));
    def->initDict->others["langs"] = "ja";
    ByteWriter out;
    CompatibleDataIO::write(out, def);
    package.write("rsrc/setting/0.dat", out.take());
    server.order({{"publish", next}});
  }
};

TEST_F(Language, WhoPlaysInOneThatIsGoneGoesOnInAnother) {
  device.language = "en";
  startAtTitle({{"veteran"}, {"hiding", "0"}});
  publishWithoutEnglish();
  const auto title = opened<TitleScene>();
  logIn();
  until("a title in another language", [&] { return opened<TitleScene>() != title; });
  EXPECT_EQ(Engine::getLocale(), "ja");
  logIn();
  arriveAt<HomeScene>();
  restartAtHome();
  EXPECT_EQ(Engine::getLocale(), "ja");
}

TEST_F(Language, IsAskedForAgainAtTheStart) {
  device.language = "en";
  startAtTitle({{"veteran"}, {"hiding", "0"}});
  quit();
  publishWithoutEnglish();
  restartAtTitle();
  EXPECT_EQ(Engine::getLocale(), "ja");
  logIn();
  arriveAt<HomeScene>();
}

TEST_F(Language, AQuestionThatGoesWithTheLastOneLeavesNoRequest) {
  startAtHome();
  tap("menuButton");
  tap(row("list", 7), "button");
  arriveAt<TitleScene>();
  loseAnswers(100);
  loseFocus();
  run(1);
  regainFocus();
  run(15);
  http.delay = 2;
  chooseAtTitle("English");
  read("message.connection.error");
  until("the new language", [] { return !shows("btn0"); });
  http.delay = 0;
  order({{"lose", 0}});
  logIn();
  tap("btnClose");
  arriveAt<HomeScene>();
}

TEST_F(Language, ChangesThoughTheCacheCantBeEmptied) {
  startAtTitle();
  runtime::folders().cache.write("rsrc/old.png", {});
  announce("Permission denied");
  lockDisk();
  chooseAtTitle("English");
  read("Transfer");
  freeDisk();
}

TEST_F(Language, ADownloadThatIsGivenUpLeavesNothingOfTheLastOne) {
  startAtTitle();
  tap("btnLocale");
  tap(read("English"));
  see("btn0");
  stopServer();
  tap("btn0");
  tap("%dialog.button.totitle");
  arriveAt<TitleScene>();
  read("Transfer");
  look("given-up");
  server.start();
  logIn();
  tap("btnClose");
  see("btn_yes");
}

}  // namespace
