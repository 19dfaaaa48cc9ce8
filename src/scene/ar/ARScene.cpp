#include "scene/ar/ARScene.h"

#include "engine/Engine.h"
#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

ARScene::ARScene() : BaseScene(TYPE_COVER_ALL) {}

void ARScene::addedToContainer() {
  notBuiltYet("ARScene");
  HomeScene::open();
}

void ARScene::show() {
  Engine::switchScene(std::make_shared<ARScene>());
}

}  // namespace yolkmote
