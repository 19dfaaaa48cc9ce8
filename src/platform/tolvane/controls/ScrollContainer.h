#pragma once

#include "platform/tolvane/controls/Scroller.h"

namespace tolvane {

/// Scrolls the children that are added to it.
class ScrollContainer : public Scroller {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ScrollContainer() { keepChildrenIn(viewPort()); }

  /// Null leaves the children where they are.
  const Ptr<Layout>& layout() const { return viewPort()->layout(); }
  void setLayout(Ptr<Layout> layout);
};

}  // namespace tolvane
