#pragma once

#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// What a navigator shows under a name: a screen that is kept, or one that is made anew each time.
class ScreenNavigatorItem : public runtime::Object {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Ptr<DisplayObject> screen;
  std::function<Ptr<DisplayObject>()> factory;

  Ptr<DisplayObject> getScreen() const { return factory ? factory() : screen; }
};

}  // namespace tolvane
