// What meets a player who comes home.
#include "data/compati/Friends.h"
#include "data/compati/ItemParam.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/EventPart.h"
#include "data/player/FriendPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "journeys/harness/OnPhone.h"
#include "journeys/harness/Sight.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;

namespace {

using HomeComing = Journey;

TEST_F(HomeComing, AllThatIsNewShowsInItsOrder) {
  startAtHome({{"friend", 0}});
  tap("friendButton");
  row("Mochi");
  order({{"mail", "message"},
         {"give", {ItemParam::KIND_RECIPE_NOTE, 7, 1}},
         {"deed", {0, 3}},
         {"lockCampaigns"},
         {"visited", "0"},
         {"hiding", 2}});
  UserDataWrapper::kitchenwarePart().addNewlyActivatedKitchenware(2);
  DataStorage::getLocalData()->incrementPendingFriendTouchEventCount(
      UserDataWrapper::friendPart().getFriendList().at(0)->encodedUid, 30);
  player().pushRankingGlobalPointRewardParam(UserDataWrapper::eventPart().getRankingIds().front(),
                                             0, {5000});
  onPhone::device().buy("yolkmote.metal.2");
  tap("roomButton");
  read("おてがみ");

  std::vector<std::string> dialogs;
  obliging::until(*this, "the friend's answer", [&] {
    // Between home and the menu's bars.
    if (const auto& stack = Engine::sceneStack(); stack.size() > 2) {
      const std::string name = sight::classNameOf(typeid(*stack[1]));
      if (dialogs.empty() || dialogs.back() != name) dialogs.push_back(name);
      EXPECT_FALSE(shows("hideYolkmote"));
    }
    return shows("messageGroup");
  });
  EXPECT_EQ(dialogs,
            (std::vector<std::string>{"AcquiredKitchenwareDialog", "AcquiredRecipeNoteDialog",
                                      "MissionRewardDialog", "LinkageAchievementDialog",
                                      "PresentMoneyAndFriendlyDialog", "AssistNoticeDialog",
                                      "AcquiredRankingTotalPointRewardDialog", "ItemsGetDialog"}));
  see("hideYolkmote");
}

TEST_F(HomeComing, AfterATalkAtTheWallTheArrowLeadsToHimWhoWasPlaced) {
  constexpr int32_t FROSTY = 27;  // has a picture in place of a skeleton
  startAtHome({{"cooking", {FROSTY, -5}}, {"chance", "offset:0,slip:0"}, {"quietMissions"}});
  tap("completedButton");
  order({{"notice", {NoticeFlagData::NOTICE_GACHA_INFO, NoticeFlagData::FLAG_SET}}});
  tap("kitchenwareButton");
  see("tapStart");
  tapAt(320, 610);
  see("tapStop");
  obliging::until(*this, "the talk", [] { return opened<GuideTalkPanel>() != nullptr; });
  obliging::until(*this, "its end", obliging::isFreeAtHome);
  tap("rightButton.ArrowButton");
  see("yolkmoteButton.image");
  EXPECT_EQ(player().getPlacedYolkmoteId(), FROSTY);
}

}  // namespace
