#pragma once

#include "data/compati/Friends.h"
#include "scene/friend/FriendlyRewardDialog.h"
#include "ui/kit/Lists.h"
#include "ui/kit/TabBar.h"

namespace yolkmote {

class LocalUserBlockData;

/// Friends, requests, recommended players and the search. FriendTabs.cpp fills the tabs, and
/// FriendRow.cpp their rows.
class FriendScene_Yolkmote : public Screen {
 public:
  using Profile = Ptr<UserProfileData>;
  enum Tab { LIST_FRIEND, LIST_FOLLOW, LIST_RECOMMENDED, LIST_SEARCH };
  /// The two pages of LIST_FOLLOW: the player's own requests, and those to him.
  enum SubType { SUB_TYPE_APPLY, SUB_TYPE_APPROVE };

  FriendScene_Yolkmote();
  void dispose() override;

  /// Asks a player; `callback` gets the server's code once the message is closed.
  void processRecommended(Tab tab, const Profile& profile, Later<void(int32_t)> callback = {});

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void listReceived(const Value& answer);
  void checkBlockUserReFollow();
  void startGuide();
  GuidePlace getGuideArrowPos(int32_t index) const;

  // What the rows' buttons do.
  void processFriend(Tab tab, int32_t encodedUid);
  void processFollow(Tab tab, const Profile& profile);
  void processApproveFollower(Tab tab, const Profile& profile);
  void processRefuseFollower(Tab tab, const Profile& profile);
  void blockUser(Tab tab, const Profile& profile);
  void follow(Tab tab, const Profile& profile, bool approves, Later<void(int32_t)> callback);
  void unfollow(Tab tab, const Profile& profile, SubType subType, Later<void()> callback = {});
  void dropRecommended(int32_t encodedUid);

  // The tabs.
  void wireTabs();
  void wireSearch();
  void showTab(Tab tab, SubType subType = SUB_TYPE_APPLY);
  void showSubPage(SubType subType);
  void showSorted(const std::vector<Profile>& profiles);
  void chooseSort();
  void search();
  void clearSearch();
  void extendLimit();
  void updateScene();

  void bindPlayer(Row& row, const Profile& profile);
  void bindButtons(Row& row, const Profile& profile);
  void bindNetworks(Row& row);

  const Ptr<LocalUserBlockData> blockData_;
  std::vector<Profile> recommendedProfiles_;
  std::vector<FriendlyRewardDialog::Entry> friendlyList_;
  std::set<int32_t> assistable_;
  int32_t numNewFriend_ = 0;  ///< as it was on entry

  std::optional<TabBar> tabBar_;
  Tab tab_ = LIST_FRIEND;  ///< whose list shows; the guide changes it without the bar
  SubType subType_ = SUB_TYPE_APPLY;
  /// `listed_` serves the friends and the recommended; in `found_`, null is the networks' entry.
  Rows<Profile> listed_, requests_, found_;
};

}  // namespace yolkmote
