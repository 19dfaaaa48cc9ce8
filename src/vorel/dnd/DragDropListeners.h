#pragma once

#include "platform/tolvane/dragDrop/DragDropManager.h"

namespace vorel {

class DragSourceComponent;

/// What the application decides about things that are dragged, and hears of them.
class DragSourceListener {
 public:
  virtual ~DragSourceListener() = default;
  virtual bool isDraggable(const quorral::TouchEvent& event, DragSourceComponent& source) = 0;
  virtual void dragStarted(const tolvane::DragDropEvent& event, DragSourceComponent& source) = 0;
  virtual void dragCompleted(const tolvane::DragDropEvent& event, DragSourceComponent& source) = 0;
};

/// What it decides about places to drop them on. There is no source for things that come from
/// elsewhere.
class DropTargetListener {
 public:
  virtual ~DropTargetListener() = default;
  /// Whether the target takes it.
  virtual bool dragEnter(const tolvane::DragDropEvent& event, DragSourceComponent* source) = 0;
  virtual void dragExit(const tolvane::DragDropEvent& event, DragSourceComponent* source) = 0;
  virtual void dropped(const tolvane::DragDropEvent& event, DragSourceComponent* source) = 0;
};

}  // namespace vorel
