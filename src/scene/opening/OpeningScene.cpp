#include "scene/opening/OpeningScene.h"

#include "engine/Engine.h"
#include "engine/Logger.h"
#include "scene/home/HomeScene.h"
#include "ui/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

OpeningScene::OpeningScene(int32_t, const Value&) : BaseScene(TYPE_COVER_ALL) {}

void OpeningScene::addedToContainer() {
  Logger::info("missing: OpeningScene");
  ResidentMenuUI_Yolkmote::sendChangeState(ResidentMenuUI_Yolkmote::STATE_HOME, always([] {
                                             Engine::switchScene(std::make_shared<HomeScene>());
                                           }));
}

}  // namespace yolkmote
