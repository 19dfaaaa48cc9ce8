#include "scene/mission/MissionScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

MissionScene::MissionScene() : BaseScene(TYPE_COVER_ALL) {}

void MissionScene::addedToContainer() {
  notBuiltYet("MissionScene");
  HomeScene::open();
}

}  // namespace yolkmote
