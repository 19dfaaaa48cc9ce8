#include "ui/share/ShareCard.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/events/Touch.h"
#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

void ShareCard::showCreature(const std::string& group, int32_t yolkmoteId) {
  part<vorel::ManuallySpineButton>(group + ".yolkmoteButton")->setup(queue, yolkmoteId);
}

void ShareCard::ready() {
  SoundManager::playEffect("capture");
}

void ShareCard::addedToContainer() {
  setBackButtonCallback(guard(this, [this] { backButtonCallback(); }));
  setVisibleState(VISIBLE_NONE);
  BannerAdvertisingManager::hideAllBanner();
  touchedStage_ =
      std::make_shared<Engine::TouchCallback::element_type>([this](const quorral::Touch& touch) {
        if (touch.phase == quorral::TouchPhase::ENDED) share();
      });
  Engine::addTouchStageCallback(touchedStage_);
}

void ShareCard::share() {
  stopListening();
  const quorral::Rectangle card(0, 0, Engine::sceneWidth(), Engine::sceneHeight());
  SnsShareDialog::show(quorral::Display::current().drawToBitmap(*displaySprite, card, 1),
                       sharing_.type, false, guard(this, [this] { backButtonCallback(); }),
                       sharing_.optionMessage, sharing_.yolkmoteId);
}

void ShareCard::backButtonCallback() {
  stopListening();
  Screen::backButtonCallback();
  setBackButtonCallback({});
  Engine::popScene(self<ShareCard>());
}

void ShareCard::stopListening() {
  if (touchedStage_) Engine::removeTouchStageCallback(std::exchange(touchedStage_, nullptr));
}

void ShareCard::dispose() {
  stopListening();
  Screen::dispose();
}

}  // namespace yolkmote
