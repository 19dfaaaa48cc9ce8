#pragma once

#include "engine/BaseScene.h"

namespace yolkmote {

/// The first login: terms of service, then name and profile. Its screens come later: until then it
/// leads straight home.
class OpeningScene : public BaseScene {
 public:
  static constexpr int32_t OPENING_PHASE_TERMS_OF_SERVICE = 0;

  OpeningScene(int32_t phase, const Value& areaIds);

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
