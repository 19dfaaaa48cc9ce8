/*
 * Loads, plays and unloads sounds through a native extension, with loadedSounds_ as the record of
 * the ids that may be used. load enters an id as inactive, and onStatus later switches it on or
 * off and answers the waiting completion. play and unload accept only active ids, so a caller must
 * wait for that answer.
 */
#include "extensions/SoundPoolExt.h"

#include <filesystem>

#include "platform/phone/Phone.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

SoundPoolExt::SoundPoolExt() {
  try {
    context_ = phone::openExtension("com.tallowfin.SoundPoolExt");
  } catch (const phone::MissingExtension&) {
    return;
  }
  context_->call("init");
  context_->listen([this](auto& code, auto& level) { onStatus(code, level); });
}

int32_t SoundPoolExt::load(const std::string& file, runtime::Later<void(int32_t)> completion) {
  if (!context_) return NO_POOL;
  std::error_code ignored;
  if (!std::filesystem::exists(file, ignored)) return NO_FILE;
  const int32_t id = context_->call("load", {file}).toInt(NO_FILE);
  if (id > 0) loadedSounds_[id] = {false, std::move(completion)};
  return id;
}

bool SoundPoolExt::isActive(int32_t soundId) const {
  const auto sound = loadedSounds_.find(soundId);
  return sound != loadedSounds_.end() && sound->second.active;
}

void SoundPoolExt::unload(int32_t soundId) {
  if (!isActive(soundId)) return;
  context_->call("unload", {soundId});
  loadedSounds_.erase(soundId);
}

int32_t SoundPoolExt::play(int32_t soundId, double leftVolume, double rightVolume, int32_t loops,
                           double rate) {
  if (!isActive(soundId)) return 0;
  const auto stream = context_->call("play", {soundId, leftVolume, rightVolume, loops, rate});
  // A null stream marks the sound inactive but leaves its entry, so later calls of play return 0
  // without reaching the native side.
  if (stream.isNull()) loadedSounds_[soundId].active = false;
  return stream.toInt();
}

void SoundPoolExt::stop(int32_t streamId) {
  if (context_) context_->call("stop", {streamId});
}

void SoundPoolExt::volume(int32_t streamId, double leftVolume, double rightVolume) {
  if (context_) context_->call("volume", {streamId, leftVolume, rightVolume});
}

void SoundPoolExt::onStatus(const std::string& code, const std::string& level) {
  statuses_.dispatchEventWith(STATUS, false, runtime::Value::List{code, level});
  const int32_t id = runtime::toInt(level);
  const auto sound = loadedSounds_.find(id);
  if (sound == loadedSounds_.end()) return;
  const bool isLoaded = sound->second.active = code == SOUND_LOAD_COMPLETED;
  // Taken out of the entry before it runs, so it answers once and may itself load or unload sounds
  // without touching a callback still in the map.
  const auto callback = std::exchange(sound->second.callback, {});
  if (!isLoaded && callback) loadedSounds_.erase(sound);
  // The sign carries the result: for sound 7 the completion gets 7 when it loaded and -7 when it
  // failed.
  callback(isLoaded ? id : -id);
}

}  // namespace yolkmote
