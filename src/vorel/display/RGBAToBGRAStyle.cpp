#include "vorel/display/RGBAToBGRAStyle.h"

#include "platform/quorral/core/Display.h"

namespace vorel {

RGBAToBGRAStyle::RGBAToBGRAStyle(double redOffset, double greenOffset, double blueOffset,
                                 double alphaOffset) {
  swapRedBlue = true;
  setTo(redOffset, greenOffset, blueOffset, alphaOffset);
}

void RGBAToBGRAStyle::setTo(double redOffset, double greenOffset, double blueOffset,
                            double alphaOffset) {
  const double offsets[] = {redOffset, greenOffset, blueOffset, alphaOffset};
  std::transform(std::begin(offsets), std::end(offsets), offset,
                 [](double value) { return static_cast<float>(value); });
  if (auto* display = quorral::Display::ifCurrent()) display->setRequiresRedraw();
}

}  // namespace vorel
