#include "scene/linkage/LinkageScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

LinkageScene::LinkageScene() : BaseScene(TYPE_COVER_ALL) {}

void LinkageScene::addedToContainer() {
  notBuiltYet("LinkageScene");
  HomeScene::open();
}

}  // namespace yolkmote
