#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"

namespace vorel {

using quorral::Texture;
using runtime::Ptr;

/// A bar that shows a fraction of its texture, cut off and never squeezed.
class GeneralGauge : public quorral::Sprite {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit GeneralGauge(Ptr<Texture> texture = nullptr, double percent = 1);

  double percent() const { return percent_; }  ///< from 0 to 1
  void setPercent(double percent) { change(percent_, percent); }
  bool horizontal() const { return horizontal_; }
  void setHorizontal(bool horizontal) { change(horizontal_, horizontal); }
  /// Whether a horizontal bar empties from the left, so that its right end stays.
  bool fromLeft() const { return fromLeft_; }
  void setFromLeft(bool fromLeft) { change(fromLeft_, fromLeft); }
  /// Whether a vertical bar empties from the top, so that its lower end stays.
  bool fromUp() const { return fromUp_; }
  void setFromUp(bool fromUp) { change(fromUp_, fromUp); }
  const Ptr<Texture>& texture() const { return picture_->texture(); }
  void setTexture(Ptr<Texture> texture);  ///< null changes nothing
  uint32_t color() const { return picture_->color(); }
  void setColor(uint32_t color) { picture_->setColor(color); }

 private:
  template <class T>
  void change(T& field, T value) {
    field = value;
    layout();
  }
  void layout();

  Ptr<quorral::Image> picture_;
  double percent_;
  bool horizontal_ = true, fromLeft_ = true, fromUp_ = true;
};

}  // namespace vorel
