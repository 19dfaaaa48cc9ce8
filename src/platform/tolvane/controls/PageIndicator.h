#pragma once

#include "platform/quorral/display/Canvas.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// A dot for each page. A tap beside the middle turns one page; Event::CHANGE tells of it.
class PageIndicator : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  PageIndicator();

  int32_t pageCount() const { return pageCount_; }
  void setPageCount(int32_t count) { change(pageCount_, std::max(count, 0)); }
  int32_t selectedIndex() const { return selectedIndex_; }
  void setSelectedIndex(int32_t index);

 protected:
  void refresh() override;

 private:
  int32_t pageCount_ = 1, selectedIndex_ = 0;
  Ptr<quorral::Canvas> dots_ = std::make_shared<quorral::Canvas>();
};

}  // namespace tolvane
