#pragma once

namespace yolkmote {

/// The only door to what the phone itself offers.
class NativeExtensions {
 public:
  static void setup();
};

}  // namespace yolkmote
