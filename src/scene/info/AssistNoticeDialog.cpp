/*
 * Shows who helped and who left money, with one tab for each kind of record. The answer fetched by
 * addTasks fills notices_, which ready needs for the badges and the first tab. Each row then goes
 * through showNotice, which tells the two record types apart, and showDeed, which fills the fields
 * that both share.
 */
#include "scene/info/AssistNoticeDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/Friends.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "scene/friend/Following.h"
#include "scene/friend/FriendDetailDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/TimeTexts.h"

namespace yolkmote {

namespace {

std::vector<Value> newestFirst(const Value& list) {
  std::vector<Value> records;
  // Walks from the back, so the last record comes first, and drops nulls: [a, null, c] becomes [c,
  // a]. For an empty list i starts at -1 and the result is empty.
  for (int32_t i = list.size() - 1; i >= 0; --i) {
    if (!list.at(i).isNull()) records.push_back(list.at(i));
  }
  return records;
}

}  // namespace

void AssistNoticeDialog::show(Later<void()> callback) {
  // One operand is widened first, so the sum of two large counts is made in 64 bits and cannot
  // overflow.
  if (int64_t{player().getNumAssistFromFriend()} + player().getNumPresentMoneyFromFriend() <= 0)
    return callback();
  push<AssistNoticeDialog>(callback);
}

AssistNoticeDialog::AssistNoticeDialog(const Later<void()>& callback)
    : ModalScene({.layout = "AssistNoticeDialog"}, callback) {}

void AssistNoticeDialog::addTasks() {
  fetch(PacketUtil::create(TuvServletConstants::HOME_ASSIST_FROM_FRIEND),
        guard(this, [this](const Value& answer) {
          notices_ = {newestFirst(answer.at(TYPE_ASSIST)), newestFirst(answer.at(TYPE_PRESENT))};
          // show() tests these two counters, so clearing them here keeps the same notices from
          // opening the dialog again.
          player().setNumAssistFromFriend(0);
          player().setNumPresentMoneyFromFriend(0);
        }));
}

void AssistNoticeDialog::layoutBuilt(const BuildResult&) {
  // The tab number is used directly as the index into notices_, so the TYPE_ constants must match
  // the order in which addTasks fills the array.
  tabs_.emplace(part<quorral::Sprite>("tabGroup"),
                [this](int32_t type) { rows_.show(notices_[type]); });
  rows_.setup(*this, "list", "_AssistNoticeItem", {.empty = "empty"},
              [this](Row& row, const Value& notice) { showNotice(row, notice); });
  closeOnTap("closeButton");
}

void AssistNoticeDialog::ready() {
  for (const int32_t type : {TYPE_ASSIST, TYPE_PRESENT})
    tabs_->setBadge(type, static_cast<int32_t>(notices_[type].size()));
  // Assists come first if there are any. With 0 assists and 3 presents the present tab opens, and
  // so it does when both are empty.
  tabs_->select(notices_[TYPE_ASSIST].empty() ? TYPE_PRESENT : TYPE_ASSIST);
  updateScenes();
}

void AssistNoticeDialog::showNotice(Row& row, const Value& notice) {
  if (const auto gift = notice.maybe<UserPresentMoneyData>()) {
    row.setPicture("line", "home1@line_yellow");
    return showDeed(row, *gift, uiText("assistNotice.item.present.desc", withCommas(gift->money)),
                    gift->presentTimeSecs);
  }
  const auto assist = notice.as<AssistInfo>();
  const std::string item = YolkmoteUtil::getItemName(ItemParam::KIND_USEFUL, assist->usefulId);
  row.setPicture("line", "home1@line_orange");
  showDeed(row, *assist, uiText("assistNotice.item.assist.desc", item), assist->assistTimeSecs);
}

template <class Deed>
void AssistNoticeDialog::showDeed(Row& row, const Deed& deed, const std::string& what,
                                  int32_t secs) {
  row.setPlayer("icon", deed);
  row.setText("name", deed.playerName);
  row.setText("level", std::to_string(deed.playerRank));
  row.setText("desc", what);
  row.setText("time", momentText("assistNotice.item.time", secs));
  // The button is shown only for a sender whose profile is found in the friend data.
  row.setShown("detailButton", !!UserDataWrapper::friendPart().getFriendProfile(deed.encodedUid));
  row.onTap("detailButton", [this, uid = deed.encodedUid] { openFriend(uid); });
}

void AssistNoticeDialog::openFriend(int32_t encodedUid) {
  const auto profile = UserDataWrapper::friendPart().getFriendProfile(encodedUid);
  if (!profile) return;
  // The refresh fills the rows again, so showDeed looks the profiles up anew after a removal.
  const auto remove = guard(this, [this, profile] {
    removeFollow(*this, profile, guard(this, [this] { rows_.refresh(); }));
  });
  FriendDetailDialog::show(
      {.profile = profile, .removeFunc = remove, .backFromRoomFunc = always(goHome)});
}

}  // namespace yolkmote
