/*
 * Holds decoded sounds and running streams in two maps, each with its own series of ids.
 */
#pragma once

#include "platform/phone/SimulatedContext.h"
#include "platform/runtime/Sound.h"

namespace phone {

/// Android's sound pool on the program's mixer.
class SimulatedSoundPool : public SimulatedContext {
 public:
  explicit SimulatedSoundPool(std::shared_ptr<SimulatedDevice> device);

 private:
  int32_t load(const std::string& path);
  int32_t play(const Arguments& arguments);
  Value stop(int32_t stream);
  Value setVolume(const Arguments& arguments);

  // By the id from load; unloading a sound doesn't touch its entries in streams_.
  std::map<int32_t, runtime::Ptr<runtime::Sound>> sounds_;
  std::map<int32_t, runtime::Ptr<runtime::SoundChannel>> streams_;  ///< while they sound
  // Raised before use, so 0 is no id.
  int32_t lastSound_ = 0, lastStream_ = 0;
};

}  // namespace phone
