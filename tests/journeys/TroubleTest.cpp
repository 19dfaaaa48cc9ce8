#include "data/GameSetting.h"
#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"
#include "support/Pictures.h"

using yolkmote::Engine;
using yolkmote::GameSetting;
using yolkmote::HomeScene;
using yolkmote::TitleScene;

namespace {

/// What goes wrong between the start and the home screen, and how the player gets there all the
/// same.
class TroubleTest : public Journey {};

TEST_F(TroubleTest, TheServerIsDownAtFirst) {
  server.stop();
  launch();
  tap(read("日本語"));
  tap(read("はい"));
  read("サーバーにつながりませんでした");
  run(0.5);
  takePicture("trouble-0-no-server");
  tap("btn0");
  see("close");
  run(0.5);
  takePicture("trouble-1-maintenance-page");
  tap("close");
  read("サーバーにつながりませんでした");
  server.start();
  tap("btn1");
  see("logoGroup");
}

TEST_F(TroubleTest, MasterDataGrowsOldAndTheServerForgetsThePlayer) {
  server.order({{"version", "7"}});
  goToTitle();
  EXPECT_EQ(GameSetting::def().version, 7);
  server.order({{"version", "8"}});
  tap("imgTap");
  arriveAt<HomeScene>();
  EXPECT_EQ(GameSetting::def().version, 8);

  quit();
  server.stop();
  std::filesystem::remove_all(folder.place() + "/server/players");
  server.start();
  server.order({{"version", "8"}});
  launch();
  arriveAt<TitleScene>();
  EXPECT_EQ(GameSetting::def().version, 8);
  tap("imgTap");
  arriveAt<HomeScene>();
}

TEST_F(TroubleTest, MaintenanceAndThenAnotherLanguage) {
  goToTitle();
  server.order({{"maintenance", "1"}});
  tap("imgTap");
  read("メンテナンス中です");
  tap("btn0");
  see("close");
  tap("close");
  // A new title, whose player is not logged in.
  server.order({{"maintenance", "0"}});
  see("btnLocale");

  tap("btnLocale");
  tap(read("English"));
  server.stop();
  tap("btn0");
  read("ダウンロードできませんでした");
  run(0.5);
  takePicture("trouble-2-no-download");
  server.start();
  tap("btn0");
  until("the English title", [] { return Engine::getLocale() == "en"; });
  arriveAt<TitleScene>();
  read("Transfer");
  tap("imgTap");
  arriveAt<HomeScene>();
}

}  // namespace
