/*
 * Ties three sliders to the sound manager and to the stored local data through one table. A slider
 * starts from the volume in force, and each change sets the volume, copies it into the stored
 * field and saves.
 */
#include "scene/option/SettingDialog.h"

#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/sound/SoundManager.h"
#include "platform/tolvane/controls/Slider.h"

namespace yolkmote {

namespace {

struct SoundKind {
  const char* slider;
  double (*volume)();
  void (*setVolume)(double);
  // A pointer to the member, so that one handler can write whichever field the table names.
  double LocalData::*stored;
};
constexpr SoundKind KINDS[] = {
    {"slider0", SoundManager::musicVolume, SoundManager::setMusicVolume, &LocalData::musicVolume},
    {"slider1", SoundManager::effectVolume, SoundManager::setEffectVolume,
     &LocalData::effectVolume},
    {"slider2", SoundManager::voiceVolume, SoundManager::setVoiceVolume, &LocalData::voiceVolume}};

}  // namespace

void SettingDialog::layoutBuilt(const BuildResult&) {
  for (const SoundKind& kind : KINDS) {
    auto* slider = part<tolvane::Slider>(kind.slider).get();
    // Set before the listener is added, so that showing the current volume does not trigger a
    // save.
    slider->setValue(kind.volume());
    slider->addEventListener(Event::CHANGE, [slider, &kind] {
      kind.setVolume(slider->value());
      *DataStorage::getLocalData().*kind.stored = slider->value();
      DataStorage::saveLocalData();
    });
  }
  backOnTap("btn_back");
}

}  // namespace yolkmote
