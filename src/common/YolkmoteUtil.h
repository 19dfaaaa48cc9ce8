#pragma once

#include <string>

namespace yolkmote {

class YolkmoteUtil {
 public:
  /// The language of the game for a code of the device or the game: ja, ko, cn, tw or en.
  static std::string getEnableLocal(const std::string& code);
};

}  // namespace yolkmote
