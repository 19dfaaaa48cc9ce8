#pragma once

#include <cstdint>
#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The phone's own player for short sounds, which starts them without delay.
class SoundPool {
 public:
  virtual ~SoundPool() = default;

  virtual bool isUsable() const = 0;
  /// `file` is a full path. Answers the sound's id, with which `completion` is called once it can
  /// be played, or with the negative id when that fails. An answer of 0 or below is a failure at
  /// once; the completion then isn't called.
  virtual int32_t load(const std::string& file, runtime::Later<void(int32_t)> completion) = 0;
  virtual void unload(int32_t soundId) = 0;
  /// Answers the id of the new stream, 0 when it can't be played. A `rate` of 2 is twice as fast.
  virtual int32_t play(int32_t soundId, double leftVolume = 1, double rightVolume = 1,
                       int32_t loops = 0, double rate = 1) = 0;
  virtual void stop(int32_t streamId) = 0;
};

}  // namespace yolkmote
