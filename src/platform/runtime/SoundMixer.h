#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

#include "platform/runtime/SoundChannel.h"

namespace runtime {

/// Mixes all that sounds into one stereo stream. The sound device pulls it once it is open; without
/// one, in tests and on machines that have none, the clock pulls it at each advance().
class SoundMixer {
 public:
  static constexpr int32_t RATE = 44100;
  static constexpr size_t MOST_CHANNELS = 32;

  SoundMixer();
  ~SoundMixer();

  /// False when the machine has no sound device.
  bool openDevice();
  void closeDevice();

  /// Once a frame: reports the sounds that have ended.
  void advance();

  /// Null when all channels are taken. The source must stand at `startFrame`.
  Ptr<SoundChannel> play(Ptr<SoundSource> source, uint64_t startFrame = 0, int32_t repeats = 0,
                         double volume = 1, double pan = 0);
  void stopAll();

  /// Gets everything that the clock pulls: pairs of left and right, from -1 to 1.
  using Listener = std::function<void(const std::vector<float>& samples)>;
  void listen(Listener listener) { listener_ = std::move(listener); }

 private:
  friend class SoundChannel;

  void mix(float* output, size_t frames);
  void pullByClock();

  /// Guards the channels and all that they hold against the device's thread.
  std::mutex mutex_;
  std::vector<Ptr<SoundChannel>> channels_;
  std::vector<Ptr<SoundChannel>> ended_;  ///< not yet reported
  uint32_t device_ = 0;
  Listener listener_;
  std::vector<float> pulled_;   ///< what the clock pulled last; kept for its memory
  uint32_t pulledAt_ = 0;       ///< time of the last pull by the clock
  uint32_t frameFraction_ = 0;  ///< thousandths of a frame still owed
};

/// The one mixer of the program.
SoundMixer& soundMixer();

}  // namespace runtime
