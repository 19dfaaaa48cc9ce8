// The four tabs of the friend scene, and its button for the friend limit.

#include "data/FriendSortUtil.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/device/LocalUserBlockData.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/tolvane/controls/TextInput.h"
#include "scene/friend/FriendKey.h"
#include "scene/friend/FriendScene_Yolkmote.h"
#include "scene/friend/FriendSortDialog.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/MaxFriendsExtensionDialog.h"
#include "ui/kit/Inputs.h"
#include "vorel/text/DisplayTextInput.h"

namespace yolkmote {

using tolvane::TextInput;

namespace {

constexpr const char* PLAYER_ROW = "_FriendListItem_Yolkmote";
constexpr int32_t LONGEST_KEY = 15;

int32_t sortType() {
  return DataStorage::getLocalData()->getFriendSortType();
}

}  // namespace

void FriendScene_Yolkmote::wireTabs() {
  tabBar_.emplace(part<quorral::Sprite>("tabGroup"),
                  [this](int32_t tab) { showTab(static_cast<Tab>(tab)); });
  const auto bind = [this](Row& row, const Profile& profile) { bindPlayer(row, profile); };
  listed_.setup(*this, "listGroup.list", PLAYER_ROW, {.left = 12, .empty = "listGroup.empty"},
                bind);
  requests_.setup(*this, "applyGroup.list", PLAYER_ROW, {.left = 12, .empty = "applyGroup.empty"},
                  bind);
  found_.setup(*this, "searchGroup.list", PLAYER_ROW, {.left = 12}, bind);
  found_.add(
      "_FriendSNSItem", [](const Profile& profile) { return !profile; },
      [this](Row& row, const Profile&) { bindNetworks(row); });

  onTap("sortBtn", [this] { chooseSort(); });
  for (const SubType page : {SUB_TYPE_APPLY, SUB_TYPE_APPROVE}) {
    onTap(page == SUB_TYPE_APPLY ? "applyTouchField" : "approveTouchField", [this, page] {
      if (page != subType_) showSubPage(page);
    });
  }
}

void FriendScene_Yolkmote::showTab(Tab tab, SubType subType) {
  SoundManager::playEffect(SoundEffectConstants::BUTTON_NORMAL);
  tab_ = tab;
  setShown("listGroup", tab == LIST_FRIEND || tab == LIST_RECOMMENDED);
  setShown("applyGroup", tab == LIST_FOLLOW);
  setShown("searchGroup", tab == LIST_SEARCH);
  for (Rows<Profile>* rows : {&listed_, &requests_, &found_}) rows->show({});
  switch (tab) {
    case LIST_FRIEND:
      setText("listGroup.empty.text", "%friend.empty.friends");
      return showSorted(friends().getFriendList());
    case LIST_FOLLOW:
      return showSubPage(subType);
    case LIST_RECOMMENDED:
      setText("listGroup.empty.text", "%friend.empty.recommended");
      return listed_.show(recommendedProfiles_);
    case LIST_SEARCH:
      clearSearch();
      return found_.show({nullptr});
  }
}

void FriendScene_Yolkmote::updateScene() {
  const int32_t followers = friends().getNumFollowers();
  tabBar_->setBadge(LIST_FRIEND, numNewFriend_);
  tabBar_->setBadge(LIST_FOLLOW, followers);
  setShown("approveTouchField.noticeGroup", followers > 0);
  setText("approveTouchField.num", std::to_string(followers));
  setText("numFriendButton.num", std::to_string(friends().getNumFriends()));
  setText("numFriendButton.max", std::to_string(friends().getMaxFriends()));
  for (Rows<Profile>* rows : {&listed_, &requests_, &found_}) rows->refresh();
}

void FriendScene_Yolkmote::extendLimit() {
  if (MaxFriendsExtensionDialog::isOnSale())
    return MaxFriendsExtensionDialog::show(guard(this, [this] { updateScene(); }));
  tell(uiText("friend.isMaxExtension.desc"), uiText("friend.isMaxExtension.title"));
}

// ---- friends and recommended players -----------------------------------------------------------

void FriendScene_Yolkmote::showSorted(const std::vector<Profile>& profiles) {
  setText("sortText", "%friend.sort.type" + std::to_string(sortType()));
  listed_.update(FriendSortUtil::processCopyAndSort(profiles, true, sortType()));
}

void FriendScene_Yolkmote::chooseSort() {
  FriendSortDialog::show(sortType(), guard(this, [this](int32_t type) {
                           DataStorage::getLocalData()->setFriendSortType(type);
                           showSorted(listed_.records());
                         }));
}

// ---- requests ----------------------------------------------------------------------------------

void FriendScene_Yolkmote::showSubPage(SubType subType) {
  subType_ = subType;
  const bool own = subType == SUB_TYPE_APPLY;
  pose("applyGroup", own ? "apply" : "approve");
  setText("applyGroup.empty.text", own ? "%friend.empty.applied" : "%friend.empty.followers");
  std::vector<Profile> profiles = own ? friends().getFollowList() : friends().getFollowerList();
  if (!own)
    std::erase_if(profiles, [&](const Profile& profile) {
      return blockData_->containsBlock(profile->encodedUid);
    });
  requests_.show(std::move(profiles));
}

// ---- the search --------------------------------------------------------------------------------

void FriendScene_Yolkmote::wireSearch() {
  setText("searchGroup.id", player().getFriendKey());
  onTap("copyToClipboard", copyFriendKey);
  part<TextInput>("textInput")
      ->setTextEditorFactory(vorel::DisplayTextInput::createTextEditorFunction());
  const auto input = setupInput(*this, "textInput", LONGEST_KEY);
  input->setRestrictTo("0-9");
  input->addEventListener(tolvane::TextEditor::FOCUS_IN, [this] { setShown("explain", false); });
  input->addEventListener(tolvane::TextEditor::FOCUS_OUT, [this, field = input.get()] {
    setShown("explain", field->text().empty());
  });
  onTap("searchButton", [this] { search(); });
}

void FriendScene_Yolkmote::clearSearch() {
  part<TextInput>("textInput")->setText("");
  setShown("explain", true);
}

void FriendScene_Yolkmote::search() {
  const std::string key = part<TextInput>("textInput")->text();
  if (key.empty()) return;
  found_.show({nullptr});
  request(PacketUtil::createWithObject(Words::FRIEND_SEARCH, key), Answer(),
          guard(this, [this](const Value& answer) {
            if (const Profile profile = answer.maybe<UserProfileData>()) {
              // He may have asked since the lists were fetched.
              friends().setupList({profile});
              updateScene();
              found_.show({nullptr, profile});
            }
            clearSearch();
          }));
}

}  // namespace yolkmote
