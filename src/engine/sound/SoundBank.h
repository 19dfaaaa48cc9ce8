#pragma once

#include <map>
#include <string>

#include "platform/runtime/Later.h"
#include "platform/runtime/Sound.h"

namespace yolkmote {

/// Short sounds that are decoded once and kept.
class SoundBank {
 public:
  static constexpr int32_t LOADED = 1, FAILED = -1;

  /// Answers LOADED at once for a sound that was asked for before, even if it still loads or
  /// failed: one that failed is not tried again.
  void load(const std::string& name, const std::string& path,
            runtime::Later<void(int32_t)> callback);
  /// Null while it loads and when it failed.
  runtime::Ptr<runtime::Sound> find(const std::string& name) const;
  void unloadAll() { sounds_.clear(); }

  const runtime::Life& life() const { return life_; }

 private:
  std::map<std::string, runtime::Ptr<runtime::Sound>> sounds_;
  runtime::Life life_;
};

}  // namespace yolkmote
