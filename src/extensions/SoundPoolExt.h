/*
 * Declares a sound pool whose load, play, unload and status handler share one map from sound id to
 * load state. Sound ids come from load and stream ids from play, and stop and volume take the
 * latter. Statuses also go out through an event dispatcher.
 */
#pragma once

#include <map>

#include "engine/sound/SoundPool.h"
#include "platform/phone/NativeContext.h"
#include "platform/quorral/events/EventDispatcher.h"

namespace yolkmote {

/// Android's sound pool. On any other machine it is not usable, and its calls do nothing.
class SoundPoolExt : public SoundPool {
 public:
  static constexpr const char* SOUND_LOAD_COMPLETED = "SOUND_LOAD_COMPLETED";
  static constexpr const char* SOUND_LOAD_FAILED = "SOUND_LOAD_FAILED";
  // load returns these directly, and then the completion is neither stored nor called.
  static constexpr int32_t NO_FILE = -1, NO_POOL = -2;

  SoundPoolExt();

  bool isUsable() const override { return context_ != nullptr; }
  int32_t load(const std::string& file, runtime::Later<void(int32_t)> completion) override;
  void unload(int32_t soundId) override;
  int32_t play(int32_t soundId, double leftVolume, double rightVolume, int32_t loops,
               double rate) override;
  void stop(int32_t streamId) override;
  void volume(int32_t streamId, double leftVolume, double rightVolume);

  /// Hears each status, whose code and level are the event's data.
  void addStatusEventListener(const quorral::Listener& listener) {
    statuses_.addEventListener(STATUS, listener);
  }
  void removeStatusEventListener(const quorral::Listener& listener) {
    statuses_.removeEventListener(STATUS, listener);
  }

 private:
  static constexpr const char* STATUS = "status";
  struct LoadedSound {
    // Set by a completed load, and cleared again when play gets a null stream.
    bool active = false;
    runtime::Later<void(int32_t)> callback;
  };

  bool isActive(int32_t soundId) const;
  void onStatus(const std::string& code, const std::string& level);

  // Null for the whole life of the object when the extension couldn't be opened.
  std::unique_ptr<phone::NativeContext> context_;
  std::map<int32_t, LoadedSound> loadedSounds_;
  quorral::EventDispatcher statuses_;
};

}  // namespace yolkmote
