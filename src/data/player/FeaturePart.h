#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// What the player has unlocked, by the types of FeatureDef.
class FeaturePart : public UserDataPart {
 public:
  void updateFeatures(const std::vector<int32_t>& features) { data().features = features; }
  /// Also true for everything that needn't be unlocked.
  bool existsFeature(int32_t type) const;
  int32_t getValue(int32_t type) const;
};

/// Whether the player who is logged in may use it.
bool hasFeature(int32_t type);

}  // namespace yolkmote
