#pragma once

#include "platform/tolvane/controls/Label.h"

namespace tolvane {

/// A title in the middle of a bar, with room for something at its ends.
class Header : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Header();

  const std::string& title() const { return title_->text(); }
  void setTitle(const std::string& title) { title_->setText(title); }
  void setLeftItem(Ptr<DisplayObject> item) { exchange(leftItem_, std::move(item)); }
  void setRightItem(Ptr<DisplayObject> item) { exchange(rightItem_, std::move(item)); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &Header::classInfo(); }
  void refresh() override;
  void childResized() override { invalidate(); }

 private:
  void exchange(Ptr<DisplayObject>& present, Ptr<DisplayObject> item);

  Ptr<Label> title_ = std::make_shared<Label>();
  Ptr<DisplayObject> leftItem_, rightItem_;
};

}  // namespace tolvane
