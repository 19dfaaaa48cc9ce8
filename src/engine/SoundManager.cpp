/*
 * Answers the sound calls of the game without keeping any state. Requests for music and effects
 * leave their name in the debug log, the questions about playing sounds answer false or an empty
 * name, and the three volumes read 1. No order of calls is needed, as none of them affects
 * another.
 */
#include "engine/SoundManager.h"

#include "engine/Logger.h"

namespace yolkmote {

void SoundManager::init(const quorral::AssetManager&) {}
void SoundManager::advanceTime(double) {}
void SoundManager::shutdown() {}
void SoundManager::playMusic(const std::string& name, int32_t, int32_t) {
  Logger::debug("missing: playMusic {}", name);
}
void SoundManager::fadeInMusic(const std::string&, double, int32_t, int32_t) {}
void SoundManager::fadeOutMusic(double) {}
bool SoundManager::stopMusic() {
  return false;
}
std::string SoundManager::getPlayingMusicName() {
  return "";
}
void SoundManager::pause() {}
void SoundManager::resume() {}
void SoundManager::pauseInApp() {}
void SoundManager::resumeInApp() {}
// False tells the caller that the request was refused, so no handle will come through the
// callback. This agrees with isPlayingVoice, which is false for every handle.
bool SoundManager::playVoice(const std::string&, bool, int32_t, int32_t, Later<void(Handle)>) {
  return false;
}
void SoundManager::stopVoice(const Handle&) {}
bool SoundManager::isPlayingVoice(const Handle&) {
  return false;
}
bool SoundManager::isPlayingLoudVoice(const Handle&) {
  return false;
}
void SoundManager::loadEffect(const std::string&, Later<void(int32_t)>) {}
void SoundManager::playEffect(const std::string& name, int32_t, int32_t, Later<void(Handle)>,
                              double) {
  Logger::debug("missing: playEffect {}", name);
}
void SoundManager::stopEffect(const Handle&) {}
void SoundManager::stopEffectAll() {}
double SoundManager::musicVolume() {
  return 1;
}
void SoundManager::setMusicVolume(double) {}
double SoundManager::voiceVolume() {
  return 1;
}
void SoundManager::setVoiceVolume(double) {}
double SoundManager::effectVolume() {
  return 1;
}
void SoundManager::setEffectVolume(double) {}

}  // namespace yolkmote
