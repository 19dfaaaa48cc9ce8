#include "scene/home/HomeScene.h"

#include "common/YolkmoteUtil.h"
#include "data/DecorationPart.h"
#include "data/GameSetting.h"
#include "data/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/display/Image.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

void HomeScene::open() {
  ResidentMenuUI_Yolkmote::sendChangeState(ResidentMenuUI_Yolkmote::STATE_HOME, always([] {
                                             Engine::switchScene(std::make_shared<HomeScene>());
                                           }));
}

void HomeScene::setupProgress(Later<void(double)> onProgress) {
  loadLayout("HomeLayout_1", [this](const auto&) { layoutBuilt(); });
  ResidentMenuUI_Yolkmote::getInstance()->loadMenuUI(queue);
  queue->startTask(guard(this, [onProgress](double progress) {
    if (progress >= 1) ResidentMenuUI_Yolkmote::getInstance()->completeMenuUI();
    onProgress(progress);
  }));
}

void HomeScene::layoutBuilt() {
  const auto decoration =
      GameSetting::getDecoration(UserDataWrapper::decorationPart().getHomeDecorationId());
  if (decoration) {
    const std::string name = "room-" + std::to_string(decoration->rsrc) + "-bg";
    TextureCollector::loadTextureForTask(queue, name,
                                         guard(this, [this](const Ptr<quorral::Texture>& texture) {
                                           part<quorral::Image>("room")->setTexture(texture);
                                         }));
  }
  const auto origin = part("yolkmoteGroup.origin");
  creature_ = part<vorel::ManuallySpineButton>("yolkmoteGroup.yolkmoteButton");
  creature_->setOrigin(origin->x(), origin->y());
  creature_->setup(queue, UserDataWrapper::wrapper().getPlacedYolkmoteId(), true);
}

void HomeScene::advanceTime(double seconds) {
  BaseScene::advanceTime(seconds);
  creature_->advanceTime(seconds);
}

void HomeScene::addedToContainer() {
  showResidentMenuUI(ResidentMenuUI_Yolkmote::VISIBLE_ON_WITHOUT_LOWER_BUTTON);
  setBackButtonCallback(YolkmoteUtil::confirmGameExit);
  SoundManager::playMusic(SoundEffectConstants::BGM_YOLKO_HOME, -1);
}

}  // namespace yolkmote
