#include "platform/tolvane/controls/RangeControl.h"

namespace tolvane {

const runtime::ClassInfo& RangeControl::classInfo() {
  using R = RangeControl;
  static const runtime::ClassInfo info =
      runtime::Describe<R>("tolvane.controls.RangeControl", Control::classInfo())
          .property("minimum", &R::minimum, &R::setMinimum)
          .property("maximum", &R::maximum, &R::setMaximum)
          .property("step", &R::step, &R::setStep)
          .property("value", &R::value, &R::setValue)
          .property("direction", &R::direction, &R::setDirection);
  return info;
}

double RangeControl::fitting(double value) const {
  if (step_ > 0) value = minimum_ + std::round((value - minimum_) / step_) * step_;
  return std::clamp(value, minimum_, std::max(minimum_, maximum_));
}

void RangeControl::setValue(double value) {
  if (std::isnan(value)) return;
  value = fitting(value);
  if (std::exchange(value_, value) == value) return;
  invalidate();
  dispatchEventWith(Event::CHANGE);
}

double RangeControl::ratio() const {
  return maximum_ > minimum_ ? std::clamp((value_ - minimum_) / (maximum_ - minimum_), 0.0, 1.0)
                             : 0;
}

}  // namespace tolvane
