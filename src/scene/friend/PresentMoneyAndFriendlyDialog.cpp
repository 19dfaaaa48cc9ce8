/*
 * Sends the touches kept in local data as a money present and shows the answer. show() calls back
 * at once without a pending record; otherwise showResult() stores the new friendliness, pushes the
 * dialog, and on its closing opens FriendlyRewardDialog for the levels gained. The caller's
 * callback is handed down this chain and comes last.
 */
#include "scene/friend/PresentMoneyAndFriendlyDialog.h"

#include "data/compati/ProgressData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/FriendlyRewardDialog.h"

namespace yolkmote {

namespace {

/// [[money], friendliness or null, [before, added, level shown]], or a refusal, which is silent.
void showResult(int32_t uid, const Value& answer, const Later<void()>& callback) {
  if (!answer.at(0).isList()) return callback();
  const auto record = answer.at(1).maybe<FriendlyData>();
  const Value& change = answer.at(2);
  // Stored first, because the comparison below and later FriendlyRewardDialog::show() read the
  // player's updated data.
  player().updateFriendlyData(record);
  // If 40 was the value before and is still the value now, the gain shown is 0, whatever the
  // answer says was added.
  const bool isUnchanged = record && change.at(0).asInt() == player().getFriendly(uid);
  std::vector<FriendlyRewardDialog::Entry> passed;
  if (record && !isUnchanged)
    passed.push_back({uid, change.at(2).asInt(), friends().getFriendProfile(uid)});
  ModalScene::push<PresentMoneyAndFriendlyDialog>(
      answer.at(0).at(0).asInt(), isUnchanged ? 0 : change.at(1).asInt(), always([=] {
        // When the friendliness has not changed, the list is empty and this goes straight to the
        // callback.
        FriendlyRewardDialog::show(passed, callback, MenuConstants::VISIBLE_ON_LOWER_UI_ALL);
      }));
  Screen::updateScenes();
}

}  // namespace

void PresentMoneyAndFriendlyDialog::show(Later<void()> callback) {
  const auto pending = DataStorage::getLocalData()->popPendingFriendTouchEventCounts();
  if (!pending) return callback();
  const int32_t uid = pending->encodedUid;
  sendUnderOverlay(
      PacketUtil::createWithInt(Words::GENERAL_PRESENT_MONEY_TO_FRIEND, {uid, pending->amount}),
      always([=](const Value& answer) { showResult(uid, answer, callback); }));
}

PresentMoneyAndFriendlyDialog::PresentMoneyAndFriendlyDialog(int32_t addMoney, int32_t addFriendly,
                                                             const Later<void()>& callback)
    : ModalScene({.layout = "PresentMoneyAndFriendlyDialog",
                  .menu = VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON},
                 callback),
      addMoney_(addMoney),
      addFriendly_(addFriendly) {}

void PresentMoneyAndFriendlyDialog::layoutBuilt(const BuildResult&) {
  // One suffix picks text and pose together: a gain of 5 uses the key ending in 1 and the pose
  // pos1.
  const std::string gained = addFriendly_ > 0 ? "1" : "0";
  setText("money", uiText("common.money", addMoney_));
  setText("friendly", uiText("add.mark", addFriendly_));
  setText("desc", uiText("friendRoom.friendPresent.result.desc.friendly." + gained));
  pose("", "pos" + gained);
  closeOnTap("btn_back");
}

}  // namespace yolkmote
