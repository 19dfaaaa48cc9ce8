#include "engine/sound/SoundManager.h"

#include <set>

#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/PooledSounds.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/SoundFiles.h"
#include "platform/runtime/Shutdown.h"
#include "platform/runtime/SoundMixer.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

namespace {

constexpr double LOUD = 0.01;  ///< of both peaks together

using Channel = Ptr<runtime::SoundChannel>;

std::function<Ptr<SoundPool>()> openSoundPool;

}  // namespace

struct SoundManager::State {
  /// Decided once, at the first effect.
  PooledSounds* pooledEffects() {
    if (!pooled) pooled = openPool();
    return pooled->get();
  }
  double effectFactor(const std::string& name) const {
    return runtime::valueAt(effectFactors, name, 1);
  }
  /// The pool never tells when a stream has ended, but only so many can sound at once.
  void noteShortStream(int32_t stream) {
    shortStreams.push_back(stream);
    if (shortStreams.size() <= runtime::SoundMixer::MOST_CHANNELS) return;
    playingEffects.erase(shortStreams.front());
    shortStreams.pop_front();
  }
  const runtime::Life& life() const { return token; }

  bool paused = false, pausedInApp = false;
  MusicPlayer music;

  double voiceVolume = 1;
  SoundBank voices;
  std::set<Handle> playingVoices;

  double effectVolume = 1;
  std::map<std::string, double> effectFactors;
  SoundBank effects;
  std::optional<std::unique_ptr<PooledSounds>> pooled;  ///< null when there is no usable pool
  std::set<Handle> playingEffects;
  std::deque<int32_t> shortStreams;  ///< of the pool, without loops; the oldest first

 private:
  static std::unique_ptr<PooledSounds> openPool() {
    if (!Engine::isAndroidPlatform() || !openSoundPool) return nullptr;
    if (!DataStorage::getLocalData()->isUseSoundPool()) return nullptr;
    auto pool = openSoundPool();
    return pool && pool->isUsable() ? std::make_unique<PooledSounds>(std::move(pool)) : nullptr;
  }

  runtime::Life token;
};

std::unique_ptr<SoundManager::State> SoundManager::state_;

SoundManager::State& SoundManager::state() {
  if (!state_) {
    state_ = std::make_unique<State>();
    runtime::atShutdown(shutdown);
  }
  return *state_;
}

void SoundManager::init(const quorral::AssetManager& assets) {
  const Value settings = assets.getObject("effect_setting");
  if (settings.isNull()) return;
  for (const Value& effect : settings["effect"].asList())
    state().effectFactors[effect["name"].asText()] = effect["volume"].asNumber();
}

void SoundManager::offerSoundPool(std::function<Ptr<SoundPool>()> open) {
  openSoundPool = std::move(open);
}

void SoundManager::shutdown() {
  state_ = nullptr;
  runtime::soundMixer().stopAll();
}

void SoundManager::advanceTime(double realSeconds) {
  state().music.advanceTime(realSeconds, hasVoicePlayingList());
}

// ---- music ---------------------------------------------------------------------------------

void SoundManager::playMusic(const std::string& name, int32_t loops, int32_t startTime) {
  if (enableMusic) state().music.play({name, loops, static_cast<double>(startTime)});
}

void SoundManager::playMusicId(int32_t id, int32_t loops, int32_t startTime) {
  playMusic(runtime::toText(id), loops, startTime);
}

void SoundManager::fadeInMusic(const std::string& name, double seconds, int32_t loops,
                               int32_t startTime) {
  if (enableMusic) state().music.fadeIn({name, loops, static_cast<double>(startTime)}, seconds);
}

void SoundManager::fadeOutMusic(double seconds) {
  state().music.fadeOut(seconds);
}

bool SoundManager::stopMusic() {
  return state().music.stop();
}

std::string SoundManager::getplayingMusicName() {
  return state().music.playingName();
}

double SoundManager::musicVolume() {
  return state().music.volume();
}

void SoundManager::setMusicVolume(double volume) {
  state().music.setVolume(std::min(volume, 1.0));
}

// ---- pauses --------------------------------------------------------------------------------

bool SoundManager::isPaused() {
  return state().paused || state().pausedInApp;
}

void SoundManager::setPaused(bool State::*flag, bool paused) {
  const bool before = isPaused();
  state().*flag = paused;
  if (isPaused() == before) return;
  if (paused) {
    state().music.pause();
  } else {
    state().music.resume();
  }
}

void SoundManager::pause() {
  setPaused(&State::paused, true);
}

void SoundManager::resume() {
  setPaused(&State::paused, false);
}

void SoundManager::pauseInApp() {
  setPaused(&State::pausedInApp, true);
}

void SoundManager::resumeInApp() {
  setPaused(&State::pausedInApp, false);
}

// ---- voices --------------------------------------------------------------------------------

void SoundManager::loadVoice(const std::string& id, const std::string& path,
                             Later<void(int32_t)> callback) {
  state().voices.load(id, path, std::move(callback));
}

void SoundManager::loadVoiceForTask(const Ptr<vorel::TaskQueue>& queue, const std::string& path) {
  queue->addTask(always([queue, path] {
    loadVoice(getVoiceId(path), path, always([queue] { queue->taskDone(); }));
  }));
}

std::string SoundManager::getVoiceId(const std::string& path) {
  constexpr std::string_view folder = "voice/";
  const size_t place = path.rfind(folder);
  const size_t start = place == std::string::npos ? 0 : place + folder.size();
  const size_t end = path.rfind(".mp3");
  return path.substr(start, end == std::string::npos || end < start ? end : end - start);
}

bool SoundManager::playVoice(const std::string& path, bool quickly, int32_t loops,
                             int32_t startTime, Later<void(Handle)> callback) {
  if (quickly)
    return playVoiceQuickly(getVoiceId(path), path, loops, startTime, std::move(callback));
  if (isPaused() || !enableVoice) return false;
  findSoundFile(path, guard(&state(), [=](const std::string& file) {
                  startVoice(openSoundFile(path, file), loops, startTime, callback);
                }));
  return true;
}

bool SoundManager::playVoiceQuickly(const std::string& id, const std::string& path, int32_t loops,
                                    int32_t startTime, Later<void(Handle)> callback) {
  if (isPaused() || !enableVoice) return false;
  loadVoice(id, path, guard(&state(), [=] {
              startVoice(state().voices.find(id), loops, startTime, callback);
            }));
  return true;
}

void SoundManager::startVoice(const Ptr<runtime::Sound>& sound, int32_t loops, int32_t startTime,
                              const Later<void(Handle)>& callback) {
  State& s = state();
  const auto channel = sound ? sound->play(startTime, loops, s.voiceVolume) : nullptr;
  if (!channel) return callback({});
  s.playingVoices.insert(channel);
  channel->onEnd(guard(&s, [&s](const Channel& ended) { s.playingVoices.erase(ended); }));
  callback(channel);
}

void SoundManager::stopVoice(const Handle& handle) {
  if (const auto* channel = std::get_if<Channel>(&handle)) (*channel)->stop();
  state().playingVoices.erase(handle);
}

bool SoundManager::isPlayingVoice(const Handle& handle) {
  return state().playingVoices.count(handle);
}

bool SoundManager::isPlayingLoudVoice(const Handle& handle) {
  const auto* channel = std::get_if<Channel>(&handle);
  return channel && (*channel)->leftPeak() + (*channel)->rightPeak() > LOUD;
}

bool SoundManager::hasVoicePlayingList() {
  return !state().playingVoices.empty();
}

void SoundManager::unloadAllVoice() {
  state().voices.unloadAll();
}

double SoundManager::voiceVolume() {
  return state().voiceVolume;
}

void SoundManager::setVoiceVolume(double volume) {
  state().voiceVolume = std::min(volume, 1.0);
  for (const Handle& voice : state().playingVoices)
    std::get<Channel>(voice)->setVolume(state().voiceVolume);
}

// ---- effects -------------------------------------------------------------------------------

void SoundManager::loadEffect(const std::string& name, Later<void(int32_t)> callback) {
  const std::string path = "rsrc/sound/" + name + ".mp3";
  if (auto* pooled = state().pooledEffects()) return pooled->load(name, path, std::move(callback));
  state().effects.load(name, path, std::move(callback));
}

void SoundManager::loadEffectForTask(const Ptr<vorel::TaskQueue>& queue, const std::string& name,
                                     Later<void(int32_t)> callback) {
  queue->addTask(always([=] {
    loadEffect(name, always([=](int32_t result) {
                 queue->taskDone();
                 callback(result);
               }));
  }));
}

void SoundManager::playEffect(const std::string& name, int32_t loops, int32_t startTime,
                              Later<void(Handle)> callback, double volumeRate) {
  if (isPaused() || !enableEffect || name.empty()) return;
  const double volume = state().effectVolume * state().effectFactor(name) * volumeRate;
  loadEffect(name, guard(&state(), [=](int32_t result) {
               if (result <= 0) return;
               const Handle handle =
                   startEffect(name, result, std::max(loops, 0), startTime, volume);
               if (handle == Handle()) return;
               state().playingEffects.insert(handle);
               callback(handle);
             }));
}

SoundManager::Handle SoundManager::startEffect(const std::string& name, int32_t poolId,
                                               int32_t loops, int32_t startTime, double volume) {
  State& s = state();
  if (auto* pooled = s.pooledEffects()) {
    const int32_t stream = pooled->pool().play(poolId, volume, volume, loops);
    if (stream != 0 && loops == 0) s.noteShortStream(stream);
    return stream == 0 ? Handle() : stream;
  }
  const auto sound = s.effects.find(name);
  const auto channel = sound ? sound->play(startTime, loops, volume) : nullptr;
  if (!channel) return {};
  channel->onEnd(guard(&s, [&s](const Channel& ended) { s.playingEffects.erase(ended); }));
  return channel;
}

void SoundManager::stopEffect(const Handle& handle) {
  if (const auto* channel = std::get_if<Channel>(&handle)) (*channel)->stop();
  if (const auto* stream = std::get_if<int32_t>(&handle))
    state().pooledEffects()->pool().stop(*stream);
  state().playingEffects.erase(handle);
}

void SoundManager::stopEffectAll() {
  for (const Handle& effect : std::set(state().playingEffects)) stopEffect(effect);
}

void SoundManager::unloadAllEffect() {
  if (auto* pooled = state().pooledEffects()) pooled->unloadAll();
  state().effects.unloadAll();
}

double SoundManager::effectVolume() {
  return state().effectVolume;
}

void SoundManager::setEffectVolume(double volume) {
  state().effectVolume = std::min(volume, 1.0);
}

}  // namespace yolkmote
