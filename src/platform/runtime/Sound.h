#pragma once

#include <cstdint>
#include <string>

#include "platform/runtime/SoundChannel.h"
#include "platform/runtime/Value.h"

namespace runtime {

/// An mp3 that can be played, several times at once too.
class Sound : public Object {
 public:
  /// Reads the file while it plays: for music and long voices. Throws DataError when the file can't
  /// be read or is no mp3.
  static Ptr<Sound> stream(const std::string& path);
  /// Decodes the whole sound at once: for effects. Throws DataError when the bytes are no mp3.
  static Ptr<Sound> decode(const Bytes& mp3);

  /// Starts at `startMillis`; each of the `repeats` after the first pass starts at the beginning.
  /// Null when no channel is free or the sound can't be read any more.
  Ptr<SoundChannel> play(double startMillis = 0, int32_t repeats = 0, double volume = 1,
                         double pan = 0) const;

 protected:
  /// A source that stands at `startFrame`; null when there is none any more.
  virtual Ptr<SoundSource> open(uint64_t startFrame) const = 0;
};

}  // namespace runtime
