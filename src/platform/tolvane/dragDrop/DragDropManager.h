#pragma once

#include "platform/quorral/events/Touch.h"
#include "platform/tolvane/dragDrop/DragData.h"

namespace tolvane {

using quorral::DisplayObject;
using quorral::Point;
using runtime::Ptr;

/// Marks a display object that things may be dropped on.
class DropTarget {
 public:
  virtual ~DropTarget() = default;
};

class DragDropEvent : public quorral::Event {
 public:
  /// Sent to what is dragged.
  static constexpr const char* DRAG_START = "dragStart";
  static constexpr const char* DRAG_COMPLETE = "dragComplete";
  /// Sent to targets. Whoever wants the drop accepts the drag when it enters.
  static constexpr const char* DRAG_ENTER = "dragEnter";
  static constexpr const char* DRAG_MOVE = "dragMove";
  static constexpr const char* DRAG_EXIT = "dragExit";
  static constexpr const char* DRAG_DROP = "dragDrop";

  DragDropEvent(const char* type, Ptr<DragData> dragData, bool isDropped, Point local)
      : Event(type), dragData(std::move(dragData)), isDropped(isDropped), local(local) {}

  const Ptr<DragData> dragData;
  const bool isDropped;  ///< whether a target has taken it
  const Point local;     ///< the finger in the target's space
};

/// Carries one thing at a time from its source to the target under the finger.
class DragDropManager {
 public:
  /// `offset` is where the avatar lies from the finger. The avatar goes when the drag ends, without
  /// being disposed.
  static void startDrag(const Ptr<DisplayObject>& source, const quorral::Touch& touch,
                        Ptr<DragData> data, const Ptr<DisplayObject>& avatar = nullptr,
                        Point offset = {});
  /// From within DRAG_ENTER, by the target that it was sent to.
  static void acceptDrag(const DisplayObject& target);
  static void cancelDrag();
  static bool isDragging();
};

}  // namespace tolvane
