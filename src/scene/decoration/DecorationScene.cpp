#include "scene/decoration/DecorationScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

DecorationScene::DecorationScene() : BaseScene(TYPE_COVER_ALL) {}

void DecorationScene::addedToContainer() {
  notBuiltYet("DecorationScene");
  HomeScene::open();
}

}  // namespace yolkmote
