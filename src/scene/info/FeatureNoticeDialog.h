#pragma once

#include <cstdint>

namespace yolkmote {

/// Presents a feature that has just opened, then resumes its talk.
class FeatureNoticeDialog {
 public:
  static void show(int32_t type);
};

}  // namespace yolkmote
