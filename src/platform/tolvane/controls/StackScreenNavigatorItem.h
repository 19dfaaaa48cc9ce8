#pragma once

#include "platform/tolvane/controls/ScreenNavigatorItem.h"

namespace tolvane {

/// The same for a navigator that remembers the way.
class StackScreenNavigatorItem : public ScreenNavigatorItem {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
};

}  // namespace tolvane
