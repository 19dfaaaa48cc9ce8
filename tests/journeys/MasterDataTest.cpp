#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "journeys/Journey.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"

namespace {

using yolkmote::GameSetting;

/// The server gets newer master data at different moments of the player's day.
class MasterDataTest : public Journey {
 protected:
  void publish(int32_t version) { server.order({{"version", std::to_string(version)}}); }
  static int32_t version() { return GameSetting::def().version; }
};

TEST_F(MasterDataTest, newerDataArrivesAtTheStartAtTheLoginAndInTheGame) {
  startAtTitle({{"veteran"}});
  const int32_t packaged = version();

  publish(packaged + 1);
  run(4);
  tap("imgTap");
  arriveAt<yolkmote::HomeScene>();
  EXPECT_EQ(version(), packaged + 1);

  publish(packaged + 2);
  yolkmote::HttpConnector::main().sendRequest(
      yolkmote::PacketUtil::createWithInt(yolkmote::TuvServletConstants::GENERAL_PING, 0));
  until("the reload", [&] { return version() == packaged + 2; });
  settle();

  publish(packaged + 3);
  launch();
  arriveAt<yolkmote::TitleScene>();
  EXPECT_EQ(version(), packaged + 3);
  // Without a server, the newest copy is still there.
  quit();
  stopServer();
  GameSetting::install(std::make_shared<yolkmote::GameDef>());
  launch();
  arriveAt<yolkmote::TitleScene>();
  EXPECT_EQ(version(), packaged + 3);
}

}  // namespace
