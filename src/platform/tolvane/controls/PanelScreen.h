#pragma once

#include "platform/tolvane/controls/Panel.h"

namespace tolvane {

/// A screen that scrolls below its title.
class PanelScreen : public Panel {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// The name under which the navigator knows it.
  std::string screenID;
};

}  // namespace tolvane
