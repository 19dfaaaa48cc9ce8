/*
 * Masks an image with a pie slice drawn on a canvas and redraws that slice when the fraction
 * changes. start() puts the gauge on the display's juggler, whose ticks reach advanceTime() and
 * from there setPercent(). Callers can also set the fraction themselves without the clock.
 */
#include "vorel/display/CircleGauge.h"

#include "platform/quorral/core/Display.h"
#include "vorel/display/PieSlice.h"

namespace vorel {

namespace {
constexpr double SIDES = 8;
}

const runtime::ClassInfo& CircleGauge::classInfo() {
  using G = CircleGauge;
  static const runtime::ClassInfo info =
      runtime::Describe<G>("vorel.display.CircleGauge", Image::classInfo())
          .constructor<Ptr<Texture>>()
          .property("percent", &G::percent, &G::setPercent)
          .property("invert", &G::invert, &G::setInvert)
          .property("reverse", &G::reverse, &G::setReverse);
  return info;
}

// With percent_ at 1 the first slice is the full turn, so the whole picture shows until something
// changes it.
CircleGauge::CircleGauge(Ptr<Texture> texture)
    : Image(std::move(texture)), slice_(std::make_shared<quorral::Canvas>()) {
  setMask(slice_);
  showSlice();
}

// Leaves the juggler before the image goes, so that no tick reaches a disposed gauge.
void CircleGauge::dispose() {
  if (isDisposed()) return;
  finish();
  Image::dispose();
}

void CircleGauge::init() {
  playing_ = true;
  elapsed_ = 0;
  setPercent(0);
}

void CircleGauge::start() {
  init();
  quorral::Display::current().juggler().add(self<CircleGauge>());
}

void CircleGauge::finish() {
  playing_ = false;
  // There may be no display any more, for example during teardown; then there is no juggler to
  // leave.
  if (auto* display = quorral::Display::ifCurrent()) display->juggler().remove(this);
}

void CircleGauge::advanceTime(double seconds) {
  if (!playing_) return;
  elapsed_ += seconds;
  // With a cycle of 4 seconds, 1 second gives 0.25. A cycle of 0 goes straight to 1, without a
  // division by zero.
  setPercent(elapsed_ < cycleTime_ ? elapsed_ / cycleTime_ : 1);
}

void CircleGauge::setPercent(double percent) {
  if (std::exchange(percent_, percent) != percent) showSlice();
}

// At 0.25 the slice runs from 0 to 0.25; inverted from 0 to 0.75; reversed from 0.25 to 1; with
// both from 0.75 to 1.
void CircleGauge::showSlice() {
  const double shown = invert_ ? 1 - percent_ : percent_;
  slice_->clear();
  slice_->drawPolygon(pieSlice({quadWidth() / 2, quadHeight() / 2}, quadWidth() / 2, SIDES,
                               reverse_ ? shown : 0, reverse_ ? 1 : shown));
}

}  // namespace vorel
