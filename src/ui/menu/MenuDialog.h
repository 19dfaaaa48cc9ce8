#pragma once

namespace yolkmote {

/// The main menu.
class MenuDialog {
 public:
  static void show();
};

}  // namespace yolkmote
