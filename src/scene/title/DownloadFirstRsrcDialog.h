#pragma once

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Fetches what a first start needs in one go; without it everything is fetched when it is first
/// shown. Its screen comes later: until then it only logs that it was wanted.
class DownloadFirstRsrcDialog {
 public:
  static void show(bool isTutorial, Later<void()> callback);
};

}  // namespace yolkmote
