#include "scene/mission/MissionDetailDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemParam.h"
#include "data/player/Currencies.h"
#include "data/player/MissionPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/mission/MissionProgress.h"

namespace yolkmote {

MissionDetailDialog::MissionDetailDialog(Ptr<MissionData> mission)
    : ModalScene({.layout = "MissionDetailDialog_1", .type = TYPE_CAPTURED_COVER}),
      mission_(std::move(mission)) {}

void MissionDetailDialog::layoutBuilt(const BuildResult&) {
  setText("title", uiText("%missionDetail.title", mission_->number()));
  setText("desc", mission_->title());
  setShown("complete", UserDataWrapper::missionPart().isCleared(mission_->key));
  showProgress(*this, *mission_);
  const auto& rewards = orEmpty(mission_->rewards());
  setShown("rewardGroup", !rewards.empty());
  if (!rewards.empty()) showReward(*rewards.front());
  backOnTap("btn_back");
}

void MissionDetailDialog::showReward(const ItemParam& reward) {
  setItem(reward, "itemIcon", "itemName", "");
  setText("itemNum", YolkmoteUtil::getItemParamNum(reward));
  setShown("metalIcon", isMetal(reward));
  setShown("moneyIcon", isMoney(reward));
}

}  // namespace yolkmote
