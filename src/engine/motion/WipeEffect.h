#pragma once

#include "engine/motion/TransitionEffect.h"
#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/display/Image.h"

namespace yolkmote {

/// A stencil that shrinks the visible screen to nothing and grows again.
class WipeEffect : public TransitionEffect {
 public:
  void setup() override;
  void fit() override;
  runtime::Ptr<quorral::DisplayObject> mask() const override { return stencil_; }
  void finish(quorral::DisplayObjectContainer& root) override;
  void close(quorral::DisplayObjectContainer& root, Later<void()> callback) override;
  void open(quorral::DisplayObjectContainer& root, Later<void()> callback) override;
  /// Grows the stencil that a closing half has left; does not put it up itself.
  void openWithDelay(quorral::DisplayObjectContainer& root, double seconds,
                     Later<void()> callback) override;

 private:
  void wipe(quorral::DisplayObjectContainer& root, bool opens, Later<void()> callback);
  void scale(quorral::DisplayObjectContainer& root, bool opens, Later<void()> callback);

  runtime::Ptr<quorral::Image> stencil_;
  runtime::Ptr<quorral::Tween> scaling_;
};

}  // namespace yolkmote
