#pragma once

namespace yolkmote {

class VideoAdvertisingManager {
 public:
  static void setup();
};

}  // namespace yolkmote
