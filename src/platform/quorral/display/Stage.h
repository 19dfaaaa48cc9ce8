#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace quorral {

/// The top of the display tree. It has a size of its own and can't be moved.
class Stage : public DisplayObjectContainer {
 public:
  Stage(double width, double height) : stageWidth_(width), stageHeight_(height) {}

  double stageWidth() const { return stageWidth_; }
  double stageHeight() const { return stageHeight_; }
  void setStageSize(double width, double height);
  uint32_t color() const { return color_; }
  void setColor(uint32_t color);

  /// Sends the per-frame event to every listener on the stage, invisible ones too.
  void advanceTime(double seconds);
  /// The stage itself when nothing else is hit inside it.
  Ptr<DisplayObject> hitTest(const Point& local) override;

 private:
  double stageWidth_, stageHeight_;
  uint32_t color_ = 0;
};

}  // namespace quorral
