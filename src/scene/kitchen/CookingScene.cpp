#include "scene/kitchen/CookingScene.h"

#include "engine/Engine.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

CookingScene::CookingScene(Later<void()> showCallback, Later<void()> backCallback)
    : BaseScene(TYPE_MODAL_COVER),
      showCallback_(std::move(showCallback)),
      backCallback_(std::move(backCallback)) {
  scenePermanent = true;
}

void CookingScene::loadCookingScene(const Ptr<TaskQueue>&) {}
void CookingScene::setupCookingScene(const Ptr<TaskQueue>&, int32_t,
                                     const std::optional<NavigateParam>&) {}

void CookingScene::addedToContainer() {
  notBuiltYet("CookingScene");
  showCallback_();
  setBackButtonCallback(backCallback_);
}

void CookingScene::fadeOut() {
  Engine::popScene(std::static_pointer_cast<BaseScene>(shared_from_this()));
}

}  // namespace yolkmote
