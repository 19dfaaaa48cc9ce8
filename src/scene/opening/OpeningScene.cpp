#include "scene/opening/OpeningScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

OpeningScene::OpeningScene(int32_t, const Value&) : BaseScene(TYPE_COVER_ALL) {}

void OpeningScene::addedToContainer() {
  notBuiltYet("OpeningScene");
  HomeScene::open();
}

}  // namespace yolkmote
