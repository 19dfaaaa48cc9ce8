#include "data/compati/Mails.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "journeys/Journey.h"
#include "net/PacketUtil.h"
#include "scene/friend/FriendPresentListDialog.h"
#include "scene/home/HomeScene.h"
#include "scene/home/useful/UsefulListDialog.h"
#include "scene/info/ComicDialog.h"
#include "scene/ranking/AcquiredRankingTotalPointRewardDialog.h"
#include "scene/ranking/DeliverDialogs.h"
#include "scene/ranking/RankingRewardGetDialog.h"
#include "scene/ranking/RankingScene.h"
#include "scene/shop/ShopScene_Yolkmote.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/items/ItemDetailDialog.h"

namespace {

using namespace yolkmote;
using Words = TuvServletConstants;

constexpr int32_t TEAMS = 1, SINGLE = 2;

class Ranking : public Journey {
 protected:
  /// A veteran at home in a week of that ranking.
  void startInWeekOf(int32_t ranking) {
    startAtHome({{"quietMissions"}});
    if (UserDataWrapper::eventPart().getRankingIds().front() == ranking) return;
    quit();
    passTime(days(7));
    startAtHome({{"quietMissions"}});
  }
  void enter() {
    settle();
    if (player().lastHomeScrollPositionIsRight()) tap("leftButton.ArrowButton");
    tap("eventButton");
    arriveAt<RankingScene>();
    settle();
  }
  /// Steps through the points message and that many rewards of each kind.
  void collect(int32_t pointRewards, int32_t levelRewards, const std::string& picture) {
    arriveAt<LocalMessageDialog>();
    goBack();
    arriveAt<RankingRewardGetDialog>();
    look(picture + "-prize");
    while (pointRewards-- > 0) goBack();
    arriveAt<AcquiredRankingTotalPointRewardDialog>();
    look(picture + "-level");
    while (levelRewards-- > 0) goBack();
    leave<AcquiredRankingTotalPointRewardDialog>();
    settle();
  }
  std::ptrdiff_t presentsWith(const std::string& words) {
    const Value answer =
        ask("phone", PacketUtil::create(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS));
    return std::ranges::count_if(toRecords<SystemMailData>(answer.at(0)), [&](const auto& mail) {
      return mail->title.find(words) != std::string::npos;
    });
  }
};

TEST_F(Ranking, ADeliveryBringsPointsRewardsAndAPlaceOnce) {
  device.language = "en";
  startInWeekOf(TEAMS);
  enter();
  look("teams");
  tap("btnDeliver");
  look("list");
  tap("spDeliver8.button");
  tap("btnSub");
  EXPECT_EQ(textOf("spPts.lblPts"), "140");
  tap("btnAdd");
  tap("btnAdd");
  look("count");
  loseAnswers();
  doubleTap("btnDeliver");
  collect(2, 2, "teams");
  EXPECT_EQ(textOf("spDeliver8.lblNum"), "×0");
  EXPECT_EQ(textOf("spRank.lblRank"), "#10");
  goBack();
  leave<DeliverListDialog>();
  EXPECT_EQ(textOf("lblRestNext"), "125 to go");
  EXPECT_EQ(textOf("point"), "75/1,000");

  tap("btnRanking");
  look("records");
  read(player().getPlayerName());
  tap("btnTab1");
  look("places");
  read("#4 to #10");
  tap("btnTab2");
  look("points");

  order({{"player", idOf("rival")}, {"veteran"}});
  ask("rival", PacketUtil::createWithInt(Words::RANKING_DELIVER_ALL, TEAMS));
  restartAtHome();
  enter();
  EXPECT_EQ(textOf("lblPts"), "175");
  EXPECT_EQ(textOf("lblRank"), "#11");
  EXPECT_EQ(textOf("point"), "460/1,000");
  EXPECT_EQ(presentsWith("your points"), 2);
  EXPECT_EQ(presentsWith("everybody's points"), 2);
}

TEST_F(Ranking, DeliverAllAlsoTakesTheCreatureWithoutAPoster) {
  startInWeekOf(SINGLE);
  order({{"hold", {7, 12, 2}}});
  restartAtHome();
  enter();
  tap("btnDeliver");
  tap("btnAll");
  look("all");
  EXPECT_EQ(textOf("lblHas"), "27");
  tap("btnDeliver");
  collect(3, 2, "single");
  EXPECT_FALSE(opened<DeliverListDialog>());
  EXPECT_EQ(UserDataWrapper::yolkmotePart().getNumYolkmote(12), 0);
  EXPECT_EQ(textOf("lblPts"), "325");
  look("single");

  tap("btnSingleRanking");
  look("single-records");
  tap("btnTab1");
  look("single-places");
  tap(row("list", 2), "btnDetail");
  arriveAt<ItemDetailDialog>();
  goBack();
  leave<ItemDetailDialog>();
  goBack();
  tap("btnSingleReward");
  look("single-levels");
  tap("btnTab1");
  look("single-points");
  goBack();
  goBack();
  arriveAt<HomeScene>();
}

TEST_F(Ranking, APresentFromTheCountDialogLeavesOneFewerToDeliver) {
  startInWeekOf(TEAMS);
  order({{"friend", 0}});
  restartAtHome();
  enter();
  tap("btnUseful");
  arriveAt<UsefulListDialog>();
  goBack();
  tap("btnHowToPlay");
  arriveAt<ComicDialog>();
  goBack();
  tap("btnDeliver");
  tap("spDeliver8.button");
  tap("btnPresent");
  tap(row("Mochi"), "presentButton");
  tap("btnEgg");
  tap("btn0");
  until("the present to arrive",
        [] { return UserDataWrapper::yolkmotePart().getNumYolkmote(10) == 4; });
  for (run(1); !shows("lblHas") || opened<FriendPresentListDialog>(); run(1)) goBack();
  EXPECT_GT(logged("extra rpadd:,1,"), 0);
  EXPECT_EQ(textOf("lblHas"), "4");
  EXPECT_EQ(textOf("DeliverNumSelectDialog0.lblNum"), "4");
  goBack();
  leave<DeliverNumSelectDialog>();
  EXPECT_EQ(textOf("spDeliver8.lblNum"), "×4");

  tap("spDeliver2.button");
  tap("btnCook");
  leave<RankingScene>();
  settle();
}

TEST_F(Ranking, TheEndOfARoundTakesNothingAndMailsThePlace) {
  device.language = "en";
  startInWeekOf(TEAMS);
  enter();
  tap("btnDeliver");
  tap("spDeliver2.button");
  tap("btnDeliver");
  read("25 Delivery Points in The Great Egg Delivery!");
  goBack();
  leave<LocalMessageDialog>();
  tap("spDeliver8.button");
  reach("btnSub");
  passTime(days(7));
  tap("btnDeliver");
  arriveAt<LocalMessageDialog>();
  look("over");
  goBack();
  leave<DeliverNumSelectDialog>();
  EXPECT_EQ(UserDataWrapper::yolkmotePart().getNumYolkmote(10), 5);
  EXPECT_EQ(presentsWith("place 14"), 1);

  order({{"event", "closed"}});
  restartAtHome();
  enter();
  read("ranking.finished");
  look("finished");
  EXPECT_EQ(textOf("lblPts"), "0");
  EXPECT_FALSE(shows("btnDeliver") || shows("btnNextReward"));
  tap("btnGoShop");
  tap("btn0");
  arriveAt<ShopScene_Yolkmote>();
  settle();
}

TEST_F(Ranking, ABeginnerIsToldNotYetAndGoesHome) {
  startAtTitle({{"step", 7}, {"notices", 2}, {"quietMissions"}});
  logIn();
  arriveAt<HomeScene>();
  enter();
  read("ranking.yet.dialog.desc");
  goBack();
  arriveAt<HomeScene>();
}

}  // namespace
