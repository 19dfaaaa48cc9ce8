#include "scene/profile/ProfileScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

ProfileScene::ProfileScene() : BaseScene(TYPE_COVER_ALL) {}

void ProfileScene::addedToContainer() {
  notBuiltYet("ProfileScene");
  HomeScene::open();
}

}  // namespace yolkmote
