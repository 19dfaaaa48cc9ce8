#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/runtime/UrlInbox.h"

namespace runtime {
class Window;
}

namespace yolkmote {

/// The program: reads its arguments, opens the window and runs the engine until the window closes.
class YolkmoteMain {
 public:
  static constexpr int32_t DESIGN_WIDTH = 640, DESIGN_HEIGHT = 1136, DESIGN_WIDTH_MARGIN = 30;

  /// `./play --help` tells the options; a wrong one throws.
  YolkmoteMain(int argc, char** argv);
  /// Only one program uses a data folder: where one runs or starts, it gets the URL and comes to
  /// the front.
  void run();
  /// The start alone, for whoever makes the frames himself. Ends with Engine::shutdown().
  void start(runtime::Window& window);

 private:
  /// Whether this program has the data folder for itself.
  bool claimData();

  std::string phone_ = "android", package_ = "build/package", data_, server_, url_;
  std::string twitter_, facebook_;
  std::vector<std::string> troubles_;
  std::unique_ptr<runtime::UrlInbox> inbox_;
};

}  // namespace yolkmote
