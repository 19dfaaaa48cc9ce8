#include "scene/friend/FriendDetailDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/OwnedData.h"
#include "data/compati/UserData.h"
#include "data/player/YolkmotePart.h"
#include "scene/collection/CreatureActs.h"
#include "scene/friend/FriendRoomScene.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/FriendlyRewardDialog.h"
#include "scene/friend/present/Presents.h"
#include "scene/profile/PresentLogRow.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

void FriendDetailDialog::addTasks() {
  fetch(PacketUtil::createWithInt(Words::GENERAL_FRIEND_DETAIL, uid()),
        guard(this, [this](const Value& answer) {
          info_ = answer.maybe<FriendInfo>();
          if (!info_) return;
          player().updateFriendlyData(info_->friendlyData);
          player().addFriendPresentLogs(uid(), orEmpty(info_->friendPresentLogDiff));
        }));
}

void FriendDetailDialog::layoutBuilt(const BuildResult&) {
  const UserProfileData& profile = *params_.profile;
  showProfile(*this, profile);
  setText("area", areaLine(profile.area));
  hearts_.emplace(part<quorral::Sprite>("heartGroup"));
  log_.setup(*this, "list", PRESENT_LOG_ROW, {.left = 18, .empty = "empty"},
             [this](Row& row, const Ptr<PresentLogData>& log) {
               showPresentLog(row, *log, params_.profile->playerName);
             });

  setShown("roomButton", !params_.disabledRoomButton);
  onTap("roomButton", [this] {
    goTo(STATE_FRIEND, [params = params_] {
      return std::make_shared<FriendRoomScene>(params.profile, params.backFromRoomFunc);
    });
  });
  onTap("removeButton", [this] {
    confirm(uiText("friendDetail.confirm.removeFriend.desc", params_.profile->playerName),
            uiText("friendDetail.confirm.removeFriend.title"),
            guard(this, [this] { closeThen(params_.removeFunc); }));
  });
  closeOnTap("btn_back");
}

void FriendDetailDialog::ready() {
  info_ ? refresh() : setShown("dialogSprite", false);
}

void FriendDetailDialog::shown() {
  if (!info_) return tellNoLongerFriends(always([] { goTo(STATE_FRIEND); }));
  const auto arrow = [this](int32_t index) {
    constexpr const char* TARGETS[] = {"wantedGroup", "friendly", "roomButton"};
    return index >= 0 && index < std::ssize(TARGETS) ? GuidePlace(placeOf(TARGETS[index]))
                                                     : std::nullopt;
  };
  const auto talk = [this, arrow] {
    processNoticeTutorial(NoticeFlagData::NOTICE_FRIEND_DETAIL, {}, guard(this, arrow));
  };
  hearts_->setValue(player().getFriendly(uid()));
  FriendlyRewardDialog::show({{uid(), info_->lastFriendlyLevel, params_.profile}},
                             guard(this, talk));
}

void FriendDetailDialog::advanceTime(double seconds) {
  ModalScene::advanceTime(seconds);
  if (hearts_) hearts_->advanceTime();
}

void FriendDetailDialog::refresh() {
  showWanted();
  setText("friendly", friendlinessText(uid()));
  const auto& logs = *player().getFriendPresentLogs(uid());
  log_.show({logs.rbegin(), logs.rend()});
}

void FriendDetailDialog::showWanted() {
  const auto& wanted = orEmpty(info_->wantedYolkmotes);
  const bool delivers = YolkmoteUtil::isOpenRanking(RankingDef::TYPE_DELIVER);
  for (size_t i = 0; i < part<quorral::Sprite>("wantedGroup")->children().size(); ++i) {
    const std::string slot = "wanted" + std::to_string(i) + ".";
    const auto def =
        i < wanted.size() && wanted[i] ? GameSetting::getYolkmote(wanted[i]->id) : nullptr;
    setShown(slot + "none", !def);
    setShown(slot + "iconGroup", def != nullptr);
    setEnabled(slot + "button", def != nullptr);
    showDeliverPoints(
        *this, def && delivers ? YolkmoteUtil::getDeliverPoint(*params_.profile, def->id) : 0,
        slot);
    if (!def) continue;
    showCreature(*this, def->id, slot);
    setText(slot + "name", def->name);
    onTap(slot + "button", [this, id = def->id] { tapWanted(id); });
  }
}

void FriendDetailDialog::tapWanted(int32_t yolkmoteId) {
  if (UserDataWrapper::yolkmotePart().getNumYolkmote(yolkmoteId) <= 0)
    return showCookingGuideDialog(*GameSetting::getYolkmote(yolkmoteId));
  const auto given = [this] {
    refresh();
    hearts_->setValue(player().getFriendly(uid()));
  };
  const auto reopen = [this] {
    closeThen(always([params = params_, state = *options.menu] { show(params, state); }));
  };
  offerPresent(*this, yolkmoteId, params_.profile,
               {.given = guard(this, given),
                .noLongerMutual = always([] { goTo(STATE_FRIEND); }),
                .noLongerWanted = guard(this, reopen),
                .deliverEnded = guard(this, [this] { showWanted(); })});
}

}  // namespace yolkmote
