#pragma once

#include "common/voice/VoiceManager.h"
#include "platform/quorral/display/Sprite.h"

namespace yolkmote {

/// The two speech bubbles beside a creature. Each is a group with the text "serif" and the tweens
/// "show" and "hide".
class SerifUI {
 public:
  /// Hides both; where they stand now is their home.
  SerifUI(Ptr<quorral::Sprite> right, Ptr<quorral::Sprite> left);
  void dispose();

  /// Puts the bubbles above a creature with these bounds, or back where the layout has them.
  void setup(std::optional<quorral::Rectangle> creature = {});
  /// Every play ends, also that of no voice or of one that can't be heard.
  void play(Ptr<const VoiceDef> voice);
  void advanceTime(double seconds);
  /// From play() until the last bubble has gone.
  bool isPlaying() const { return speaking_ || right_.group->visible() || left_.group->visible(); }

  const runtime::Life& life() const { return life_; }

 private:
  struct Bubble {
    Ptr<quorral::Sprite> group;
    double defaultX = group->x();
    std::optional<std::string> words;  ///< none while it is away or leaving
    bool coming = false;
  };

  Bubble& bubbleOn(int32_t side);
  void show(const VoiceManager::Words& words);
  void hide(const VoiceManager::Words& words);
  void leave(Bubble& bubble);

  Bubble right_, left_;
  const double layoutY_;
  double defaultY_;
  VoiceManager voiceManager_;
  bool speaking_ = false;
  runtime::Life life_;
};

}  // namespace yolkmote
