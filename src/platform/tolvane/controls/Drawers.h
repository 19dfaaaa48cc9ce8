#pragma once

#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// A content that slides aside for a drawer at one of its sides.
class Drawers : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Drawers() : Drawers(nullptr) {}
  explicit Drawers(Ptr<DisplayObject> content);

  const Ptr<DisplayObject>& content() const { return content_; }
  void setContent(Ptr<DisplayObject> content) { exchange(content_, std::move(content)); }
  const Ptr<DisplayObject>& leftDrawer() const { return left_; }
  void setLeftDrawer(Ptr<DisplayObject> drawer) { exchange(left_, std::move(drawer)); }
  const Ptr<DisplayObject>& rightDrawer() const { return right_; }
  void setRightDrawer(Ptr<DisplayObject> drawer) { exchange(right_, std::move(drawer)); }

  /// Event::OPEN and Event::CLOSE follow when the content has come to rest.
  void toggleLeftDrawer() { slide(offset_ > 0 || !left_ ? 0 : left_->width()); }
  void toggleRightDrawer() { slide(offset_ < 0 || !right_ ? 0 : -right_->width()); }
  bool isOpen() const { return offset_ != 0; }

 protected:
  void refresh() override;

 private:
  void exchange(Ptr<DisplayObject>& present, Ptr<DisplayObject> part);
  void slide(double offset);

  Ptr<DisplayObject> content_, left_, right_;
  double offset_ = 0;  ///< of the content, where it is heading
};

}  // namespace tolvane
