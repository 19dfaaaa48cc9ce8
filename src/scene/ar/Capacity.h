#pragma once

#include "ui/kit/Parts.h"

namespace yolkmote {

/// How many creatures may stand in the camera, or stamps lie on a photo.
struct Capacity {
  int32_t type;  ///< of ARExpansionGoodsDef

  bool isForStamps() const;
  int16_t& steps() const;  ///< that the player has bought
  int32_t after(int32_t steps) const;
  int32_t maximum() const { return after(steps()); }
  bool canGrow() const;
  /// "yolkmote" or "stamp", in the names of its texts and pictures.
  std::string word() const { return isForStamps() ? "stamp" : "yolkmote"; }
  std::string text(const std::string& key) const { return uiText("ar." + word() + "." + key); }
};

}  // namespace yolkmote
