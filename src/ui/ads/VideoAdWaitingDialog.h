#pragma once

namespace yolkmote {

/// Tells in how many hours a film can earn a reward again.
class VideoAdWaitingDialog {
 public:
  static void show();
};

}  // namespace yolkmote
