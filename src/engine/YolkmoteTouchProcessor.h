#pragma once

#include <set>

#include "platform/quorral/events/TouchProcessor.h"

namespace yolkmote {

/// The game's touch dispatch: the global input switch, the tap effect, and a guard around handlers.
class YolkmoteTouchProcessor : public quorral::TouchProcessor {
 public:
  using TouchProcessor::TouchProcessor;

  void lockTouchInput();
  void unlockTouchInput() { locked_ = false; }
  /// Not while a popup takes all touches: the lock concerns what lies below it.
  bool isTouchInputLocked() const override;
  /// Logs the target of every new touch; answers the new state.
  bool toggleShowTouchTarget() { return showTouchTarget_ = !showTouchTarget_; }

 protected:
  void processTouches(std::vector<quorral::Touch>& touches, bool shift, bool ctrl) override;

 private:
  bool locked_ = false, showTouchTarget_ = false;
  std::set<int32_t> unheard_;  ///< fingers that were put down under the lock
};

}  // namespace yolkmote
