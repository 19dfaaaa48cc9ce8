#pragma once

#include <cstdint>
#include <string>

#include "platform/runtime/SoundChannel.h"
#include "platform/runtime/Value.h"

namespace runtime {

/// An mp3 that can be played, several times at once too.
class Sound : public Object {
 public:
  /// Decodes the file while it plays: for music and long voices. Throws DataError when it can't be
  /// read or is no mp3.
  static Ptr<Sound> stream(const std::string& path);
  /// Decodes the whole sound at once: for effects. Throws DataError when the bytes are no mp3.
  static Ptr<Sound> decode(const Bytes& mp3);

  /// Starts at `startMillis`; each of the `repeats` after the first pass starts at the beginning.
  /// A `rate` of 2 plays it twice as fast and an octave higher; the channel's position tells the
  /// time that was heard. Null when no channel is free.
  Ptr<SoundChannel> play(double startMillis = 0, int32_t repeats = 0, double volume = 1,
                         double pan = 0, double rate = 1) const;

 protected:
  /// A source that stands at `startFrame`.
  virtual Ptr<SoundSource> open(uint64_t startFrame) const = 0;
};

}  // namespace runtime
