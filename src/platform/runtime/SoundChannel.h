#pragma once

#include <cstddef>
#include <cstdint>

#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace runtime {

/// Where the samples of a channel come from: 16-bit stereo at SoundMixer::RATE.
class SoundSource {
 public:
  virtual ~SoundSource() = default;
  /// Gives up to `frames` pairs of left and right; none at the end of the sound. May be called on
  /// the sound device's thread, but never by two threads at once.
  virtual size_t read(int16_t* samples, size_t frames) = 0;
  /// Back to the beginning, for a repeat.
  virtual void rewind() {}
};

/// One playing of a sound. It sounds on when nobody holds it. All calls belong to the frame thread.
class SoundChannel : public Object {
 public:
  /// Starts at `startFrame` of the sound, where the source must already stand; for SoundMixer.
  /// Channels of the same `sound` share their loudness; null is like no other.
  SoundChannel(Ptr<SoundSource> source, uint64_t startFrame, int32_t repeats, double volume,
               double pan, const void* sound);

  /// From 0 up; 1 leaves the sound as it is.
  void setVolume(double volume);
  /// From -1, left alone, to 1, right alone.
  void setPan(double pan);
  /// Milliseconds from the beginning of the sound, in a repeat too.
  double position() const;
  /// The greatest amplitudes of what was heard last, from 0 to 1.
  double leftPeak() const;
  double rightPeak() const;

  /// Ends the sound without an end event.
  void stop();
  /// Called once, when the sound has ended by itself after all its repeats.
  void onEnd(Later<void(const Ptr<SoundChannel>&)> callback);

 private:
  friend class SoundMixer;

  enum class State { PLAYING, STOPPING, ENDED };
  struct Gain {
    float left = 0, right = 0;
  };

  // These run in the mixer's lock. `share` is what other channels leave of the volume.
  void mixInto(float* output, size_t frames, double share);
  size_t readOn(int16_t* samples, size_t frames);
  Gain wantedGain(double share) const;

  const void* const sound_;
  Ptr<SoundSource> source_;
  uint64_t frame_;
  int32_t repeats_;
  double volume_;
  double pan_;
  State state_ = State::PLAYING;
  bool isNew_;  ///< at the beginning of the sound: it needn't rise from silence
  Gain gain_;
  Gain peak_;
  Later<void(const Ptr<SoundChannel>&)> ended_;
};

}  // namespace runtime
