/*
 * Computes a stage size with the device's proportions from a design size, and scales and centres
 * backgrounds so that they cover the stage.
 */
#include "quorralbuilder/engine/util/StageUtil.h"

#include "platform/quorral/core/Display.h"

namespace quorralbuilder {

quorral::Point StageUtil::getScaledStageSize(double deviceWidth, double deviceHeight,
                                             double designWidth, double designHeight) {
  // The tighter side keeps its design length: a 1000x2000 device with a 500x800 design is narrow,
  // so the scale is 0.5 and the stage 500x1000.
  const bool narrow = deviceWidth / deviceHeight <= designWidth / designHeight;
  const double scale = narrow ? designWidth / deviceWidth : designHeight / deviceHeight;
  return {std::floor(deviceWidth * scale + 0.5), std::floor(deviceHeight * scale + 0.5)};
}

void StageUtil::fitBackground(quorral::DisplayObject& object) {
  fitNativeBackground(object, quorral::Display::current().stage());
}

void StageUtil::fitNativeBackground(quorral::DisplayObject& object, const quorral::Stage& stage) {
  const double width = object.width(), height = object.height();
  if (width <= 0 || height <= 0) return;
  // The larger factor leaves no gap, and the other side overhangs equally at both ends: 100x100 on
  // a 400x300 stage becomes 400x400 with y at -50.
  const double factor = std::max(stage.stageWidth() / width, stage.stageHeight() / height);
  object.setWidth(width * factor);
  object.setHeight(height * factor);
  object.setX((stage.stageWidth() - width * factor) / 2);
  object.setY((stage.stageHeight() - height * factor) / 2);
}

}  // namespace quorralbuilder
