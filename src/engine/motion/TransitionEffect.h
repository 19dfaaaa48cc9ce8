#pragma once

#include <memory>

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Covers the screen with its closing half and frees it with its opening half. The plain effect
/// shows nothing and calls back at once.
class TransitionEffect {
 public:
  static constexpr int32_t TYPE_NONE = 0, TYPE_FADE = 1, TYPE_WIPE = 2, TYPE_KITCHENWARE_CHANGE = 3,
                           TYPE_FADE_INVERT = 6;
  static constexpr int32_t MAX = 7;
  /// The effect of a transition type.
  static std::unique_ptr<TransitionEffect> factory(int32_t type);

  virtual ~TransitionEffect() = default;
  virtual void setup() {}
  /// The scenes have moved with the window.
  virtual void fit() {}
  /// What the root has for a mask while the effect covers the screen; null for the engine's own.
  virtual runtime::Ptr<quorral::DisplayObject> mask() const { return nullptr; }
  /// Takes the effect's pictures away at once.
  virtual void finish(quorral::DisplayObjectContainer&) {}
  virtual void close(quorral::DisplayObjectContainer&, Later<void()> callback) { callback(); }
  virtual void open(quorral::DisplayObjectContainer&, Later<void()> callback) { callback(); }
  virtual void openWithDelay(quorral::DisplayObjectContainer&, double /*seconds*/,
                             Later<void()> callback) {
    callback();
  }

  /// A manual effect leaves halves out until they are run by these.
  virtual bool isManual() const { return false; }
  virtual void closeManual(quorral::DisplayObjectContainer&, Later<void()> callback) { callback(); }
  virtual void openManual(quorral::DisplayObjectContainer&, Later<void()> callback) { callback(); }
  virtual void openWithDelayManual(quorral::DisplayObjectContainer&, double /*seconds*/,
                                   Later<void()> callback) {
    callback();
  }

  bool priority = false;  ///< only a call with priority may uncover the screen
};

}  // namespace yolkmote
