#include "ui/kit/ModalScene.h"

#include "engine/motion/TweenAnimator.h"

namespace yolkmote {

ModalScene::ModalScene(std::string layout, int32_t menuFlags, Later<void(int32_t)> callback,
                       Type type)
    : BaseScene(type),
      menuFlags(menuFlags),
      layout_(std::move(layout)),
      callback_(std::move(callback)) {}

void ModalScene::setupProgress(Later<void(double)> onProgress) {
  loadLayout(layout_, [this](const Engine::BuildResult& result) {
    displaySprite->setVisible(false);
    layoutBuilt(result);
  });
  addTasks();
  queue->startTask(guard(this, [this, onProgress](double progress) {
    if (progress >= 1) ready();
    onProgress(progress);
  }));
}

void ModalScene::addedToContainer() {
  Engine::lockTouchInput(lockKey());
  setBackButtonCallback([this] { backButtonCallback(); });
  setVisibleState(menuFlags);
}

void ModalScene::transitionOpenFinished() {
  displaySprite->setVisible(true);
  const Later<void()> done = guard(this, [this] {
    Engine::unlockTouchInput(lockKey());
    shown();
  });
  play("show", done);
}

void ModalScene::close(int32_t result) {
  if (std::exchange(closing_, true)) return;
  BaseScene::backButtonCallback();
  Engine::lockTouchInput(lockKey());
  setBackButtonCallback({});
  const Later<void()> done = guard(this, [this, result] {
    Engine::unlockTouchInput(lockKey());
    const auto callback = std::exchange(callback_, {});
    Engine::popScene(self<ModalScene>());
    callback(result);
  });
  play("hide", done);
}

void ModalScene::play(const std::string& twname, const Later<void()>& done) {
  // A layout without the tween would never call back.
  if (!TweenAnimator::startItself(displaySprite, twname, false, always([done] { done(); }))) done();
}

}  // namespace yolkmote
