#pragma once

#include "ui/kit/UIBase.h"

namespace yolkmote {

/// A speech balloon that points at something on the screen. It is as large as its text and closes
/// at the next touch.
class PopupBalloon : public UIBase {
 public:
  /// Nothing happens while a balloon says the same.
  static void fromPool(const std::string& text, const Ptr<DisplayObject>& target);
  /// Disposes all balloons, those on screen too.
  static void disposeCache();

  explicit PopupBalloon(Ptr<quorral::Sprite> display) : UIBase(std::move(display)) {}

 private:
  struct Pool;

  void open(const std::string& text, const DisplayObject& target);

  std::string text_;
};

}  // namespace yolkmote
