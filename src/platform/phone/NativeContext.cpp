/*
 * Hands an extension's statuses to its listener; report defers them, and the guard drops those
 * whose context has gone.
 */
#include "platform/phone/NativeContext.h"

#include "platform/runtime/Deferred.h"

namespace phone {

void NativeContext::report(const std::string& code, const std::string& level) {
  runtime::defer(runtime::guard(this, [this, code, level] { tellListener(code, level); }));
}

void NativeContext::tellListener(const std::string& code, const std::string& level) {
  // Called through a copy, so that the listener may replace itself by listen while it runs.
  if (const StatusListener listener = listener_) listener(code, level);
}

}  // namespace phone
