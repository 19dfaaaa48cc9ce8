#pragma once

#include "engine/sound/SoundManager.h"

namespace yolkmote {

/// An effect that repeats until it is stopped or its owner goes, and keeps quiet without the focus.
class LoopSound {
 public:
  LoopSound() = default;
  LoopSound(const LoopSound&) = delete;
  ~LoopSound() { stop(); }

  void start(const std::string& name, int32_t repeats);
  void stop();
  bool isPlaying() const { return handle_ != nullptr; }

  void focusLost();
  void focusGained();

 private:
  std::string name_;
  int32_t repeats_ = 0;
  /// Of the last start. It is filled when the sound has loaded, which may be after the stop.
  Ptr<SoundManager::Handle> handle_;
};

}  // namespace yolkmote
