#pragma once

#include <string>

#include "extensions/ads/VideoFinish.h"

namespace yolkmote {

/// The videos of maio.
class YolkmoteMaioExtensions {
 public:
  /// An empty zone is the library's default.
  static void initMaioExtension(const std::string& mediaId, const std::string& zoneId);
  static bool canShowMaio();
  static void showdisplayMaio(VideoCallback callback);
};

}  // namespace yolkmote
