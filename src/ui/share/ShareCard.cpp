#include "ui/share/ShareCard.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/events/Touch.h"
#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

void ShareCard::showCreature(const std::string& group, int32_t yolkmoteId) {
  part<vorel::ManuallySpineButton>(group + ".yolkmoteButton")->setup(queue, yolkmoteId);
}

void ShareCard::ready() {
  SoundManager::playEffect(SoundEffectConstants::BUTTON_SHARE_SCREENSHOT);
}

void ShareCard::addedToContainer() {
  setBackButtonCallback(guard(this, [this] { backButtonCallback(); }));
  setVisibleState(VISIBLE_NONE);
  BannerAdvertisingManager::hideAllBanner();
  Engine::addTouchStageCallback(classKey<ShareCard>(),
                                guard(this, [this](const quorral::Touch& touch) {
                                  if (touch.phase == quorral::TouchPhase::ENDED) share();
                                }));
}

void ShareCard::share() {
  Engine::removeTouchStageCallback(classKey<ShareCard>());
  setShown("hint", false);
  const quorral::Rectangle card(0, 0, Engine::sceneWidth(), Engine::sceneHeight());
  SnsShareDialog::show(quorral::Display::current().drawToBitmap(*displaySprite, card, 1),
                       sharing_.type, false, guard(this, [this] { backButtonCallback(); }),
                       sharing_.optionMessage, sharing_.yolkmoteId);
}

void ShareCard::backButtonCallback() {
  Engine::removeTouchStageCallback(classKey<ShareCard>());
  Screen::backButtonCallback();
  setBackButtonCallback({});
  Engine::popScene(self<ShareCard>());
}

void ShareCard::dispose() {
  Engine::removeTouchStageCallback(classKey<ShareCard>());
  Screen::dispose();
}

}  // namespace yolkmote
