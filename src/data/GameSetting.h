#pragma once

#include <string>

#include "data/compati/RuleDef.h"

namespace yolkmote {

/// The master data: every text, rule and definition, by key or id.
class GameSetting {
 public:
  /// A missing text reads as "?" and its key.
  static std::string getUIText(const std::string& key);
  static std::string getInitUIText(const std::string& key);
  /// Texts that no player reads, such as addresses.
  static std::string getOtherText(const std::string& key);
  static const RuleDef& getRule();
};

}  // namespace yolkmote
