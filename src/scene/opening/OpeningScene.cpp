#include "scene/opening/OpeningScene.h"

#include "scene/home/HomeScene.h"
#include "util/Logger.h"

namespace yolkmote {

OpeningScene::OpeningScene(int32_t, const Value&) : BaseScene(TYPE_COVER_ALL) {}

void OpeningScene::addedToContainer() {
  Logger::info("missing: OpeningScene");
  HomeScene::open();
}

}  // namespace yolkmote
