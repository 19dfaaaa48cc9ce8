/*
 * Adds one playing of a source to the mixer's output, with gains that glide towards the wanted
 * volume and pan. Setters and getters take the mixer's lock, while mixInto() already runs inside
 * it and pulls frames through readOn(), which also handles repeats. stop() just marks the channel;
 * mixInto() then fades it out and sets it to ENDED.
 */
#include "platform/runtime/SoundChannel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>

#include "platform/runtime/SoundMixer.h"

namespace runtime {
namespace {

/// The most that a gain changes from one frame to the next: a jump would be heard as a click.
constexpr float GAIN_STEP = 1.0f / 256;

// From 0 to 1 takes 256 frames. The last step is the remaining difference, so a fade to silence
// reaches exactly 0, which mixInto() tests for.
float approach(float from, float to) {
  return from + std::clamp(to - from, -GAIN_STEP, GAIN_STEP);
}

}  // namespace

SoundChannel::SoundChannel(Ptr<SoundSource> source, uint64_t startFrame, int32_t repeats,
                           double volume, double pan, const void* sound)
    : sound_(sound),
      source_(std::move(source)),
      frame_(startFrame),
      repeats_(repeats),
      volume_(volume),
      pan_(pan),
      isNew_(startFrame == 0) {}

void SoundChannel::setVolume(double volume) {
  std::lock_guard lock(soundMixer().mutex_);
  volume_ = volume;
}

void SoundChannel::setPan(double pan) {
  std::lock_guard lock(soundMixer().mutex_);
  pan_ = pan;
}

double SoundChannel::position() const {
  std::lock_guard lock(soundMixer().mutex_);
  return static_cast<double>(frame_) * 1000 / SoundMixer::RATE;
}

double SoundChannel::leftPeak() const {
  std::lock_guard lock(soundMixer().mutex_);
  return peak_.left;
}

double SoundChannel::rightPeak() const {
  std::lock_guard lock(soundMixer().mutex_);
  return peak_.right;
}

// A channel that has already ended keeps its state but still loses its callback.
void SoundChannel::stop() {
  ended_ = nullptr;
  std::lock_guard lock(soundMixer().mutex_);
  if (state_ == State::PLAYING) state_ = State::STOPPING;
}

void SoundChannel::onEnd(Later<void(const Ptr<SoundChannel>&)> callback) {
  ended_ = std::move(callback);
}

// Pan lowers the far side and leaves the near one: 0.5 gives left 0.5 and right 1. Any state but
// PLAYING wants silence, which is what makes a stopped channel fade.
SoundChannel::Gain SoundChannel::wantedGain(double share) const {
  if (state_ != State::PLAYING) return {};
  const double volume = std::max(volume_, 0.0) * share;
  return {static_cast<float>(volume * std::clamp(1 - pan_, 0.0, 1.0)),
          static_cast<float>(volume * std::clamp(1 + pan_, 0.0, 1.0))};
}

void SoundChannel::mixInto(float* output, size_t frames, double share) {
  std::array<int16_t, 2048> samples;
  const Gain wanted = wantedGain(share);
  // Holds for the first block alone. A start further into the sound keeps gain 0 here and rises
  // from silence.
  if (std::exchange(isNew_, false)) gain_ = wanted;
  peak_ = {};
  while (frames > 0 && state_ != State::ENDED) {
    // The buffer holds 1024 frames, so 3000 are mixed as 1024, 1024 and 952.
    size_t asked = std::min(frames, samples.size() / 2);
    size_t got = readOn(samples.data(), asked);
    for (size_t i = 0; i < got; ++i) {
      gain_ = {approach(gain_.left, wanted.left), approach(gain_.right, wanted.right)};
      float left = static_cast<float>(samples[2 * i]) / 32768 * gain_.left;
      float right = static_cast<float>(samples[2 * i + 1]) / 32768 * gain_.right;
      peak_ = {std::max(peak_.left, std::abs(left)), std::max(peak_.right, std::abs(right))};
      *output++ += left;
      *output++ += right;
    }
    frames -= got;
    bool faded = state_ == State::STOPPING && gain_.left == 0 && gain_.right == 0;
    // readOn() comes back short only when no repeat is left to fill the block.
    if (got < asked || faded) state_ = State::ENDED;
  }
}

// Fills the block across repeats, so that they follow without a gap. A sound of 300 frames with
// one repeat, asked for 1024, gives 300, rewinds, gives 300 more and returns 600.
size_t SoundChannel::readOn(int16_t* samples, size_t frames) {
  size_t total = 0;
  while (total < frames) {
    size_t got = source_->read(samples + 2 * total, frames - total);
    total += got;
    frame_ += got;
    if (got > 0) continue;
    // A sound without any frame would repeat for ever.
    if (repeats_ <= 0 || frame_ == 0) break;
    --repeats_;
    frame_ = 0;
    source_->rewind();
  }
  return total;
}

}  // namespace runtime
