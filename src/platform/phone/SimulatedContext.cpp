/*
 * Answers calls from a table of functions, and does delayed work by deferring a check of the clock
 * again and again until the time has come.
 */
#include "platform/phone/SimulatedContext.h"

#include "platform/runtime/Clock.h"
#include "platform/runtime/Deferred.h"

namespace phone {

Value SimulatedContext::call(std::string_view function, const Arguments& arguments) {
  const auto found = functions_.find(function);
  if (found == functions_.end())
    throw std::invalid_argument("no native function " + std::string(function));
  return found->second(arguments);
}

void SimulatedContext::after(uint32_t millis, std::function<void()> work) {
  at(runtime::getTimer() + millis, std::move(work));
}

void SimulatedContext::at(uint32_t time, std::function<void()> work) {
  runtime::defer(runtime::guard(this, [this, time, work = std::move(work)] {
    // The signed difference survives the wrap of the 32-bit timer: with work due at 5 and the
    // timer at 4294967290 it is -11, so the work waits.
    static_cast<int32_t>(runtime::getTimer() - time) >= 0 ? work() : at(time, work);
  }));
}

}  // namespace phone
