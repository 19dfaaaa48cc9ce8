#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/sound/SoundManager.h"
#include "platform/quorral/geom/Geometry.h"

namespace yolkmote {

struct VoiceDef;

/// Plays a creature's voice step by step, and tells its owner when the words of each clip come and
/// go. The owner drives it with updateVoice().
class VoiceManager {
 public:
  /// The balloon of a clip.
  struct Words {
    std::string text;
    int32_t side = 0;  ///< VoiceDef::POS_RIGHT or POS_LEFT
    quorral::Point offset;
  };
  using WordsCallback = std::function<void(const Words&)>;

  explicit VoiceManager(WordsCallback show = {}, WordsCallback hide = {})
      : show_(std::move(show)), hide_(std::move(hide)) {}
  VoiceManager(const VoiceManager&) = delete;
  void dispose();

  /// Cuts off what plays, without hiding its words. Null is a voice without any clip.
  void playVoice(Ptr<const VoiceDef> voice);
  /// False once for every voice, when it has ended, whether or not anything could be heard; and
  /// always after dispose().
  bool updateVoice();

  /// The file of every clip.
  static std::vector<std::string> getPaths(const VoiceDef& voice);
  /// The words of all clips that sound, a line each.
  static std::string getCombinedNames(const VoiceDef& voice);

 private:
  struct Clip {
    std::string path;
    Words words;
    int32_t delay = 0;  ///< milliseconds from the start of its step
  };
  struct Playing {
    Words words;
    std::optional<SoundManager::Handle> handle;  ///< none until the sound has been reported
  };

  static std::vector<Clip> clipsOf(const VoiceDef& voice, int32_t step);
  bool startNextStep();
  void start(const Clip& clip);
  void startDueClips();
  void hideEndedClips();
  void stop();

  WordsCallback show_, hide_;
  Ptr<const VoiceDef> voice_;
  int32_t step_ = -1;
  uint32_t stepStartTime_ = 0;
  std::vector<Clip> waiting_;  ///< the last is looked at first
  std::vector<Ptr<Playing>> playing_;
  bool running_ = false, disposed_ = false;
};

}  // namespace yolkmote
