/*
 * Checks the player's unlocked types against the feature definitions; a type that these don't list
 * is open to everyone.
 */
#include "data/player/FeaturePart.h"

#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

bool FeaturePart::existsFeature(int32_t type) const {
  return !GameSetting::getFeature().exists(type) ||
         std::ranges::count(orEmpty(data().features), type) > 0;
}

// 0 comes back for a locked feature as well as for one without a parameter.
int32_t FeaturePart::getValue(int32_t type) const {
  const auto param = valueAt(GameSetting::getFeature().paramMap, type);
  return param && existsFeature(type) ? param->value : 0;
}

bool hasFeature(int32_t type) {
  return UserDataWrapper::featurePart().existsFeature(type);
}

}  // namespace yolkmote
