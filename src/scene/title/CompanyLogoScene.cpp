#include "scene/title/CompanyLogoScene.h"

namespace yolkmote {

void CompanyLogoScene::start() {
  play("logoGroup", "show");
  play("spCaution", "def");
  after(3, [this] { play("logoGroup", "hide", guard(this, [this] { showCaution(5); })); });
}

}  // namespace yolkmote
