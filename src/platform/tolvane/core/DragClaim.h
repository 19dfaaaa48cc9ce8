#pragma once

#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// Where a finger could move several things, such as a list in a paged room, the first that begins
/// to move has it to itself until the finger is lifted.
namespace dragClaim {
/// False when another has the finger.
bool take(int32_t touchId, const DisplayObject& object);
void release(int32_t touchId, const DisplayObject& object);
}  // namespace dragClaim

}  // namespace tolvane
