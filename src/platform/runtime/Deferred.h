#pragma once

#include "platform/runtime/Later.h"

namespace runtime {

/// Calls back from the next runDeferred(), never from inside this call. For answers that are known
/// at once but must not arrive inside the call that asked.
void defer(Later<void()> call);

/// Runs what was deferred before it began, in order; what is deferred meanwhile waits for the next
/// run. Called once a frame. When a call throws, those behind it wait for the next run too.
void runDeferred();

}  // namespace runtime
