#include "platform/runtime/SoundMixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <future>
#include <thread>

#include "platform/runtime/Clock.h"

namespace runtime {
namespace {

constexpr size_t BLOCK_FRAMES = 1024;
/// A device that doesn't ask for that long sleeps, with the screen or a headset.
constexpr uint32_t DEVICE_PATIENCE_MILLIS = 1000;
/// The loudest sample, some 1.5 dB below the full scale, and how fast the limiter lets go again.
constexpr float CEILING = 0.84f;
constexpr float LIMIT_STEP = 1 / (0.3f * SoundMixer::RATE);

/// A longer step of the clock is an absence, in which nothing was played.
constexpr int32_t LONGEST_PULL_MILLIS = 10'000;

}  // namespace

SoundMixer& soundMixer() {
  static SoundMixer mixer;
  return mixer;
}

SoundMixer::SoundMixer() : pulledAt_(getTimer()) {}

SoundMixer::~SoundMixer() {
  closeDevice();
}

bool SoundMixer::openDevice() {
  if (device_ != 0) return true;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  SDL_AudioSpec spec{};
  spec.freq = RATE;
  spec.format = AUDIO_F32SYS;
  spec.channels = 2;
  spec.samples = BLOCK_FRAMES;
  spec.userdata = this;
  spec.callback = [](void* self, Uint8* output, int size) {
    auto& mixer = *static_cast<SoundMixer*>(self);
    mixer.deviceCalled_ = true;
    mixer.mix(reinterpret_cast<float*>(output), static_cast<size_t>(size) / (2 * sizeof(float)));
  };
  device_ = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
  if (device_ == 0) {
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
  }
  deviceCalledAt_ = getTimer();
  SDL_PauseAudioDevice(device_, 0);
  return true;
}

void SoundMixer::closeDevice() {
  if (device_ == 0) return;
  // A device that takes no more sound never lets go, and would keep the program from its end.
  std::promise<void> closed;
  const std::future<void> end = closed.get_future();
  std::thread([device = device_, closed = std::move(closed)]() mutable {
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    closed.set_value();
  }).detach();
  end.wait_for(std::chrono::milliseconds(DEVICE_PATIENCE_MILLIS));
  device_ = 0;
  pulledAt_ = getTimer();
}

Ptr<SoundChannel> SoundMixer::play(Ptr<SoundSource> source, uint64_t startFrame, int32_t repeats,
                                   double volume, double pan, const void* sound) {
  auto channel =
      std::make_shared<SoundChannel>(std::move(source), startFrame, repeats, volume, pan, sound);
  std::lock_guard lock(mutex_);
  auto playing = std::ranges::count(channels_, SoundChannel::State::PLAYING,
                                    [](const auto& other) { return other->state_; });
  if (static_cast<size_t>(playing) >= MOST_CHANNELS) return nullptr;
  channels_.push_back(channel);
  return channel;
}

void SoundMixer::stopAll() {
  std::vector<Ptr<SoundChannel>> dropped;  // destroyed after the lock
  std::lock_guard lock(mutex_);
  dropped.swap(channels_);
  ended_.clear();
}

bool SoundMixer::isPulledByDevice() {
  if (device_ == 0) return false;
  const uint32_t now = getTimer();
  if (deviceCalled_.exchange(false)) deviceCalledAt_ = now;
  if (now - deviceCalledAt_ >= DEVICE_PATIENCE_MILLIS) return false;
  pulledAt_ = now;
  return true;
}

void SoundMixer::advance() {
  if (!isPulledByDevice()) pullByClock();
  {
    std::lock_guard lock(mutex_);
    auto firstEnded = std::stable_partition(
        channels_.begin(), channels_.end(),
        [](const auto& channel) { return channel->state_ != SoundChannel::State::ENDED; });
    ended_.insert(ended_.end(), firstEnded, channels_.end());
    channels_.erase(firstEnded, channels_.end());
  }
  while (!ended_.empty()) {
    auto channel = ended_.front();
    ended_.erase(ended_.begin());
    std::exchange(channel->ended_, nullptr)(channel);
  }
}

void SoundMixer::pullByClock() {
  uint32_t now = getTimer();
  auto elapsed = std::clamp(static_cast<int32_t>(now - pulledAt_), 0, LONGEST_PULL_MILLIS);
  pulledAt_ = now;
  uint64_t owed = static_cast<uint64_t>(elapsed) * RATE + frameFraction_;
  frameFraction_ = static_cast<uint32_t>(owed % 1000);
  for (size_t frames = owed / 1000; frames > 0; frames -= pulled_.size() / 2) {
    pulled_.resize(2 * std::min(frames, BLOCK_FRAMES));
    mix(pulled_.data(), pulled_.size() / 2);
    if (listener_) listener_(pulled_);
  }
}

void SoundMixer::mix(float* output, size_t frames) {
  std::fill_n(output, 2 * frames, 0.0f);
  std::lock_guard lock(mutex_);
  for (const auto& channel : channels_) channel->mixInto(output, frames, shareOf(*channel));
  limit(output, frames);
}

double SoundMixer::shareOf(const SoundChannel& channel) const {
  const auto playings = std::ranges::count_if(channels_, [&](const auto& other) {
    return other->sound_ == channel.sound_ && other->state_ != SoundChannel::State::ENDED;
  });
  return channel.sound_ ? 1 / std::sqrt(std::max<double>(playings, 1)) : 1;
}

void SoundMixer::limit(float* output, size_t frames) {
  for (float* const end = output + 2 * frames; output < end; output += 2) {
    const float peak = std::max(std::abs(output[0]), std::abs(output[1]));
    limit_ = std::min(limit_ + LIMIT_STEP, 1.0f);
    if (peak * limit_ > CEILING) limit_ = CEILING / peak;
    output[0] *= limit_;
    output[1] *= limit_;
  }
}

}  // namespace runtime
