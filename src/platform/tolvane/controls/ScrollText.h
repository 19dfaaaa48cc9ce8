#pragma once

#include "platform/tolvane/controls/Label.h"
#include "platform/tolvane/controls/ScrollContainer.h"

namespace tolvane {

/// A long text that scrolls.
class ScrollText : public ScrollContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ScrollText();

  const std::string& text() const { return label_->text(); }
  void setText(const std::string& text) { label_->setText(text); }
  const Ptr<quorral::TextFormat>& format() const { return label_->format(); }

 protected:
  void refresh() override;

 private:
  Ptr<Label> label_ = std::make_shared<Label>();
};

}  // namespace tolvane
