#pragma once

#include <functional>
#include <string>

#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/quorral/text/TextField.h"

namespace phone {

using quorral::Rectangle;
using runtime::Ptr;

/// Something that the phone shows by itself: an advertisement, a sheet. It is put together on a
/// canvas of 640 by 1136, opened on the Screen, and closed by dispose().
class View : public quorral::Sprite {
 public:
  static constexpr double WIDTH = 640, HEIGHT = 1136;
  static constexpr uint32_t INK = 0x263238, PAPER = 0xFFFFFF;

  /// Where the canvas lies on a stage of another shape. A FREE view is placed by its owner.
  enum Place { CENTRE, BOTTOM, FREE };
  struct Manner {
    Place place = CENTRE;
    bool isModal = false;     ///< darkens the program and keeps all touches and keys from it
    bool takesFocus = false;  ///< the program is inactive meanwhile
  };

  View(const std::string& name, Manner manner);
  void dispose() override;

  /// The drawing `name` of the package's folder "phone", stretched over the box.
  Ptr<quorral::Image> addPicture(const std::string& name, const Rectangle& box);
  Ptr<quorral::TextField> addText(const std::string& text, const Rectangle& box, double size,
                                  uint32_t color = INK);
  Ptr<quorral::DisplayObject> addButton(const std::string& name, const std::string& label,
                                        const Rectangle& box, std::function<void()> action);

  const Manner manner;
  std::function<void()> onBack;   ///< without it, the back key isn't this view's business
  std::function<void()> onFrame;  ///< for what moves
};

}  // namespace phone
