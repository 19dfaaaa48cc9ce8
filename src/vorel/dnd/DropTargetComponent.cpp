/*
 * Describes the drop target to the runtime, adding its capacity and number of contents to the
 * properties of DragDropComponent.
 */
#include "vorel/dnd/DropTargetComponent.h"

namespace vorel {

const runtime::ClassInfo& DropTargetComponent::classInfo() {
  using C = DropTargetComponent;
  static const runtime::ClassInfo info =
      runtime::Describe<C>("vorel.dnd.DropTargetComponent", DragDropComponent::classInfo())
          .property("capacity", &C::capacity)
          .property("numContents", &C::numContents);
  return info;
}

}  // namespace vorel
