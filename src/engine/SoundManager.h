#pragma once

#include <memory>
#include <string>
#include <variant>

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

  static void init(const quorral::AssetManager& assets);
  static void advanceTime(double realSeconds);
  static void shutdown();

  /// `loops` counts the repeats after the first play; below 0 is without end. `startTime` in ms.
  static void playMusic(const std::string& name, int32_t loops = 0, int32_t startTime = 0);
  static void fadeInMusic(const std::string& name, double seconds, int32_t loops = 0,
                          int32_t startTime = 0);
  static void fadeOutMusic(double seconds);
  static bool stopMusic();
  static std::string getPlayingMusicName();

  static void pause();  ///< for the time without focus
  static void resume();
  static void pauseInApp();  ///< for a web page or a film
  static void resumeInApp();

  /// False when the request was refused, as while paused; the callback then never comes. With an
  /// empty handle it tells that no channel was free.
  static bool playVoice(const std::string& path, bool quickly = true, int32_t loops = 0,
                        int32_t startTime = 0, Later<void(Handle)> callback = {});
  static void stopVoice(const Handle& handle);
  static bool isPlayingVoice(const Handle& handle);
  static bool isPlayingLoudVoice(const Handle& handle);

  static void loadEffect(const std::string& name, Later<void(int32_t)> callback = {});
  static void playEffect(const std::string& name, int32_t loops = 0, int32_t startTime = 0,
                         Later<void(Handle)> callback = {}, double volumeRate = 1);
  static void stopEffect(const Handle& handle);
  static void stopEffectAll();

  static double musicVolume();
  static void setMusicVolume(double volume);
  static double voiceVolume();
  static void setVoiceVolume(double volume);
  static double effectVolume();
  static void setEffectVolume(double volume);
};

}  // namespace yolkmote
