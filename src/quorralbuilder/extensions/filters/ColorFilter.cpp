#include "quorralbuilder/extensions/filters/ColorFilter.h"

namespace quorralbuilder {

const runtime::ClassInfo& ColorFilter::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ColorFilter>("quorralbuilder.extensions.filters.ColorFilter",
                                     quorral::ColorMatrixFilter::classInfo())
          .property("hue", &ColorFilter::hue, &ColorFilter::setHue)
          .property("contrast", &ColorFilter::contrast, &ColorFilter::setContrast)
          .property("brightness", &ColorFilter::brightness, &ColorFilter::setBrightness)
          .property("saturation", &ColorFilter::saturation, &ColorFilter::setSaturation);
  return info;
}

void ColorFilter::set(double& field, double value) {
  field = value;
  reset();
  adjustHue(hue_);
  adjustBrightness(brightness_);
  adjustContrast(contrast_);
  adjustSaturation(saturation_);
}

}  // namespace quorralbuilder
