#include "scene/friend/present/Presents.h"

#include "common/YolkmoteUtil.h"
#include "data/player/EventPart.h"
#include "data/player/YolkmotePart.h"
#include "scene/collection/CreatureParts.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/FriendlyResultDialog.h"
#include "scene/friend/FriendlyRewardDialog.h"
#include "scene/friend/present/FriendPresentConfirmDialog.h"
#include "ui/kit/Price.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

struct Present {
  int32_t packetType, yolkmoteId;
  Profile receiver;
  bool delivers;
};

void apply(const Present& present, const FriendPresentResult& result) {
  const RuleDef& rule = GameSetting::getRule();
  if (present.packetType == Words::GENERAL_PRESENT_TO_FRIEND)
    Price::metal(rule.friendPresentCost).pay();
  if (present.packetType == Words::GENERAL_PRESENT_TO_FRIEND_AT_YP)
    Price::money(rule.friendPresentYp).pay();
  UserDataWrapper::yolkmotePart().addRecipe(result.consumedYolkmote);
  player().updateFriendlyData(result.friendlyData);
  player().addFriendPresentLogs(present.receiver->encodedUid, orEmpty(result.friendPresentLogDiff));
  player().increaseNumFriendPresentForYPWhileEvent(orEmpty(result.deliveredEventIds));
  ResidentMenuUI_Yolkmote::updateUserInfo();
}

void showGain(const Profile& receiver, const FriendPresentResult& result) {
  if (result.lastFriendly == player().getFriendly(receiver->encodedUid)) {
    return tell(uiText("friendlyResult.full.present.desc", receiver->playerName),
                uiText("friendlyResult.full.present.title"));
  }
  const FriendlyRewardDialog::Entry passed = {receiver->encodedUid, result.lastFriendlyLevel,
                                              receiver};
  FriendlyResultDialog::show(uiText("friendlyResult.title"), uiText("friendlyResult.present.desc"),
                             result.addFriendly,
                             always([passed] { FriendlyRewardDialog::show({passed}); }));
}

void sendPresentYolko(Screen& screen, const Present& present, const PresentHandlers& handlers) {
  const auto applied = [present](const Value& answer) {
    if (const auto result = answer.maybe<FriendPresentResult>()) apply(present, *result);
  };
  const auto shown = [&screen, present, handlers](const Value& answer) {
    const std::string title = uiText("friendDetail.present.title");
    if (const auto result = answer.maybe<FriendPresentResult>()) {
      handlers.given();
      Screen::updateScenes();
      showGain(present.receiver, *result);
    } else if (answer == Value(Value::List{Words::FRIEND_PRESENT_WARN_NOT_MUTUAL})) {
      tellNoLongerFriends(handlers.noLongerMutual);
    } else if (answer == Value(Value::List{Words::FRIEND_PRESENT_WARN_NOT_WANTED})) {
      tell(uiText("friendDetail.warning.2"), title, handlers.noLongerWanted);
    } else if (answer == Value(Words::FAIL_RANKING_INVALID)) {
      handlers.deliverEnded();
      const Present plain = {present.packetType, present.yolkmoteId, present.receiver, false};
      confirm(uiText("ranking.err.deliver.event.end",
                     UserDataWrapper::eventPart().getRankingPointText()),
              title, guard(&screen, [&screen, plain, handlers] {
                sendPresentYolko(screen, plain, handlers);
              }));
    }
  };
  screen.request(
      PacketUtil::createWithInt(
          present.packetType, {present.receiver->encodedUid, present.yolkmoteId, present.delivers}),
      always(applied), guard(&screen, shown));
}

}  // namespace

void offerPresent(Screen& screen, int32_t yolkmoteId, const Profile& receiver,
                  const PresentHandlers& handlers) {
  const int32_t points = YolkmoteUtil::getDeliverPoint(*receiver, yolkmoteId);
  const auto chosen = [=, &screen](int32_t packetType) {
    if (packetType == FriendPresentConfirmDialog::RESULT_NEGATIVE) return;
    sendPresentYolko(screen, {packetType, yolkmoteId, receiver, points > 0}, handlers);
  };
  FriendPresentConfirmDialog::show(yolkmoteId, receiver->encodedUid, points,
                                   guard(&screen, chosen));
}

void tellNoneToGive() {
  tell(uiText("yolkmoteDetail.message.present.disabled.desc"),
       uiText("yolkmoteDetail.message.present.title"));
}

void showCreature(Parts& parts, int32_t yolkmoteId, const std::string& below) {
  const auto def = GameSetting::getYolkmote(yolkmoteId);
  parts.setPicture(below + "icon", YolkmoteUtil::getCollectionIconName(yolkmoteId));
  parts.setShown(below + "number", def->type == YolkmoteDef::TYPE_NUMBERING);
  parts.setText(below + "number", paddedNumber(*def));
}

void showHeldCreature(Parts& parts, int32_t yolkmoteId) {
  showCreature(parts, yolkmoteId);
  parts.setText("name", GameSetting::getYolkmote(yolkmoteId)->getWrappedName());
  parts.setText("num", std::to_string(UserDataWrapper::yolkmotePart().getNumYolkmote(yolkmoteId)));
}

void showDeliverPoints(Parts& parts, int32_t points, const std::string& below) {
  parts.setShown(below + "spDeliver", points > 0);
  if (points <= 0) return;
  parts.setText(below + "lblDeliver", uiText("friendlyResult.value", points));
  const std::vector<int32_t> rankings = UserDataWrapper::eventPart().getRankingIds(true);
  if (rankings.empty()) return;
  const std::string look = std::to_string(rankings.front() - 1);
  parts.setPicture(below + "balloon", "friend1@balloon_item" + look);
  parts.pose(below + "lblDeliver", "color" + look);
}

}  // namespace yolkmote
