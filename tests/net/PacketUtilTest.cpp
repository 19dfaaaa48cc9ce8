/*
 * Counts touches, drops and advertisement shows through DataStorage, UserDataWrapper and the
 * advertising managers, then checks which text lines PacketUtil puts into payloadExtra and when. A
 * second test checks which payload field each create function fills. The counters are shared by
 * the whole program, so the fixture sets the storage folder first and shuts the player and the
 * storage down after each test.
 */
#include "net/PacketUtil.h"

#include <gmock/gmock.h>

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/HouseAd.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "support/TestFolder.h"

using namespace yolkmote;
using testing::ElementsAre;

namespace {

class PacketUtilTest : public testing::Test {
 protected:
  PacketUtilTest() {
    runtime::folders().storage = folder_;
    DataStorage::changeUiidByTakeover("0123456789-0123456789-0123456789-012");
  }
  ~PacketUtilTest() override {
    UserDataWrapper::shutdown();
    DataStorage::shutdown();
  }

  // Creating packet 59 takes the counters along, so two calls in a row give different lists.
  static std::vector<std::string> takeExtras() {
    return orEmpty(PacketUtil::create(59)->payloadExtra);
  }

 private:
  TestFolder folder_;
};

TEST_F(PacketUtilTest, PacketsCarryWhatWasCounted) {
  const auto settings = [] { return DataStorage::getLocalData(); };
  // Index 0 rises three times and index 2 once, which gives the 3,0,1 of send_touch below; the
  // bonus 2 and the touch count 57 follow it.
  for (const int32_t index : {0, 0, 0, 2}) settings()->incrementPendingNum(index);
  settings()->addPendingBonusValue(2);
  EXPECT_FALSE(PacketUtil::create(10)->payloadExtra) << "nobody is logged in yet";

  auto player = std::make_shared<UserData>();
  player->sendTouchCount = 57;
  player->dropItemEvent = std::make_shared<TouchEventParam>();
  player->dropItemEvent->touchNum = 30;
  player->dropItemEvent->event = 768;
  UserDataWrapper::init(player);
  PacketUtil::alsoSend(houseAd::takeShows);
  EXPECT_FALSE(PacketUtil::create(10)->payloadExtra)
      << "another player may be about to log in";
  using Shows = std::map<int32_t, int32_t>;
  BannerAdvertisingManager::showTallowfinNum = 2;
  BannerAdvertisingManager::showTallowfinBannerNumMap = Shows{{7, 1}};
  // Two entries make two send_show_tfinter lines, one for each id.
  InterstitialAdvertisingManager::showTallowfinInterMap = Shows{{3, 1}, {4, 5}};
  EXPECT_THAT(takeExtras(), ElementsAre("send_touch:3,0,1-2-57-1", "send_drop:30,768,0,0",
                                        "send_show_tfbanner:2", "send_show_tfbanner_ids:7,1",
                                        "send_show_tfinter:3,1", "send_show_tfinter:4,5"));
  // Counters go once, events until they are over.
  EXPECT_THAT(takeExtras(), ElementsAre("send_drop:30,768,0,0"));
  UserDataWrapper::wrapper().removeDropItemEvent();
  EXPECT_FALSE(PacketUtil::create(59)->payloadExtra);
}

TEST_F(PacketUtilTest, PayloadsByShape) {
  const Value pair = Value::List{"a", "b"};
  EXPECT_EQ(PacketUtil::createWithInt(1, 5)->payloadInt, std::vector<int32_t>{5});
  // A list is spread over the payload objects here, so one element leaves payloadObj1 null, while
  // createWithIntAndObject below keeps the list whole in payloadObj0.
  const auto single = PacketUtil::createWithObject(1, Value::List{"a"});
  EXPECT_EQ(single->payloadObj0, Value("a"));
  EXPECT_TRUE(single->payloadObj1.isNull());
  EXPECT_EQ(PacketUtil::createWithIntAndArrayObject(1, {5}, pair)->payloadObj1, Value("b"));
  EXPECT_EQ(PacketUtil::createWithIntAndObject(1, {5}, pair)->payloadObj0, pair);
}

}  // namespace
