#include "scene/kitchen/KitchenwareUI.h"

#include "scene/kitchen/KitchenWords.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using namespace kitchen;
using vorel::SpineModel;

namespace {
constexpr int32_t LOOP_REPEATS = 100;

const char* loopSoundOf(int32_t type) {
  switch (type) {
    case KitchenwareDef::TYPE_PAN:
      return Sounds::COOKING_PAN_SE;
    case KitchenwareDef::TYPE_POT:
      return Sounds::COOKING_POT_SE;
    case KitchenwareDef::TYPE_OVEN:
      return Sounds::COOKING_MICROWAVE_SE;
    default:
      return Sounds::COOKING_CHOP_BOARD_SE;
  }
}
}  // namespace

Ptr<SpineModel> KitchenwareUI::model() const {
  return part<SpineModel>("spineModel");
}

void KitchenwareUI::setup(int32_t type) {
  type_ = type;
  const auto plain = GameSetting::getKitchenwareByType(type, 0);
  const auto best = GameSetting::getKitchenware(slots().getHighestGradeKitchenwareId(type));
  const KitchenwareDef& ware = known(best ? best : plain);
  const std::string name = "kitchenware-" + std::to_string(ware.rsrc) + "-bg";

  if (const auto& place = orEmpty(known(plain).bgPos); place.size() == 2) {
    part("bg")->setX(place[0]);
    part("bg")->setY(place[1]);
  }
  if (type != KitchenwareDef::TYPE_EVENT)
    loadPicture("bg", "cooking-" + std::to_string(type), false);
  if (ware.existsImage) loadPicture("kitchenware", name, true);
  loads()->addTask(guard(this, [this, name, task = loads()] {
    model()->load(name + "_spine2", guard(this, [this, task] {
                    model()->show();
                    model()->changeAnimation("start", true);
                    task->taskDone();
                  }));
  }));
}

/// At its own size.
void KitchenwareUI::loadPicture(const std::string& path, const std::string& name, bool centred) {
  scene.loadTexture(name, guard(this, [=, this](const Ptr<quorral::Texture>& texture) {
                      const auto image = part<quorral::Image>(path);
                      image->setTexture(texture);
                      if (!texture) return;
                      image->readjustSize(texture->width(), texture->height());
                      if (centred) image->setPivotX(texture->width() / 2);
                    }));
}

void KitchenwareUI::release() {
  sound.stop();
  current_.reset();
  part<SpineModel>("arrowSpineModel")->hide();
  model()->finish();
  if (!model()->resourceName().empty()) Engine::removeSpineCache(model()->resourceName());
}

void KitchenwareUI::prepareFor(Animation next) {
  if (current_ != next)
    model()->changeAnimation(next == KITCHENWARE_ANIME_COMPLETED ? "cook_loop" : "start", true);
}

void KitchenwareUI::change(Animation next, bool fromItsStart) {
  if (std::exchange(current_, next) == next) return;
  sound.stop();
  part<SpineModel>("arrowSpineModel")->hide();
  switch (next) {
    case KITCHENWARE_ANIME_START:
      return model()->changeAnimation("start", true);
    case KITCHENWARE_ANIME_COOKING:
      if (!fromItsStart) return simmer();
      SoundManager::playEffect(Sounds::COOKING_START_ANIME);
      return model()->changeAnimation("cook_start", true, guard(this, [this] {
                                        if (current_ == KITCHENWARE_ANIME_COOKING) simmer();
                                      }));
    case KITCHENWARE_ANIME_COMPLETED:
      SoundManager::stopEffectAll();
      return playThenLoop("complete");
    case KITCHENWARE_ANIME_FAILED:
      return playThenLoop("fail");
  }
}

void KitchenwareUI::simmer() {
  model()->changeAnimation("cook_loop", true);
  SoundManager::stopEffectAll();
  sound.start(loopSoundOf(type_), LOOP_REPEATS);
}

/// For a dish that is done, well or badly.
void KitchenwareUI::playThenLoop(const std::string& name) {
  SoundManager::playEffect(Sounds::COOKING_DONE);
  model()->changeAnimation(name + "_start", true, guard(this, [this, name, playing = current_] {
                             if (current_ == playing)
                               model()->changeAnimation(name + "_loop", true);
                           }));
  const auto pointer = part<SpineModel>("arrowSpineModel");
  pointer->show();
  pointer->changeAnimation("start_loop", true);
}

}  // namespace yolkmote
