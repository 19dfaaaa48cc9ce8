#pragma once

#include "engine/Engine.h"

namespace tolvane {
class WebView;
}

namespace yolkmote {

/// A web page inside the game, one at a time, above everything. Pages of the game's own site stay
/// in it, every other link leaves for the browser.
class WebViewDialog : public BaseScene {
 public:
  static void createSingleton();
  static void clearSingleton();
  /// A file of the package or an address. The callback gets 0 when the player closes the page and 1
  /// when it went on elsewhere; it never comes when a page is already shown.
  static void show(const std::string& pathOrUrl, Later<void(int32_t)> callback = {});
  static void showMaintenance(Later<void(int32_t)> callback = {});
  static void hide();
  /// Lays an empty page below the bar of a layout like this dialog's, down to its foot.
  static Ptr<tolvane::WebView> addPage(quorral::Sprite& layout, double foot);

  WebViewDialog();

 private:
  void open(const std::string& pathOrUrl, Later<void(int32_t)> callback);
  static bool isOwnPage(const std::string& url);
  void leave(const std::string& url);
  void loadFailed(const std::string& pathOrUrl, const std::string& message);
  void goBack();
  void close(int32_t result);

  Ptr<tolvane::WebView> view_;  ///< null while hidden
  std::string waitingPath_;     ///< asked for before the layout was there
  Later<void(int32_t)> callback_;
  bool closing_ = false;
};

}  // namespace yolkmote
