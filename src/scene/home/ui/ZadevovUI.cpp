/*
 * Changes a picture every INTERVAL behind a flicker and shows the group while a video reward can
 * be had. setup() queues all the pictures for loading, shows the first and sets the first deadline
 * for advanceTime().
 */
#include "scene/home/ui/ZadevovUI.h"

#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/VideoAdPart.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

namespace {

std::string pictureOf(int32_t id) {
  return "zadevov-" + std::to_string(id);
}

}  // namespace

void ZadevovUI::setup() {
  for (const int32_t id : orEmpty(GameSetting::getRule().zadevovIds))
    TextureCollector::loadTextureForTask(loads(), pictureOf(id), {});
  showPicture();
  nextTime_ = Engine::now() + INTERVAL;
}

void ZadevovUI::update() {
  setVisible(UserDataWrapper::videoAdPart().isAcquirable());
}

void ZadevovUI::advanceTime() {
  if (!Engine::hasCome(nextTime_)) return;
  nextTime_ = Engine::now() + INTERVAL;
  ++currentIndex_;
  auto* flicker = part<vorel::SpineModel>("spineModel").get();
  flicker->show();
  // The picture is swapped between the two animations, and the model hides itself after the
  // second.
  flicker->changeAnimation("start1", true, guard(this, [this, flicker] {
                             showPicture();
                             flicker->changeAnimation("start2", false,
                                                      guard(this, [flicker] { flicker->hide(); }));
                           }));
}

void ZadevovUI::showPicture() {
  const auto& ids = orEmpty(GameSetting::getRule().zadevovIds);
  // The index just grows and is wrapped here: with 3 ids, an index of 4 shows ids[1]. The check
  // for an empty list also avoids a remainder by zero.
  setPicture("image", ids.empty() ? "" : pictureOf(ids[currentIndex_ % ids.size()]));
}

}  // namespace yolkmote
