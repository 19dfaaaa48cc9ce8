/*
 * Implements the top of the display tree: its size and colour, the frame event for its listeners,
 * and a hit test that falls back to the stage.
 */
#include "platform/quorral/display/Stage.h"

namespace quorral {

void Stage::setStageSize(double width, double height) {
  stageWidth_ = width;
  stageHeight_ = height;
  setRequiresRedraw();
}

void Stage::setColor(uint32_t color) {
  color_ = color;
  setRequiresRedraw();
}

void Stage::advanceTime(double seconds) {
  std::vector<Ptr<DisplayObject>> listening;
  for (DisplayObject* object : frameListeners()) {
    if (object->base() == this) listening.push_back(object->self());
  }
  // The references gathered first keep the objects alive while handlers run; one that an earlier
  // handler took off the stage is skipped.
  for (const auto& object : listening) {
    if (object->stage() == this) object->dispatchEventWith(Event::ENTER_FRAME, false, seconds);
  }
}

Ptr<DisplayObject> Stage::hitTest(const Point& local) {
  if (!visible() || !touchable()) return nullptr;
  if (auto hit = DisplayObjectContainer::hitTest(local)) return hit;
  return Rectangle{0, 0, stageWidth_, stageHeight_}.contains(local) ? self() : nullptr;
}

}  // namespace quorral
