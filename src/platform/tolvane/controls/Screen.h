#pragma once

#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

/// One of the screens that a navigator shows.
class Screen : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// The name under which the navigator knows it.
  std::string screenID;
};

}  // namespace tolvane
