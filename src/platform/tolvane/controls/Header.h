/*
 * A control that keeps its title in a child label and not in a copy, so reading and writing go
 * straight to that label.
 */
#pragma once

#include "platform/tolvane/controls/Label.h"

namespace tolvane {

/// A title in the middle of a bar.
class Header : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Header();

  const std::string& title() const { return title_->text(); }
  void setTitle(const std::string& title) { title_->setText(title); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &Header::classInfo(); }
  void refresh() override;
  // The bar's height and the centring depend on the label's size, so both are worked out again.
  void childResized() override { invalidate(); }

 private:
  Ptr<Label> title_ = std::make_shared<Label>();
};

}  // namespace tolvane
