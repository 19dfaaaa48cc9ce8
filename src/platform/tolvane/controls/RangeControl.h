#pragma once

#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// A control with a value between two others. Sends Event::CHANGE when the value changes.
class RangeControl : public Control {
 public:
  static constexpr const char* HORIZONTAL = "horizontal";
  static constexpr const char* VERTICAL = "vertical";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  double minimum() const { return minimum_; }
  void setMinimum(double minimum) { change(minimum_, minimum); }
  double maximum() const { return maximum_; }
  void setMaximum(double maximum) { change(maximum_, maximum); }
  /// Values are whole steps from the minimum; 0 allows every value.
  double step() const { return step_; }
  void setStep(double step) { change(step_, step); }
  double value() const { return value_; }
  void setValue(double value);
  /// The value's place in the range, from 0 to 1.
  double ratio() const;

  const std::string& direction() const { return direction_; }
  void setDirection(const std::string& direction) { change(direction_, direction); }
  bool isVertical() const { return direction_ == VERTICAL; }

 private:
  double fitting(double value) const;

  double minimum_ = 0, maximum_ = 1, step_ = 0, value_ = 0;
  std::string direction_ = HORIZONTAL;
};

}  // namespace tolvane
