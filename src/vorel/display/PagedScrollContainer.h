#pragma once

#include "platform/tolvane/controls/ScrollContainer.h"

namespace vorel {

/// Settles on pages and tells where it is heading. A new container counts as being on the first
/// page of both directions.
class PagedScrollContainer : public tolvane::ScrollContainer {
 public:
  using PageCallback = std::function<void(int32_t page)>;

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  PagedScrollContainer() { setSnapToPages(true); }
  void dispose() override;

  /// Called before the container begins to move to another page.
  void setHorizontalThrowToPageCallback(PageCallback callback);
  void setVerticalThrowToPageCallback(PageCallback callback);

  /// Lets go as a finger would, at the mean speed of its last movements.
  void throwHorizontally();

 protected:
  void throwToPage(int32_t horizontal, int32_t vertical, double seconds) override;
  int32_t pageAt(const tolvane::ScrollAxis& axis) const override;

 private:
  int32_t horizontalPage_ = 0, verticalPage_ = 0;
  PageCallback horizontalThrowToPageCallback_, verticalThrowToPageCallback_;
};

}  // namespace vorel
