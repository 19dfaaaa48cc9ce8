#pragma once

namespace yolkmote {

/// The overlay that keeps touches away while something loads, with a turning circle or, in loading
/// mode, with nothing to see. There is one.
class LoadingDialog {
 public:
  static void create();
  static void destroy();
  /// Unless it `blocks`, or did already, touches pass through it.
  static void show(bool blocks = true);
  static void hide();
  static bool isShown();
  static void advanceTime(double seconds);
  /// For the next time it is shown.
  static void setLoadingMode(bool on);
};

}  // namespace yolkmote
