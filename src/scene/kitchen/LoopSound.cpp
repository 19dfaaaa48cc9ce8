#include "scene/kitchen/LoopSound.h"

namespace yolkmote {

void LoopSound::start(const std::string& name, int32_t repeats) {
  stop();
  name_ = name;
  repeats_ = repeats;
  handle_ = std::make_shared<SoundManager::Handle>();
  const auto keep = [wanted = std::weak_ptr(handle_)](const SoundManager::Handle& handle) {
    if (wanted.expired()) return SoundManager::stopEffect(handle);
    *wanted.lock() = handle;
  };
  SoundManager::playEffect(name_, repeats_, 0, runtime::always(keep));
}

void LoopSound::stop() {
  if (const auto handle = std::exchange(handle_, nullptr)) SoundManager::stopEffect(*handle);
}

void LoopSound::focusLost() {
  if (isPlaying()) SoundManager::stopEffectAll();
}

void LoopSound::focusGained() {
  SoundManager::stopEffectAll();
  if (isPlaying()) start(name_, repeats_);
}

}  // namespace yolkmote
