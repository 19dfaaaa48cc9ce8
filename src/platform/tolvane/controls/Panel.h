#pragma once

#include "platform/tolvane/controls/Header.h"
#include "platform/tolvane/controls/ScrollContainer.h"

namespace tolvane {

/// Scrolls its children below a header that stays.
class Panel : public ScrollContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Panel();

  const std::string& title() const { return header_->title(); }
  void setTitle(const std::string& title) { header_->setTitle(title); }

 protected:
  void refresh() override;

 private:
  Ptr<Header> header_ = std::make_shared<Header>();
};

}  // namespace tolvane
