#pragma once

#include <map>
#include <string>

#include "engine/sound/SoundPool.h"

namespace yolkmote {

/// Short sounds that the phone's sound pool keeps and plays.
class PooledSounds {
 public:
  explicit PooledSounds(std::shared_ptr<SoundPool> pool) : pool_(std::move(pool)) {}

  /// Answers the sound's id in the pool, or 0 or below when it can't be had. One that failed is not
  /// tried again.
  void load(const std::string& name, const std::string& path,
            runtime::Later<void(int32_t)> callback);
  SoundPool& pool() const { return *pool_; }
  void unloadAll();

  const runtime::Life& life() const { return life_; }

 private:
  std::shared_ptr<SoundPool> pool_;
  std::map<std::string, int32_t> ids_;  ///< the failures too
  runtime::Life life_;
};

}  // namespace yolkmote
