#pragma once

#include "platform/quorral/display/Stage.h"

namespace quorralbuilder {

/// Fits a design canvas to the screen of a device.
class StageUtil {
 public:
  /// The stage in design units: one side is the design's, the other at least the design's.
  static quorral::Point getScaledStageSize(double deviceWidth, double deviceHeight,
                                           double designWidth = 640, double designHeight = 960);
  /// Scales and centres an object so that it covers the whole stage.
  static void fitNativeBackground(quorral::DisplayObject& object, const quorral::Stage& stage);
  static void fitBackground(quorral::DisplayObject& object);  ///< the display's own stage
};

}  // namespace quorralbuilder
