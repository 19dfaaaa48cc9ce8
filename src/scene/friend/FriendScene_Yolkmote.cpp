#include "scene/friend/FriendScene_Yolkmote.h"

#include "data/FriendSortUtil.h"
#include "data/compati/ProgressData.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalUserBlockData.h"
#include "data/player/FollowLists.h"
#include "engine/Engine.h"
#include "scene/friend/Following.h"
#include "scene/friend/FriendDetailDialog.h"
#include "scene/friend/FriendWords.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

FriendScene_Yolkmote::FriendScene_Yolkmote()
    : Screen("FriendLayout_Yolkmote"), blockData_(DataStorage::loadUserBlockData()) {}

void FriendScene_Yolkmote::dispose() {
  FriendSortUtil::dispose();
  Screen::dispose();
}

// ---- coming and going --------------------------------------------------------------------------

void FriendScene_Yolkmote::addTasks() {
  const std::vector<int32_t> wanted = {friends().isRequestedUpdateFollower(),
                                       friends().isRequestedUpdateFollow()};
  fetch(PacketUtil::createWithInt(Words::FRIEND_GET_LIST, wanted),
        guard(this, [this](const Value& answer) { listReceived(answer); }));
}

void FriendScene_Yolkmote::listReceived(const Value& answer) {
  recommendedProfiles_ = toRecords<UserProfileData>(answer.at(0));
  for (const Profile& blocked : blockData_->profiles) dropRecommended(blocked->encodedUid);
  takeFollowLists(answer.at(1), answer.at(2));
  for (const Value& row : answer.at(3).asList()) {
    const auto friendliness = row.at(0).as<FriendlyData>();
    const int32_t uid = friendliness->encodedUid;
    player().updateFriendlyData(friendliness);
    friendlyList_.push_back({uid, row.at(1).at(0).asInt(), friends().getFriendProfile(uid)});
  }
  for (const auto& [uid, flag] : answer.at(4).asIntMap()) {
    if (flag.at(0).toBool()) assistable_.insert(uid);
  }
  IdMap<std::vector<int32_t>> money;
  for (const auto& [uid, record] : answer.at(5).asIntMap()) money[uid] = toInts(record);
  player().updateAllFriendPresentMoneyParam(money);
  numNewFriend_ = friends().getNumNewFriend();
  checkBlockUserReFollow();
}

/// Only this device knows whom the player has blocked.
void FriendScene_Yolkmote::checkBlockUserReFollow() {
  std::vector<int32_t> uids;
  for (const Profile& follower : friends().getFollowerList()) {
    if (blockData_->containsBlock(follower->encodedUid)) uids.push_back(follower->encodedUid);
  }
  if (uids.empty()) return;
  fetch(PacketUtil::createWithInt(Words::FRIEND_REMOVE_FOLLOWER_AUTO, uids), always([uids] {
          for (const int32_t uid : uids) friends().removeFollowerByEncodeUid(uid);
        }));
}

void FriendScene_Yolkmote::layoutBuilt(const BuildResult&) {
  wireTabs();
  wireSearch();
  onTap("numFriendButton", [this] { extendLimit(); });
}

void FriendScene_Yolkmote::ready() {
  onUpdate([this] { updateScene(); });
  updateScene();
}

void FriendScene_Yolkmote::addedToContainer() {
  Engine::lockTouchInput(classKey<FriendScene_Yolkmote>());
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(VISIBLE_ON_ALL);
  tabBar_->select(LIST_FRIEND);
}

void FriendScene_Yolkmote::transitionOpenFinished() {
  Engine::unlockTouchInput(classKey<FriendScene_Yolkmote>());
  FriendlyRewardDialog::show(std::exchange(friendlyList_, {}),
                             guard(this, [this] { startGuide(); }));
}

void FriendScene_Yolkmote::startGuide() {
  const auto step = [this](int32_t index) {
    constexpr Tab TABS[] = {LIST_FOLLOW, LIST_RECOMMENDED, LIST_SEARCH, LIST_FRIEND};
    if (index >= 0 && index < std::ssize(TABS)) showTab(TABS[index]);
  };
  processNoticeTutorial(NoticeFlagData::NOTICE_FRIEND_LIST, guard(this, step),
                        guard(this, [this](int32_t index) { return getGuideArrowPos(index); }));
}

GuidePlace FriendScene_Yolkmote::getGuideArrowPos(int32_t index) const {
  constexpr int32_t NETWORKS = 5;
  if (index >= 1 && index <= tabBar_->count()) return tabBar_->placeOf(TabBar::tab(index - 1));
  const Row* entry = index == NETWORKS ? found_.rowAt(0) : nullptr;
  return entry ? GuidePlace(entry->placeOf("")) : std::nullopt;
}

// ---- actions -----------------------------------------------------------------------------------

void FriendScene_Yolkmote::dropRecommended(int32_t encodedUid) {
  std::erase_if(recommendedProfiles_,
                [&](const Profile& profile) { return profile->encodedUid == encodedUid; });
}

void FriendScene_Yolkmote::follow(Tab tab, const Profile& profile, bool approves,
                                  Later<void(int32_t)> callback) {
  const auto filed = [=, this](int32_t code) {
    if (code >= 0 || code == Words::FAIL_ALREADY_FOLLOW) {
      dropRecommended(profile->encodedUid);
      showTab(tab, approves && code >= 0 ? SUB_TYPE_APPROVE : SUB_TYPE_APPLY);
    }
    after(0, [this] { updateScene(); });  // by then the extras have told the counts
  };
  requestFollow(*this, profile, approves, guard(this, filed), std::move(callback));
}

void FriendScene_Yolkmote::unfollow(Tab tab, const Profile& profile, SubType subType,
                                    Later<void()> callback) {
  removeFollow(*this, profile, guard(this, [=, this] {
    showTab(tab, subType);
    after(0, [this] { updateScene(); });
    callback();
  }));
}

void FriendScene_Yolkmote::processRecommended(Tab tab, const Profile& profile,
                                              Later<void(int32_t)> callback) {
  follow(tab, profile, false, std::move(callback));
}

void FriendScene_Yolkmote::processFriend(Tab tab, int32_t encodedUid) {
  const Profile profile = friends().getFriendProfile(encodedUid);
  if (!profile) return;
  FriendDetailDialog::show(
      {profile, guard(this, [=, this] { unfollow(tab, profile, SUB_TYPE_APPLY); })});
}

void FriendScene_Yolkmote::processFollow(Tab tab, const Profile& profile) {
  if (!friends().existsInFollow(profile->encodedUid)) return;
  unfollow(tab, profile, SUB_TYPE_APPLY, always([name = profile->playerName] {
             tell(uiText("friend.message.follow.cancel.desc", name),
                  uiText("friend.message.follow.cancel.title"));
           }));
}

void FriendScene_Yolkmote::processApproveFollower(Tab tab, const Profile& profile) {
  if (friends().existsInFollower(profile->encodedUid)) follow(tab, profile, true, {});
}

void FriendScene_Yolkmote::processRefuseFollower(Tab tab, const Profile& profile) {
  if (!friends().existsInFollower(profile->encodedUid)) return;
  confirm(uiText("friend.confirm.follower.refuse.desc", profile->playerName),
          uiText("friend.confirm.follower.refuse.title"), guard(this, [=, this] {
            unfollow(tab, profile, SUB_TYPE_APPROVE);
            blockUser(tab, profile);
          }));
}

void FriendScene_Yolkmote::blockUser(Tab tab, const Profile& profile) {
  blockData_->addBlock(profile);
  dropRecommended(profile->encodedUid);
  if (tab == LIST_RECOMMENDED) showTab(tab);
}

}  // namespace yolkmote
