#pragma once

#include "scene/title/CautionScene.h"

namespace yolkmote {

/// The maker's logo, then the page of advice.
class CompanyLogoScene : public CautionScene {
 public:
  CompanyLogoScene() : CautionScene("CompanyLogoLayout") {}

 protected:
  void start() override;
};

}  // namespace yolkmote
