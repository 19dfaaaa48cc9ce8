#pragma once

#include "vorel/core/TaskQueue.h"

namespace yolkmote {

/// The little splash under every new touch; ten of them are kept ready.
class TouchEffect {
 public:
  /// Adds the loading of all ten to the queue.
  static void init(const vorel::Ptr<vorel::TaskQueue>& queue);
  /// In stage coordinates; nothing when all are playing.
  static void show(double x, double y);
};

}  // namespace yolkmote
