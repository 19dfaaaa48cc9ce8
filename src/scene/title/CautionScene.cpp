#include "scene/title/CautionScene.h"

#include "engine/Engine.h"
#include "scene/title/InitialScene.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

constexpr double READING_SECS = 3;
constexpr const char* LOCK = "CautionScene";

}  // namespace

CautionScene::CautionScene(std::string layout) : Screen(std::move(layout)) {}

void CautionScene::layoutBuilt(const BuildResult&) {
  displaySprite->setVisible(false);
  Engine::lockTouchInput(LOCK);
  start();
}

void CautionScene::addedToContainer() {
  showResidentMenuUI(ResidentMenuUI_Yolkmote::VISIBLE_NONE);
  displaySprite->setVisible(true);
}

void CautionScene::transitionOpenFinished() {
  Engine::unlockTouchInput(LOCK);
}

void CautionScene::showCaution(double seconds) {
  play("spCaution", "show");
  after(READING_SECS, [this] { takeTouches(); });
  after(seconds, [this] { goTitle(); });
}

void CautionScene::takeTouches() {
  part("quad4Touch")->addEventListener(quorral::TouchEvent::TOUCH, [this](Event& event) {
    const auto& touches = static_cast<quorral::TouchEvent&>(event).touches;
    if (touches[0].phase != quorral::TouchPhase::HOVER) goTitle();
  });
}

void CautionScene::goTitle() {
  if (std::exchange(isLeaving_, true)) return;
  play("spCaution", "hide", guard(this, [] { InitialScene::switchNextScene(); }));
}

void CautionScene::after(double seconds, std::function<void()> action) {
  quorral::Display::current().juggler().delayCall(guard(this, std::move(action)), seconds);
}

}  // namespace yolkmote
