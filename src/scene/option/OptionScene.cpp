#include "scene/option/OptionScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

OptionScene::OptionScene() : BaseScene(TYPE_COVER_ALL) {}

void OptionScene::addedToContainer() {
  notBuiltYet("OptionScene");
  HomeScene::open();
}

}  // namespace yolkmote
