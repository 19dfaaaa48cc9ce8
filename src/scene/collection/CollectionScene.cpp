#include "scene/collection/CollectionScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

CollectionScene::CollectionScene() : BaseScene(TYPE_COVER_ALL) {}

void CollectionScene::addedToContainer() {
  notBuiltYet("CollectionScene");
  HomeScene::open();
}

}  // namespace yolkmote
