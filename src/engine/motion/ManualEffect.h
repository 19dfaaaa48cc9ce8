#pragma once

#include "engine/motion/FadeEffect.h"
#include "engine/motion/WipeEffect.h"

namespace yolkmote {

/// An effect whose halves can be left to whoever runs them by hand: such a half does nothing by
/// itself and calls nobody back.
template <class Effect>
class ManualEffect : public Effect {
 public:
  /// Further arguments are those of the effect.
  template <class... Args>
  ManualEffect(bool inManual, bool outManual, Args... args)
      : Effect(args...), inManual_(inManual), outManual_(outManual) {}

  bool isManual() const override { return true; }
  void close(quorral::DisplayObjectContainer& root, Later<void()> callback) override {
    if (!inManual_) Effect::close(root, std::move(callback));
  }
  void open(quorral::DisplayObjectContainer& root, Later<void()> callback) override {
    if (!outManual_) Effect::open(root, std::move(callback));
  }
  void closeManual(quorral::DisplayObjectContainer& root, Later<void()> callback) override {
    Effect::close(root, std::move(callback));
  }
  void openManual(quorral::DisplayObjectContainer& root, Later<void()> callback) override {
    Effect::open(root, std::move(callback));
  }

 private:
  const bool inManual_, outManual_;
};

using ManualWipeEffect = ManualEffect<WipeEffect>;
using ManualFadeEffect = ManualEffect<FadeEffect>;

}  // namespace yolkmote
