#pragma once

#include "platform/quorral/text/TextField.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// A text that takes the room it needs, or wraps in the width that was set.
class Label : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit Label(const std::string& text = "");

  const std::string& text() const { return field_->text(); }
  void setText(const std::string& text);
  const Ptr<quorral::TextFormat>& format() const { return field_->format(); }

 protected:
  const runtime::ClassInfo* styleKind() const override { return &Label::classInfo(); }
  void refresh() override;

 private:
  Ptr<quorral::TextField> field_;
};

}  // namespace tolvane
