/*
 * Shows the icon, name and unlock condition of one creature's recipe, with a gauge of how far the
 * player has come.
 */
#include "scene/collection/LockedRecipeDialog.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "scene/collection/CreatureParts.h"

namespace yolkmote {

void LockedRecipeDialog::layoutBuilt(const BuildResult&) {
  const auto creature = GameSetting::getYolkmote(id_);
  // Without a record both values are 0, which showProgress draws as an empty bar.
  const auto record = UserDataWrapper::yolkmotePart().getYolkmote(id_);
  setPicture("icon", largeIconName(*creature));
  setText("name", creature->name);
  setText("condition", creature->conditionDesc);
  showProgress(*this, record ? record->currentValue : 0, record ? record->targetValue : 0);
  backOnTap("btn_back");
}

}  // namespace yolkmote
