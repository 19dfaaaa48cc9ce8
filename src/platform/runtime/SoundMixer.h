#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

#include "platform/runtime/SoundChannel.h"

namespace runtime {

/// Mixes all that sounds into one stereo stream. The sound device pulls it once it is open; without
/// one, in tests and on machines that have none, and while it sleeps, the clock pulls it at each
/// advance(). Many playings of one sound are little louder than one, and what would be too loud all
/// the same is turned down.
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

  /// Null when all channels are taken. The source must stand at `startFrame`; `sound` tells which
  /// channels play the same.
  Ptr<SoundChannel> play(Ptr<SoundSource> source, uint64_t startFrame = 0, int32_t repeats = 0,
                         double volume = 1, double pan = 0, const void* sound = nullptr);
  void stopAll();

  /// Gets everything that the clock pulls: pairs of left and right, from -1 to 1.
  using Listener = std::function<void(const std::vector<float>& samples)>;
  void listen(Listener listener) { listener_ = std::move(listener); }

 private:
  friend class SoundChannel;

  void mix(float* output, size_t frames);
  void limit(float* output, size_t frames);
  /// How much of its volume a channel keeps beside others of the same sound.
  double shareOf(const SoundChannel& channel) const;
  bool isPulledByDevice();
  void pullByClock();

  /// Guards the channels and all that they hold against the device's thread.
  std::mutex mutex_;
  std::vector<Ptr<SoundChannel>> channels_;
  std::vector<Ptr<SoundChannel>> ended_;  ///< not yet reported
  float limit_ = 1;                       ///< what the whole is turned down to, from 0 to 1
  uint32_t device_ = 0;
  std::atomic<bool> deviceCalled_ = false;  ///< since the last advance()
  uint32_t deviceCalledAt_ = 0;             ///< time of the last advance() that found it so
  Listener listener_;
  std::vector<float> pulled_;   ///< what the clock pulled last; kept for its memory
  uint32_t pulledAt_ = 0;       ///< up to when all was pulled
  uint32_t frameFraction_ = 0;  ///< thousandths of a frame still owed
};

/// The one mixer of the program.
SoundMixer& soundMixer();

}  // namespace runtime
