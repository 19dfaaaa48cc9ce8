#include "ui/kit/ModalScene.h"

#include "engine/Engine.h"
#include "engine/sound/SoundManager.h"

namespace yolkmote {

ModalScene::ModalScene(Options chosen)
    : Screen(chosen.layout, chosen.type), options(std::move(chosen)) {}

ModalScene::ModalScene(Options chosen, Later<void(int32_t)> answer)
    : ModalScene(std::move(chosen)) {
  answer_ = std::move(answer);
}

ModalScene::ModalScene(Options chosen, const Later<void()>& closed)
    : ModalScene(std::move(chosen)) {
  answer_ = always([closed] { closed(); });
}

void ModalScene::place(Ptr<BaseScene> dialog) {
  Engine::pushScene(std::move(dialog), TransitionEffect::TYPE_NONE, false);
}

void ModalScene::dispose() {
  answer_ = {};
  Screen::dispose();
}

// ---- coming --------------------------------------------------------------------------------

void ModalScene::setupProgress(Later<void(double)> onProgress) {
  setVisible(false);
  Screen::setupProgress(std::move(onProgress));
}

void ModalScene::addedToContainer() {
  if (options.locks) lockInput(true);
  const bool ignored = options.backKey == BACK_IGNORED;
  setBackButtonCallback(ignored ? Later<void()>() : guard(this, [this] { backButtonCallback(); }));
  if (options.menu) setVisibleState(*options.menu);
}

void ModalScene::transitionOpenFinished() {
  setVisible(true);
  displaySprite->setVisible(true);
  appear();
}

void ModalScene::appear() {
  if (closing_) return;
  if (!options.sound.empty()) SoundManager::playEffect(options.sound);
  play(turning_ ? page : animatedPart, "show", guard(this, [this] {
         // "hide" ends a "show" that still runs, and keeps the lock.
         if (closing_) return;
         turning_ = false;
         lockInput(false);
         shown();
       }));
}

void ModalScene::turnPage(std::function<void()> fill) {
  if (closing_ || std::exchange(turning_, true)) return;
  lockInput(true);
  play(page, "hide", guard(this, [this, fill] { load(fill, guard(this, [this] { appear(); })); }));
}

void ModalScene::nextPageOrClose(size_t numPages, std::function<void()> fill) {
  if (currentPage_ + 1 >= numPages) return close();
  turnPage([this, fill] {
    ++currentPage_;
    fill();
  });
}

// ---- going ---------------------------------------------------------------------------------

void ModalScene::close(int32_t answer) {
  if (closing_) return;
  closeThen(always([callback = std::exchange(answer_, {}), answer] { callback(answer); }));
}

void ModalScene::closeThen(Later<void()> then) {
  if (std::exchange(closing_, true)) return;
  if (options.menu) BaseScene::backButtonCallback();
  if (Engine::isTopScene(this)) {
    lockInput(true);
    setBackButtonCallback({});
  } else {
    // The player is busy with what lies above, and a lock would swallow his tap there.
    setTouchable(false);
  }
  closing();
  if (options.answering == BEFORE_HIDE) std::exchange(then, {})();
  play(animatedPart, "hide", guard(this, [this, then] {
         lockInput(false);
         if (options.answering != NEVER_POPS) Engine::popScene(self<ModalScene>());
         then();
       }));
}

void ModalScene::closeOnTap(std::string_view path, int32_t answer) {
  onTap(path, [this, answer] { close(answer); });
}

void ModalScene::backOnTap(std::string_view path) {
  onTap(path, [this] { backButtonCallback(); });
}

}  // namespace yolkmote
