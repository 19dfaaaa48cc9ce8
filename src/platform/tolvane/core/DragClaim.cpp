/*
 * Maps each touch id to a weak reference to the object that claimed it, which keeps no object
 * alive.
 */
#include "platform/tolvane/core/DragClaim.h"

namespace tolvane::dragClaim {

namespace {
std::map<int32_t, runtime::Weak<const DisplayObject>>& owners() {
  static std::map<int32_t, runtime::Weak<const DisplayObject>> byTouch;
  return byTouch;
}
}  // namespace

bool take(int32_t touchId, const DisplayObject& object) {
  auto& owner = owners()[touchId];
  const auto present = owner.lock();
  // A repeated claim by the owner succeeds, and an owner that is gone or disposed gives way.
  if (present && present.get() != &object && !present->isDisposed()) return false;
  owner = object.weak_from_this();
  return true;
}

void release(int32_t touchId, const DisplayObject& object) {
  const auto owner = owners().find(touchId);
  if (owner != owners().end() && owner->second.lock().get() == &object) owners().erase(owner);
}

}  // namespace tolvane::dragClaim
