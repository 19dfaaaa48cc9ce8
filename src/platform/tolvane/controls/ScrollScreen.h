#pragma once

#include "platform/tolvane/controls/ScrollContainer.h"

namespace tolvane {

/// A screen that scrolls.
class ScrollScreen : public ScrollContainer {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// The name under which the navigator knows it.
  std::string screenID;
};

}  // namespace tolvane
