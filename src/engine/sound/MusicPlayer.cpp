/*
 * Plays one music track at a time and works out its volume from the setting, a fade and the
 * ducking under a voice. A track goes from play() through the search for its file to start() and
 * sound(), which opens the channel. request_ lets only the latest search start anything, and a
 * pause in between sends the track to waiting_. advanceTime() has to be called regularly, as it
 * alone moves fades and ducking on.
 */
#include "engine/sound/MusicPlayer.h"

#include <limits>

#include "engine/sound/SoundFiles.h"

namespace yolkmote {

namespace {

constexpr double BASE_VOLUME = 0.85;
constexpr double DUCKED = 0.2;  ///< what a speaking voice leaves of the music
constexpr double DUCK_SECONDS = 0.2;
constexpr int32_t ENDLESS = std::numeric_limits<int32_t>::max();

std::string pathOf(const MusicPlayer::Track& track) {
  return "rsrc/music/" + track.name + ".mp3";
}

}  // namespace

void MusicPlayer::play(const Track& track) {
  // Counted even when the wanted track is playing already, so that a search for another one can't
  // replace it later.
  const uint32_t request = ++request_;
  if (isPaused_) {
    forgetTrack();
    waiting_ = track;
    return;
  }
  if (track.name == track_.name) return;
  findSoundFile(pathOf(track), guard(this, [=, this](const std::string& file) {
                  if (request == request_) start(track, file);
                }));
}

void MusicPlayer::start(const Track& track, const std::string& file) {
  // The pause came during the search; play() now stores the track for resume().
  if (isPaused_) return play(track);
  forgetTrack();
  sound_ = openSoundFile(pathOf(track), file);
  if (!sound_) return;
  track_ = track;
  if (track_.loops < 0) track_.loops = ENDLESS;
  // The fade-out was the last track's. A voice that speaks lowers this one anew.
  fadeOut_.stop();
  // A fade-in that has just begun makes the track start silent.
  fadeFactor_ = 1 - fadeIn_.rest();
  cancelDucking();
  duckFactor_ = 1;
  sound(track_.position, track_.loops);
}

void MusicPlayer::sound(double position, int32_t repeats) {
  channel_ = sound_->play(position, repeats, level());
  if (!channel_) {
    forgetTrack();
    return;
  }
  channel_->onEnd(guard(this, [this] { forgetTrack(); }));
}

// Clearing track_ lets play() start the same name again. The answer is whether there was a
// channel, so it is false for a paused track.
bool MusicPlayer::forgetTrack() {
  const auto channel = std::exchange(channel_, nullptr);
  if (channel) channel->stop();
  sound_ = nullptr;
  track_ = {};
  return channel != nullptr;
}

bool MusicPlayer::stop() {
  // Without this a search still under way would start its track after the stop.
  ++request_;
  waiting_.reset();
  return forgetTrack();
}

// Keeps sound_ and track_ with the position reached, from which resume() opens a new channel.
void MusicPlayer::pause() {
  isPaused_ = true;
  if (!channel_) return;
  track_.position = channel_->position();
  channel_->stop();
  channel_ = nullptr;
}

void MusicPlayer::resume() {
  // Has to come first, or play() would put the track back into waiting_.
  isPaused_ = false;
  if (waiting_) return play(*std::exchange(waiting_, std::nullopt));
  // The pass that was interrupted comes before the track with all its repeats.
  if (sound_) sound(track_.position, std::min(track_.loops, ENDLESS - 1) + 1);
}

// ---- volume --------------------------------------------------------------------------------

double MusicPlayer::level() const {
  // At full volume, without a fade and with a voice speaking, this is 0.85 * 0.2 = 0.17.
  return volume_ * BASE_VOLUME * fadeFactor_ * duckFactor_;
}

void MusicPlayer::setVolume(double volume) {
  volume_ = volume;
  if (channel_) channel_->setVolume(level());
}

void MusicPlayer::fadeIn(const Track& track, double seconds) {
  cancelDucking();
  fadeOut_.stop();
  // Has to run before play(), since start() takes the first volume from it.
  fadeIn_.start(seconds);
  play(track);
}

void MusicPlayer::fadeOut(double seconds) {
  cancelDucking();
  fadeIn_.stop();
  fadeOut_.start(seconds);
}

// Moves only one of the four courses per call, ducking before fades; a pause holds them all.
void MusicPlayer::advanceTime(double seconds, bool isVoicePlaying) {
  if (isPaused_) return;
  followVoice(isVoicePlaying);
  if (lowering_.runs()) {
    lowering_.advance(seconds);
    // Halfway the factor is 0.2 + 0.8 * 0.5 = 0.6. The minimum keeps music that is still ducked
    // from jumping up when the lowering starts anew.
    duckFactor_ = std::min(duckFactor_, DUCKED + (1 - DUCKED) * lowering_.rest());
  } else if (raising_.runs()) {
    raising_.advance(seconds);
    duckFactor_ = 1 - (1 - DUCKED) * raising_.rest();
    if (!raising_.runs()) duck_ = Duck::NONE;
  } else if (fadeOut_.runs()) {
    fadeOut_.advance(seconds);
    fadeFactor_ = fadeOut_.rest();
    if (!fadeOut_.runs()) forgetTrack();
  } else if (fadeIn_.runs()) {
    fadeIn_.advance(seconds);
    fadeFactor_ = 1 - fadeIn_.rest();
  } else {
    return;
  }
  if (channel_) channel_->setVolume(level());
}

// duck_ stays at LOWERING as long as the voice speaks, even when the low level is reached. A voice
// that begins during RAISING is followed only once duck_ is back at NONE.
void MusicPlayer::followVoice(bool isVoicePlaying) {
  if (isVoicePlaying && duck_ == Duck::NONE) {
    cancelFades();
    lowering_.start(DUCK_SECONDS);
    duck_ = Duck::LOWERING;
  } else if (!isVoicePlaying && duck_ == Duck::LOWERING) {
    cancelFades();
    lowering_.stop();
    raising_.start(DUCK_SECONDS);
    duck_ = Duck::RAISING;
  }
}

void MusicPlayer::cancelDucking() {
  lowering_.stop();
  raising_.stop();
  duck_ = Duck::NONE;
}

void MusicPlayer::cancelFades() {
  // A fade-in cut short counts as complete; a fade-out leaves the factor where it was.
  if (fadeIn_.runs()) fadeFactor_ = 1;
  fadeIn_.stop();
  fadeOut_.stop();
}

}  // namespace yolkmote
