#pragma once

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/Canvas.h"
#include "platform/quorral/display/Image.h"

namespace vorel {

using quorral::Texture;
using runtime::Ptr;

/// A picture that shows a slice of itself, growing clockwise from the top; by itself over a cycle
/// time, or as `percent` says.
class CircleGauge : public quorral::Image, public quorral::Animatable {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit CircleGauge(Ptr<Texture> texture = nullptr);
  void dispose() override;

  /// Seconds from empty to full; set before start().
  void setCycleTime(double seconds) { cycleTime_ = seconds; }
  void init();   ///< empty, and ready to play
  void start();  ///< from empty, on the display's clock until finish()
  void play() { playing_ = true; }
  void stop() { playing_ = false; }
  void finish();
  void advanceTime(double seconds) override;

  double percent() const { return percent_; }  ///< from 0 to 1
  void setPercent(double percent);
  /// Shows what is left instead. Takes effect at the next change of `percent`, as `reverse` does.
  bool invert() const { return invert_; }
  void setInvert(bool invert) { invert_ = invert; }
  /// Shows the slice from the fraction to the full turn.
  bool reverse() const { return reverse_; }
  void setReverse(bool reverse) { reverse_ = reverse; }

 private:
  void showSlice();

  Ptr<quorral::Canvas> slice_;
  double percent_ = 1, cycleTime_ = 0, elapsed_ = 0;
  bool playing_ = false, invert_ = false, reverse_ = false;
};

}  // namespace vorel
