/*
 * Lets the player choose how to pay for a present to a friend: metal, a video or money. addTasks()
 * fetches the remaining counts that ready() displays and the choosing methods test. The dialog
 * sends no present itself: after the confirmation it closes with the packet word for the chosen
 * way as its answer to the callback, while going back answers RESULT_NEGATIVE.
 */
#include "scene/friend/present/FriendPresentConfirmDialog.h"

#include "engine/Engine.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/present/Presents.h"
#include "scene/shop/LessMetalDialog.h"
#include "scene/shop/LessMoneyDialog.h"
#include "ui/ads/VideoAdConfirmDialog.h"
#include "ui/kit/Price.h"

namespace yolkmote {

namespace {

// A count at or below zero carries the wait as its negative: -5 tells 5, and 0 is raised to 1.
void tellWait(int32_t rest) {
  tell(uiText("friendPresentConfirm.recover", std::max(-rest, 1)));
}

}  // namespace

void FriendPresentConfirmDialog::show(int32_t yolkmoteId, int32_t friendEncodeUid,
                                      int32_t deliverPoint, Later<void(int32_t)> callback) {
  Engine::pushScene(std::make_shared<FriendPresentConfirmDialog>(
      yolkmoteId, friendEncodeUid, deliverPoint, std::move(callback)));
}

FriendPresentConfirmDialog::FriendPresentConfirmDialog(int32_t yolkmoteId, int32_t friendEncodeUid,
                                                       int32_t deliverPoint,
                                                       Later<void(int32_t)> callback)
    : ModalScene({.layout = "FriendPresentConfirmDialog", .backAnswer = RESULT_NEGATIVE},
                 std::move(callback)),
      yolkmoteId_(yolkmoteId),
      friendEncodeUid_(friendEncodeUid),
      deliverPoint_(deliverPoint) {}

void FriendPresentConfirmDialog::addTasks() {
  fetch(PacketUtil::createWithInt(Words::GENERAL_CHECK_YOLKO_PRESENT, friendEncodeUid_),
        guard(this, [this](const Value& rests) {
          restYp_ = rests.at(0).asInt();
          restVideo_ = rests.at(1).asInt();
          // The fallback -1 means no global count: 0 blocks paying with money and a positive
          // number selects the global text, while -1 does neither.
          restYpGlobal_ = rests.at(2).toInt(-1);
        }));
}

void FriendPresentConfirmDialog::ready() {
  const RuleDef& rule = GameSetting::getRule();
  showHeldCreature(*this, yolkmoteId_);
  showDeliverPoints(*this, deliverPoint_);
  setText("btnEgg.lblNum", withCommas(rule.friendPresentCost));
  // The count may be negative, since tellWait() reads a wait from it, so the display stops at 0.
  setText("btnVideo.lblRest", uiText("common.rest.count", std::max(restVideo_, 0)));
  setText("btnYp.lblNum", withCommas(rule.friendPresentYp));
  // A used-up global count outweighs the player's own, which is not shown then.
  setText("btnYp.lblRest", restYpGlobal_ == 0
                               ? uiText("friendPresentConfirm.rest.global", 0)
                               : uiText("friendPresentConfirm.rest", std::max(restYp_, 0)));
  if (rule.friendPresentYp <= 0) pose("", "noMoney");
  onTap("btnEgg", [this] { chooseMetal(); });
  onTap("btnVideo", [this] { chooseVideo(); });
  onTap("btnYp", [this] { chooseMoney(); });
  backOnTap("btnClose");
}

void FriendPresentConfirmDialog::chooseMetal() {
  const Price price = Price::metal(GameSetting::getRule().friendPresentCost);
  // Checked before the question, so that the player is not asked to confirm what he cannot pay.
  if (!price.isAffordable()) return LessMetalDialog::show(price.lacking(), true);
  confirm(uiText("friendPresentConfirm.desc", price.amount), "",
          guard(this, [this] { close(Words::GENERAL_PRESENT_TO_FRIEND); }));
}

void FriendPresentConfirmDialog::chooseVideo() {
  if (restVideo_ <= 0) return tellWait(restVideo_);
  VideoAdConfirmDialog::show(VideoAdConfirmDialog::TYPE_OTHER, uiText("videoAdConfirm.title"),
                             uiText("videoAdConfirm.friendPresent.desc"),
                             uiText("videoAdConfirm.friendPresent.caution"),
                             guard(this, [this](int32_t answer) {
                               // Any other answer leaves this dialog open for another choice.
                               if (answer == VideoAdConfirmDialog::RESULT_POSITIVE)
                                 close(Words::GENERAL_PRESENT_TO_FRIEND_AT_FREE);
                             }));
}

void FriendPresentConfirmDialog::chooseMoney() {
  // The counts are tested first, then the event's limit, then the price, so a lack of money is
  // told only when the present is otherwise possible.
  if (restYp_ <= 0 || restYpGlobal_ == 0) return tellWait(restYp_);
  if (!player().isEnabledFriendPresentForYPWhileEvent())
    return tell(uiText("ranking.present.yp.maximum.desc"),
                uiText("ranking.present.yp.maximum.title"));
  const Price price = Price::money(GameSetting::getRule().friendPresentYp);
  if (!price.isAffordable()) return LessMoneyDialog::show(price.lacking());
  confirm(uiText(restYpGlobal_ > 0 ? "friendPresentConfirm.yp.global" : "friendPresentConfirm.yp",
                 withCommas(price.amount), restYpGlobal_),
          "", guard(this, [this] { close(Words::GENERAL_PRESENT_TO_FRIEND_AT_YP); }));
}

}  // namespace yolkmote
