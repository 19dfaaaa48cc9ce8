#pragma once

#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// Finds places for the items of a list or group. Every setter sends Event::CHANGE, upon which
/// whoever uses the layout arranges its items anew.
class Layout : public quorral::EventDispatcher {
 public:
  /// What the items are arranged in; a side without a size is as long as they need.
  struct Box {
    std::optional<double> width, height;
  };
  struct Arrangement {
    std::vector<Rectangle> places;
    Size size;
  };

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  virtual Arrangement arrange(const std::vector<Size>& items, const Box& box) const = 0;

  double paddingTop() const { return paddingTop_; }
  void setPaddingTop(double padding) { change(paddingTop_, padding); }
  double paddingRight() const { return paddingRight_; }
  void setPaddingRight(double padding) { change(paddingRight_, padding); }
  double paddingBottom() const { return paddingBottom_; }
  void setPaddingBottom(double padding) { change(paddingBottom_, padding); }
  double paddingLeft() const { return paddingLeft_; }
  void setPaddingLeft(double padding) { change(paddingLeft_, padding); }
  double padding() const { return paddingTop_; }
  void setPadding(double padding);  ///< on all sides

  /// "left", "center", "right"; where a layout can stretch items also "justify".
  const std::string& horizontalAlign() const { return horizontalAlign_; }
  void setHorizontalAlign(const std::string& align) { change(horizontalAlign_, align); }
  /// "top", "middle", "bottom"; where a layout can stretch items also "justify".
  const std::string& verticalAlign() const { return verticalAlign_; }
  void setVerticalAlign(const std::string& align) { change(verticalAlign_, align); }

 protected:
  template <class T>
  void change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    dispatchEventWith(Event::CHANGE);
  }

  /// The part of the spare room that lies before what is aligned.
  static double share(const std::string& align);

  double paddingTop_ = 0, paddingRight_ = 0, paddingBottom_ = 0, paddingLeft_ = 0;
  std::string horizontalAlign_ = "left", verticalAlign_ = "top";
};

}  // namespace tolvane
