/*
 * Fetches new presents and follow lists, wires the layout's buttons and rows, and fills the page
 * from the shared player data. The scene itself keeps no copy of that data, so a dialog's callback
 * just repaints the part that it changed. Buttons that depend on friends go through one lock check
 * when they are tapped. `layoutBuilt` has to run before `showLog`, because it sets up the list and
 * its kinds of rows. Handlers that touch the scene are wrapped in `guard`, while those that take
 * server data do without the scene.
 */
#include "scene/profile/ProfileScene.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/Friends.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/player/FollowLists.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/WantedPart.h"
#include "engine/Engine.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/collection/CreatureActs.h"
#include "scene/collection/WantedListDialog.h"
#include "scene/friend/FriendKey.h"
#include "scene/profile/AvatarSelectDialog.h"
#include "scene/profile/CommentSelectDialog.h"
#include "scene/profile/InventoryScene.h"
#include "scene/profile/MorePresentLogDialog.h"
#include "scene/profile/NameInputDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"
#include "ui/kit/Ways.h"
#include "ui/share/WantedShareDialog.h"

namespace yolkmote {

namespace {

using Player = UserDataWrapper;
using Words = TuvServletConstants;

constexpr uint32_t LOCKED_TINT = 0x808080;

// Slot 2 gives "wantedGroup.wanted2". The loops below count up from 0 until no such part is found,
// so the layout alone decides how many slots there are, and its numbers mustn't have a gap.
std::string wantedSlot(int32_t slot) {
  return "wantedGroup.wanted" + std::to_string(slot);
}

// Joins two texts for the same area with a separator: area 3 needs both "profile.area.3" and
// "profile.area.yolkmote.3".
std::string areaText() {
  const std::string area = std::to_string(player().getArea());
  return uiText("profile.area", uiText("profile.area." + area) + uiText("profile.area.slash") +
                                    uiText("profile.area.yolkmote." + area));
}

void shareWanted() {
  // Ids without master data are dropped before the test, so a list of nothing but unknown ids gets
  // the notice too, and the share dialog receives at least one known creature.
  std::vector<int32_t> ids = Player::wantedPart().getAllWantedIds();
  std::erase_if(ids, [](int32_t id) { return !GameSetting::getYolkmote(id); });
  ids.empty() ? tell(uiText("profile.caution.0want")) : WantedShareDialog::show(ids);
}

}  // namespace

void ProfileScene::addTasks() {
  FriendPart& friends = Player::friendPart();
  // The order is part of the request: the follower flag goes before the follow flag. The answer is
  // read by position as well, with the presents at 0 and the follow lists at 1 and 2.
  const std::vector<int32_t> due = {friends.isRequestedUpdateFollower(),
                                    friends.isRequestedUpdateFollow()};
  // The handler captures nothing of the scene and writes just to the player data, so it can still
  // run when the scene is gone.
  fetch(PacketUtil::createWithInt(Words::PROFILE_INIT, due), always([](const Value& answer) {
          player().addPresentLogs(toRecords<PresentLogData>(answer.at(0)));
          takeFollowLists(answer.at(1), answer.at(2));
        }));
}

void ProfileScene::layoutBuilt(const BuildResult&) {
  wireCard();
  for (int32_t slot = 0; findPart(wantedSlot(slot)); ++slot) {
    onTap(wantedSlot(slot) + ".button", [this, slot] { chooseWanted(slot); });
  }
  onUnlockedTap("shareButton", YolkmoteUtil::getFriendUnlockConditionText(), shareWanted);
  onUnlockedTap("friendButton", YolkmoteUtil::getFriendUnlockConditionText(), goToFriends);
  onTap("inventoryButton", [] { Engine::switchScene(std::make_shared<InventoryScene>()); });

  // Lines of kind ITEM are the ones that carry a record. TOP and MORE lines leave `log` null, so
  // the two kinds of rows added below are picked by `kind` and don't read it.
  log_.setup(*this, "list", PRESENT_LOG_ROW, {.top = 0},
             [](Row& row, const LogLine& line) { showOwnPresent(row, line.log); });
  log_.add(
      "_TopPresentLogItem", [](const LogLine& line) { return line.kind == LogLine::TOP; },
      [](Row&, const LogLine&) {});
  log_.add(
      "_MorePresentLogItem", [](const LogLine& line) { return line.kind == LogLine::MORE; },
      [](Row& row, const LogLine&) { row.onTap("button", MorePresentLogDialog::show); });
}

void ProfileScene::ready() {
  showLocks();
  showCard();
  showPicture();
  showWanted();
  showLog();
}

void ProfileScene::addedToContainer() {
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(VISIBLE_ON_ALL);
  processNoticeTutorial(NoticeFlagData::NOTICE_FIRST_PROFILE);
}

bool ProfileScene::isBusy() const {
  // Looks at the main connector as a whole and not at requests of this scene, so that those sent
  // by its dialogs count too.
  return HttpConnector::main().isResponseWaiting();
}

// ---- the card ------------------------------------------------------------------------------

void ProfileScene::wireCard() {
  // One text, with the unlock level from the master data filled in, serves the three edit buttons.
  const std::string locked =
      uiText("common.unlock.edit.level", GameSetting::getInitOtherInt("friend.unlock.lv"));
  onUnlockedTap("avatarButton", locked,
                [this] { AvatarSelectDialog::show(guard(this, [this] { showPicture(); })); });
  // The dialog gets the current name to start from, and its callback changes the label here and
  // nothing else.
  onUnlockedTap("btnName", locked, [this] {
    NameInputDialog::show(player().getPlayerName(), guard(this, [this](const std::string& name) {
                            setText("btnName.name", name);
                          }));
  });
  // The callback brings an id and not a text, so it uses the same lookup as `showCard`.
  onUnlockedTap("btnComment", locked, [this] {
    CommentSelectDialog::show(
        guard(this, [this](int32_t id) { setText("comment", GameSetting::getComment(id)); }));
  });
  onTap("copyToClipboard", copyFriendKey);
}

void ProfileScene::onUnlockedTap(std::string_view path, const std::string& lockedText,
                                 std::function<void()> action) {
  // The lock is tested at the tap and not when the handler is set, so a player who has reached the
  // level meanwhile gets the action. Text and action are copied, since the handler outlives this
  // call.
  onTap(path, [lockedText, action] { areFriendsLocked() ? tell(lockedText) : action(); });
}

void ProfileScene::showLocks() {
  const bool isLocked = areFriendsLocked();
  for (const char* lock : {"avatarButton.imgLock", "btnName.imgLock", "btnComment.imgLock",
                           "imgWantLock", "imgFriendLock"}) {
    setShown(lock, isLocked);
  }
  // The poses and tints below are set for a locked player and not taken back for an unlocked one,
  // so this method expects a freshly built layout.
  if (!isLocked) return;
  for (const char* button : {"friendButton", "shareButton"}) pose(button, "locked");
  for (const char* face : {"avatarButton.imgEdit", "btnName.imgEdit", "btnComment.imgEdit",
                           "friendButton.face", "shareButton.face"}) {
    part<quorral::Image>(face)->setColor(LOCKED_TINT);
  }
}

void ProfileScene::showCard() {
  setText("card.level", std::to_string(player().getRank()));
  setText("btnName.name", player().getPlayerName());
  setText("comment", GameSetting::getComment(player().getComment()));
  setText("area", areaText());
  setText("id", player().getFriendKey());
}

void ProfileScene::showPicture() {
  PlayerPicture::inUse().showIn(*this, "avatarButton.icon");
}

// ---- wanted creatures and presents ---------------------------------------------------------

void ProfileScene::showWanted() {
  for (int32_t slot = 0; findPart(wantedSlot(slot)); ++slot) {
    // A slot without data and one with id 0 look the same: the empty group shows. An id that the
    // master data doesn't know hides that group, but gets no icon name.
    const auto wanted = Player::wantedPart().getUserWantedData(slot);
    const int32_t id = wanted ? wanted->id : 0;
    setShown(wantedSlot(slot) + ".emptyGroup", id == 0);
    setPicture(wantedSlot(slot) + ".icon",
               GameSetting::getYolkmote(id) ? YolkmoteUtil::getCollectionIconName(id) : "");
  }
}

void ProfileScene::chooseWanted(int32_t slot) {
  WantedListDialog::show(guard(this, [this, slot](const Ptr<YolkmoteDef>& creature) {
    // A choice of no creature arrives as null and becomes id 0, which `showWanted` draws as an
    // empty slot.
    const int32_t id = creature ? creature->id : 0;
    if (Player::wantedPart().equals(slot, id)) return;
    // The two handlers are separate because taking the answer concerns the player data and must
    // not depend on the page, while the repaint needs it.
    request(wantedRequest(slot, id), always(takeWantedAnswer),
            guard(this, [this](const Value&) { showWanted(); }));
  }));
}

void ProfileScene::showLog() {
  const int32_t places = GameSetting::def().rule->numScreeningPresentLogs;
  std::vector<LogLine> lines = {{LogLine::TOP}};
  // The TOP line is counted in `lines`, hence "more than" and not "at least". With 3 places and 5
  // presents the list gets TOP and 3 presents, is full at 4 lines, and ends with MORE as the
  // fifth. With 2 presents it stops at 3 lines and gets no MORE.
  const auto isFull = [&] { return std::ssize(lines) > places; };
  for (const auto& log : presentsFromFriends()) {
    if (!isFull()) lines.push_back({LogLine::ITEM, log});
  }
  if (isFull()) lines.push_back({LogLine::MORE});
  // One line means that TOP stands alone, without a present below it.
  setShown("empty", lines.size() == 1);
  log_.show(std::move(lines));
}

}  // namespace yolkmote
