#pragma once

#include <optional>
#include <string>

#include "platform/runtime/Later.h"
#include "platform/runtime/Sound.h"

namespace yolkmote {

using runtime::guard;
using runtime::Later;
using runtime::Ptr;

/// One track at a time. It fades, and steps back while a voice speaks.
class MusicPlayer {
 public:
  struct Track {
    std::string name;
    int32_t loops = 0;    ///< repeats after the first play
    double position = 0;  ///< milliseconds
  };

  /// Leaves the track alone that plays already. While paused, it waits for resume().
  void play(const Track& track);
  void fadeIn(const Track& track, double seconds);
  void fadeOut(double seconds);
  /// Whether anything could be heard.
  bool stop();
  const std::string& playingName() const { return track_.name; }

  void pause();
  void resume();

  double volume() const { return volume_; }
  void setVolume(double volume);
  void advanceTime(double seconds, bool isVoicePlaying);

  const runtime::Life& life() const { return life_; }

 private:
  class Timer {
   public:
    void start(double seconds) { left_ = total_ = seconds; }
    void stop() { left_ = 0; }
    void advance(double seconds) { left_ -= seconds; }
    bool runs() const { return left_ > 0; }
    /// What is left, from 1 down to 0.
    double rest() const { return runs() ? left_ / total_ : 0; }

   private:
    double left_ = 0, total_ = 0;
  };
  enum class Duck { NONE, LOWERING, RAISING };

  void start(const Track& track, const std::string& file);
  void sound(double position, int32_t repeats);
  bool forgetTrack();

  void followVoice(bool isVoicePlaying);
  void cancelDucking();
  void cancelFades();
  double level() const;

  Track track_;  ///< without a name when there is none
  Ptr<runtime::Sound> sound_;
  Ptr<runtime::SoundChannel> channel_;  ///< null while paused
  uint32_t request_ = 0;                ///< an older file that arrives late is dropped

  bool isPaused_ = false;
  std::optional<Track> waiting_;  ///< asked for while paused

  double volume_ = 1;
  Timer fadeIn_, fadeOut_;
  double fadeFactor_ = 1;
  Duck duck_ = Duck::NONE;
  Timer lowering_, raising_;
  double duckFactor_ = 1;
  runtime::Life life_;
};

}  // namespace yolkmote
