#pragma once

#include <functional>
#include <memory>
#include <string>
#include <variant>

#include "engine/sound/SoundPool.h"
#include "platform/quorral/textures/AssetManager.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Sound.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Music, voices and effects. Music steps back while a voice speaks.
class SoundManager {
 public:
  /// What a sound plays on: a channel, or a stream of the phone's sound pool; neither when it could
  /// not be played.
  using Handle = std::variant<std::monostate, Ptr<runtime::SoundChannel>, int32_t>;

  SoundManager() = delete;

  /// Reads how loud each effect is.
  static void init(const quorral::AssetManager& assets);
  /// How Android opens its sound pool. It is opened at the first effect, unless the settings forbid
  /// it; without a usable one the mixer plays the effects.
  static void offerSoundPool(std::function<Ptr<SoundPool>()> open);
  static void advanceTime(double realSeconds);
  static void shutdown();

  // What is switched off ignores every request; what sounds already goes on.
  static inline bool enableMusic = true, enableVoice = true, enableEffect = true;

  /// `loops` counts the repeats after the first play; below 0 is without end. `startTime` in ms.
  static void playMusic(const std::string& name, int32_t loops = 0, int32_t startTime = 0);
  static void playMusicId(int32_t id, int32_t loops = 0, int32_t startTime = 0);
  static void fadeInMusic(const std::string& name, double seconds, int32_t loops = 0,
                          int32_t startTime = 0);
  static void fadeOutMusic(double seconds);
  static bool stopMusic();
  static std::string getplayingMusicName();

  // Each pause has its own end; music plays on when both are over. No effect or voice starts
  // meanwhile.
  static void pause();  ///< for the time without focus
  static void resume();
  static void pauseInApp();  ///< for a web page or a film
  static void resumeInApp();

  /// Keeps a voice in memory; the result is 1, also while it loads, or -1 when it can't be had.
  static void loadVoice(const std::string& id, const std::string& path,
                        Later<void(int32_t)> callback = {});
  static void loadVoiceForTask(const Ptr<vorel::TaskQueue>& queue, const std::string& path);
  /// The number in "rsrc/voice/123.mp3".
  static std::string getVoiceId(const std::string& path);
  /// False when the request was refused, as while paused; the callback then never comes. With an
  /// empty handle it tells that the voice can't be played. `quickly` keeps it in memory.
  static bool playVoice(const std::string& path, bool quickly = true, int32_t loops = 0,
                        int32_t startTime = 0, Later<void(Handle)> callback = {});
  static bool playVoiceQuickly(const std::string& id, const std::string& path, int32_t loops = 0,
                               int32_t startTime = 0, Later<void(Handle)> callback = {});
  static void stopVoice(const Handle& handle);
  static bool isPlayingVoice(const Handle& handle);
  static bool isPlayingLoudVoice(const Handle& handle);
  static bool hasVoicePlayingList();
  static void unloadAllVoice();

  /// The result is above 0 when the effect is there or on its way.
  static void loadEffect(const std::string& name, Later<void(int32_t)> callback = {});
  static void loadEffectForTask(const Ptr<vorel::TaskQueue>& queue, const std::string& name,
                                Later<void(int32_t)> callback = {});
  /// The callback gets what can be stopped; it doesn't come when nothing sounds.
  static void playEffect(const std::string& name, int32_t loops = 0, int32_t startTime = 0,
                         Later<void(Handle)> callback = {}, double volumeRate = 1);
  static void stopEffect(const Handle& handle);
  static void stopEffectAll();
  static void unloadAllEffect();

  // From 0 to 1. Effects keep the volume they start with.
  static double musicVolume();
  static void setMusicVolume(double volume);
  static double voiceVolume();
  static void setVoiceVolume(double volume);
  static double effectVolume();
  static void setEffectVolume(double volume);

 private:
  struct State;
  static State& state();
  static std::unique_ptr<State> state_;

  static bool isPaused();
  static void setPaused(bool State::*flag, bool paused);
  static void startVoice(const Ptr<runtime::Sound>& sound, int32_t loops, int32_t startTime,
                         const Later<void(Handle)>& callback);
  /// `poolId` matters to the sound pool alone.
  static Handle startEffect(const std::string& name, int32_t poolId, int32_t loops,
                            int32_t startTime, double volume);
};

}  // namespace yolkmote
