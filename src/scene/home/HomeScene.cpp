#include "scene/home/HomeScene.h"

#include "common/YolkmoteUtil.h"
#include "common/voice/VoiceManager.h"
#include "data/DecorationPart.h"
#include "data/GameSetting.h"
#include "data/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/display/Image.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/NotBuiltYet.h"
#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

HomeScene::HomeScene(int32_t kitchenwareType, std::optional<NavigateParam> navigateParam)
    : Screen("HomeLayout_1"), kitchenwareType_(kitchenwareType), navigateParam_(navigateParam) {}

void HomeScene::openKitchen(int32_t kitchenwareType, std::optional<NavigateParam> navigateParam) {
  ResidentMenuUI_Yolkmote::sendChangeState(
      ResidentMenuUI_Yolkmote::STATE_HOME, always([=] {
        Engine::switchScene(std::make_shared<HomeScene>(kitchenwareType, navigateParam));
      }));
}

std::vector<std::string> HomeScene::getVoicePaths(const std::vector<int32_t>& yolkmoteIds) {
  std::vector<std::string> paths;
  const auto add = [&](int32_t voiceId) {
    const auto voice = GameSetting::getVoice(voiceId);
    if (!voice) return;
    for (const std::string& path : VoiceManager::getPaths(*voice)) {
      if (std::ranges::count(paths, path) == 0) paths.push_back(path);
    }
  };
  const TouchDef& touch = GameSetting::getTouch();
  for (const auto& ids : orEmpty(touch.randomVoiceIds)) std::ranges::for_each(ids, add);
  for (const auto* events : {&touch.voiceEvents, &touch.itemEvents}) {
    for (const auto& event : orEmpty(*events)) {
      if (event && event->voice > 0) add(event->voice);
    }
  }
  for (const int32_t id : yolkmoteIds) {
    if (const auto creature = GameSetting::getYolkmote(id))
      std::ranges::for_each(orEmpty(creature->voices), add);
  }
  return paths;
}

bool HomeScene::isStartableConditionByNotice(int32_t) {
  notBuiltYet("HomeScene::isStartableConditionByNotice");
  return false;
}

void HomeScene::usefulButtonSE() {
  SoundManager::playEffect(SoundEffectConstants::HOME_USEFUL_BUTTON1);
}

void HomeScene::addTasks() {
  ResidentMenuUI_Yolkmote::getInstance()->loadMenuUI(queue);
}

void HomeScene::ready() {
  ResidentMenuUI_Yolkmote::getInstance()->completeMenuUI();
}

void HomeScene::layoutBuilt(const BuildResult&) {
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
  Screen::advanceTime(seconds);
  creature_->advanceTime(seconds);
}

void HomeScene::addedToContainer() {
  showResidentMenuUI(ResidentMenuUI_Yolkmote::VISIBLE_ON_WITHOUT_LOWER_BUTTON);
  setBackButtonCallback(always(YolkmoteUtil::confirmGameExit));
  SoundManager::playMusic(SoundEffectConstants::BGM_YOLKO_HOME, -1);
}

}  // namespace yolkmote
