/*
 * Chooses the pose by whether the player has the place feature, and answers YES from btn0 and NO
 * from btn1.
 */
#include "scene/kitchen/roulette/CookingPlaceConfirmDialog.h"

#include "data/GameSetting.h"
#include "data/player/FeaturePart.h"

namespace yolkmote {

void CookingPlaceConfirmDialog::layoutBuilt(const BuildResult&) {
  pose("", hasFeature(FeatureDef::TYPE_PLACE) ? "pos0" : "pos1");
  closeOnTap("btn0", YES);
  closeOnTap("btn1", NO);
}

}  // namespace yolkmote
