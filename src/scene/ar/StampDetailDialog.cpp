#include "scene/ar/StampDetailDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/player/FeaturePart.h"
#include "data/player/StampPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/ar/CameraEntrance.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

void StampDetailDialog::show(int32_t id) {
  if (const auto stamp = GameSetting::getStamp(id)) push<StampDetailDialog>(stamp);
}

void StampDetailDialog::layoutBuilt(const BuildResult&) {
  const auto owned = UserDataWrapper::stampPart().getStamp(stamp_->id);
  const int32_t held = owned ? owned->num : 0;
  setText("title", stamp_->name);
  setPicture("icon", YolkmoteUtil::getItemIconName(ItemParam::KIND_STAMP, stamp_->id));
  setText("num", withCommas(held));
  setText("desc", stamp_->desc);

  const bool isSold = stamp_->price != nullptr;
  const bool hasCamera = hasFeature(FeatureDef::TYPE_AR);
  setShown("shopButton", isSold);
  setShown("arButton", hasCamera);
  setEnabled("arButton", held > 0);
  pose("", isSold || hasCamera ? "pos1" : "pos0");
  pose("", isSold && hasCamera ? "num1" : "num0");
  onTap("shopButton", [] { goTo(STATE_SHOP); });
  onTap("arButton", [this] { enterCamera(*this); });
  backOnTap("btn_back");
}

}  // namespace yolkmote
