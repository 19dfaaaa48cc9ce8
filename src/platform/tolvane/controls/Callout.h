#pragma once

#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

/// A box beside the object that it belongs to, above everything else. A touch outside closes it,
/// which sends Event::CLOSE and disposes it.
class Callout : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// Below the origin, or above it where there is more room.
  static Ptr<Callout> show(const Ptr<DisplayObject>& content, DisplayObject& origin);
  void close();
  void dispose() override;

  /// How far callouts stay from the sides of the stage.
  static inline double stagePaddingTop = 0, stagePaddingRight = 0, stagePaddingBottom = 0,
                       stagePaddingLeft = 0;

 private:
  void placeBeside(const DisplayObject& origin);
  void closeWhenTouchedOutside();

  quorral::Listener touchListener_;
};

}  // namespace tolvane
