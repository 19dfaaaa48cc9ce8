#pragma once

#include "vorel/display/ManuallySpineButton.h"

namespace yolkmote {

using runtime::Ptr;

/// Lies over a creature while it wobbles, so that no quick tap misses it, but not over the kitchen
/// wall. The screen hands on what touches it.
class TouchShield {
 public:
  TouchShield(Ptr<quorral::DisplayObject> yolkmoteQuad, Ptr<vorel::ManuallySpineButton> creature);

  void setScrollPageIndex(int32_t pageIndex);
  /// The creature was let go.
  void raise();
  void advanceTime();

  const Ptr<quorral::DisplayObject> yolkmoteQuad;

 private:
  void updateYolkmoteQuad();

  const Ptr<vorel::ManuallySpineButton> creature_;
  int32_t scrollPageIndex_;
  std::optional<uint32_t> finishYolkmoteQuadTime_;  ///< none while it is down
};

}  // namespace yolkmote
