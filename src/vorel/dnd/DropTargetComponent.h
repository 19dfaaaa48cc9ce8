#pragma once

#include "vorel/dnd/DragDropComponent.h"

namespace vorel {

/// A place that takes drops.
class DropTargetComponent : public DragDropComponent {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  DropTargetComponent() { setAcceptDrop(true); }

  /// For the application to keep.
  int32_t capacity = 0;
  int32_t numContents() const { return 0; }
};

}  // namespace vorel
