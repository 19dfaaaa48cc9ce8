// The rows of the friend scene: a player, and the way to the social networks.

#include "data/TimeZoneUtil.h"
#include "data/compati/UserData.h"
#include "engine/Engine.h"
#include "scene/friend/FriendRoomScene.h"
#include "scene/friend/FriendScene_Yolkmote.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/HeartGaugeGroup.h"
#include "scene/friend/SnsFriendListDialog.h"
#include "scene/friend/sns/SnsLinkBonusGuideDialog.h"

namespace yolkmote {

namespace {

void showHearts(Row& row, const UserProfileData& profile, bool isFriend) {
  auto& hearts = row.keep<HeartGaugeGroup>(row.part<quorral::Sprite>("heartGroup"));
  hearts.setVisible(isFriend);
  row.setShown("friendly", isFriend);
  if (!isFriend) return;
  hearts.setValue(player().getFriendly(profile.encodedUid));
  hearts.skip();
  row.setText("friendly", friendlinessText(profile.encodedUid));
}

/// What there is to do in his room; two icons take turns.
void showIcons(Row& row, bool assistable, bool presentable) {
  row.setShown("iconGroup", assistable || presentable);
  row.pose("comment", assistable || presentable ? "marked" : "alone");
  row.setShown("assistableIcon", assistable);
  row.setShown("tapIcon", presentable);
  if (!assistable && !presentable) return TweenAnimator::finishItself(row.part("iconGroup"));
  row.play("iconGroup", !presentable ? "assist" : assistable ? "switch" : "tap");
  TweenAnimator::startItself(row.part("iconGroup"), "show", true);
}

}  // namespace

void FriendScene_Yolkmote::bindPlayer(Row& row, const Profile& profile) {
  const int32_t uid = profile->encodedUid, seen = profile->lastActiveSec;
  const bool isFriend = profile->followState == UserProfileData::FOLLOWSTATE_FOLLOW_MUTUAL;
  showProfile(row, *profile);
  row.setText("area", areaName(profile->area, "\n"));
  row.setText("comment", GameSetting::getComment(profile->getComment()));
  row.setText("lastActiveText", uiText("friend.lastLogin", TimeZoneUtil::getDateYYmmDD(seen),
                                       TimeZoneUtil::getDateHHmm(seen)));
  showHearts(row, *profile, isFriend);
  showIcons(row, tab_ == LIST_FRIEND && assistable_.contains(uid),
            isFriend && player().isEnabledPresentMoneyToFriend(uid, defaultMoneyCap(*profile)));
  bindButtons(row, profile);
}

void FriendScene_Yolkmote::bindButtons(Row& row, const Profile& profile) {
  constexpr int8_t STRANGER = UserProfileData::FOLLOWSTATE_NONE,
                   ASKED = UserProfileData::FOLLOWSTATE_FOLLOW,
                   WAITING = UserProfileData::FOLLOWSTATE_FOLLOWER,
                   FRIEND = UserProfileData::FOLLOWSTATE_FOLLOW_MUTUAL;
  const Tab tab = tab_;
  const int8_t byTab[] = {FRIEND, subType_ == SUB_TYPE_APPLY ? ASKED : WAITING, STRANGER,
                          profile->followState};
  const int8_t state = byTab[tab];
  const auto offer = [&](const char* button, bool shown, std::function<void()> action) {
    row.setShown(button, shown);
    row.onTap(button, std::move(action));
  };
  offer("roomButton", state == FRIEND,
        [profile] { Engine::switchScene(std::make_shared<FriendRoomScene>(profile)); });
  offer("detailButton", state == FRIEND, [=, this] { processFriend(tab, profile->encodedUid); });
  offer("cancelButton", state == ASKED, [=, this] { processFollow(tab, profile); });
  offer("approveButton", state == WAITING, [=, this] { processApproveFollower(tab, profile); });
  offer("refuseButton", state == WAITING, [=, this] { processRefuseFollower(tab, profile); });
  offer("applyButton", state == STRANGER, [=, this] { processRecommended(tab, profile); });
  offer("blockButton", tab == LIST_RECOMMENDED, [=, this] {
    confirm(uiText("friend.confirm.block"), "",
            guard(this, [=, this] { blockUser(tab, profile); }));
  });
}

void FriendScene_Yolkmote::bindNetworks(Row& row) {
  row.setShown("button", UserDataWrapper::useSnsLinkBanner());
  row.onTap("button", [this] {
    const Later<void()> showList =
        guard(this, [this] { SnsFriendListDialog::show(self<FriendScene_Yolkmote>()); });
    player().isBitFlag(NoticeFlagData::BIT_SNS_LINK_BONUS)
        ? showList()
        : SnsLinkBonusGuideDialog::show(showList);
  });
}

}  // namespace yolkmote
