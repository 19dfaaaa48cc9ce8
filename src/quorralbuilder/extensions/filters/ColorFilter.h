#pragma once

#include "platform/quorral/filters/FragmentFilter.h"

namespace quorralbuilder {

/// A colour matrix tuned with four plain numbers, each 0 for no change. The matrix follows the
/// numbers alone, whatever the order in which they were set.
class ColorFilter : public quorral::ColorMatrixFilter {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit ColorFilter(const quorral::ColorMatrix& matrix = quorral::SAME_COLORS) {
    setMatrix(matrix);
  }

  double hue() const { return hue_; }
  void setHue(double hue) { set(hue_, hue); }
  double contrast() const { return contrast_; }
  void setContrast(double contrast) { set(contrast_, contrast); }
  double brightness() const { return brightness_; }
  void setBrightness(double brightness) { set(brightness_, brightness); }
  double saturation() const { return saturation_; }
  void setSaturation(double saturation) { set(saturation_, saturation); }

 private:
  void set(double& field, double value);

  double hue_ = 0, contrast_ = 0, brightness_ = 0, saturation_ = 0;
};

}  // namespace quorralbuilder
