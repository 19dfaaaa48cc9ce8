#include "data/GameSetting.h"
#include "data/compati/Friends.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/Journey.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Files.h"
#include "scene/profile/AvatarSelectDialog.h"
#include "scene/profile/InventoryScene.h"
#include "scene/profile/MorePresentLogDialog.h"
#include "scene/profile/OwnPresentLog.h"
#include "scene/profile/ProfileScene.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

template <class Base>
class OnHisPage : public Base {
 protected:
  void openProfile() {
    this->tap("profileButton");
    this->template arriveAt<ProfileScene>();
    this->settle();
  }
  /// As another player finds him.
  Ptr<UserProfileData> seenByOthers() {
    this->order({{"player", this->idOf("other")}, {"veteran"}});
    const auto search = PacketUtil::createWithObject(Words::FRIEND_SEARCH, player().getFriendKey());
    return this->ask("other", search).at(0).template as<UserProfileData>();
  }
};

using ProfilePage = OnHisPage<Journeys>;
ON_BOTH_PHONES(ProfilePage);
using Profile = OnHisPage<Journey>;

TEST_P(ProfilePage, AnAvatarArrivesThoughTheAnswerIsSlow) {
  startAtHome({{"give", {12, 5, 1}}, {"want", {0, 2}}, {"want", {1, 7}}});
  openProfile();
  look("page");
  tap("copyToClipboard");
  read("profile.message.clipboard.desc");
  EXPECT_EQ(runtime::device::clipboardText(), player().getFriendKey());
  goBack();

  tap("avatarButton");
  tap("btn_decide");
  leave<AvatarSelectDialog>();
  EXPECT_EQ(sent(Words::PROFILE_SET_AVATAR), 0);
  tap("avatarButton");
  tap(row("dialogSprite.list", 3), "button");
  look("avatars");
  const auto inventory = see("inventoryButton");
  http.delay = 4;
  tap("btn_decide");
  run(1.5);
  pressBack();
  tap(inventory);
  http.delay = 0;
  settle();
  run(1);
  EXPECT_TRUE(opened<ProfileScene>());
  EXPECT_EQ(player().getCurrentAvatar(), 5);
  EXPECT_EQ(seenByOthers()->avatar, 5);
}

TEST_F(Profile, ABeginnerIsToldWhenThingsOpen) {
  startAtTitle({{"step", 7}, {"notices", 2}});
  logIn();
  openProfile();
  look("locked");
  for (const char* button :
       {"avatarButton", "btnName", "btnComment", "shareButton", "friendButton"}) {
    tap(button);
    read("レベル5");
    goBack();
  }
}

TEST_P(ProfilePage, EachPresentIsLoggedOnce) {
  startAtHome({{"given", {0, 1}},
               {"given", {1, 2}},
               {"given", {13, 3}},
               {"given", {2, 6}},
               {"given", {2, 18}},
               {"quietMissions"}});
  for (int32_t visit = 0; visit < 3; ++visit) {
    if (visit > 0) goBack();
    if (visit == 2) closeSessions();
    openProfile();
    EXPECT_EQ(player().getPresentLogs().size(), 5);
  }
  look("log");
  tap(row("list", 4), "button");
  arriveAt<MorePresentLogDialog>();
  look("full-log");

  tap(row("MorePresentLogDialog.list", 0), "detailButton");
  tap("FriendDetailDialog.roomButton");
  tap("goBackButton");
  arriveAt<ProfileScene>();
  tap(row("list", 1), "detailButton");
  tap("removeButton");
  tap("btn0");
  until("his two presents are gone", [] { return presentsFromFriends().size() == 3; });
  run(2);
  EXPECT_EQ(textOf(see(row("list", 1), "name")), presentsFromFriends()[0]->playerName);
}

TEST_F(Profile, OthersSeeHisNameCommentAndNetworkPicture) {
  startAtHome({{"linked", {1, 42}}});
  const Bytes picture = *runtime::folders().package.read("rsrc/avatar/avatar-6.png");
  DataStorage::getLocalData()->setSnsImageByteArray(1, picture, true);
  openProfile();
  tap("shareButton");
  read("profile.caution.0want");
  goBack();
  tap("btnName");
  for (const auto& [name, refusal] :
       std::map<std::string, std::string>{{"a<b", "nameinput.errorcode.invalid"},
                                          {"a", "nameinput.errorcode.zero"},
                                          {"idiot", "%openingScene.wrong.playerName"}}) {
    type("nameInput", name);
    tap("btn_back");
    read(refusal);
    goBack();
  }
  type("nameInput", "ぷりん");
  doubleTap("btn_back");
  until("the name has changed", [&] { return says("ぷりん") && !shows("nameInput"); });
  EXPECT_EQ(sent(Words::PROFILE_NAME), 4);
  tap("btnComment");
  tap(row("CommentSelectDialog.list", 2), "button");
  tap("btn_decide");
  tap("avatarButton");
  tap(row("AvatarDialog.list", 0), "button");
  look("network-choice");
  tap("btn_decide");
  see("avatarButton.imgSns");
  look("network-picture");
  EXPECT_EQ(textOf("comment"), GameSetting::getComment(3));

  const auto seen = seenByOthers();
  EXPECT_EQ(seen->playerName, "ぷりん");
  EXPECT_EQ(seen->comment, 3);
  EXPECT_EQ(seen->snsProfileImage, picture);
}

TEST_P(ProfilePage, TheInventoryListsWhatIsHeld) {
  startAtHome({{"give", {2, 0, 1234}},
               {"give", {3, 0, 56}},
               {"hold", {0, 0, 654321}},
               {"give", {14, 0, 7000}},
               {"hold", {8, 2, 0}},
               {"hold", {8, 3, 99999}}});
  openProfile();
  tap("inventoryButton");
  arriveAt<InventoryScene>();
  for (const auto& [name, amount] : std::map<std::string, std::string>{{"charge", "1,234"},
                                                                       {"free", "300"},
                                                                       {"sub", "56"},
                                                                       {"lblYpCharge", "7,000"},
                                                                       {"lblYpFree", "654,321"}}) {
    EXPECT_EQ(textOf(name), amount);
  }
  look("purse");
  tap("btn_tab2");
  look("stamps");
  tap("btn_tab1");
  EXPECT_EQ(textOf(see(row("list", 1), "num")), "99999");
  look("items");
  tap(row("list", 0), "button");
  tap("useButton");
  tap("btn0");
  until("the item is used", [&] { return textOf(see(row("list", 0), "num")) == "4"; });
  goBack();
  arriveAt<ProfileScene>();
}

}  // namespace
