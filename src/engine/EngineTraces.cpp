// Unexpected failures are reported, a bounded number of times.
#include "engine/EngineState.h"
#include "net/HttpConnector.h"
#include "platform/runtime/Device.h"
#include "util/ObjectUtil.h"
#include "util/TypeName.h"

namespace yolkmote {

namespace {
// Counts exceptions only; traces given as text are not limited by it.
constexpr int32_t ERRORS_SENT_AT_MOST = 3;
constexpr size_t TRACE_HEAD = 100;  ///< characters by which traces are told apart
}  // namespace

void Engine::traceLog(const std::exception& error, const std::string& details) {
  // Without an engine there is no state to count in, so the test for it comes first. Otherwise the
  // first three exceptions may be sent and the fourth is only printed; repeated ones use up the
  // allowance too.
  const bool sendable = !singleton() || state().errorSentCount++ < ERRORS_SENT_AT_MOST;
  sendTrace(typeName(error) + ": " + error.what(), details, sendable);
}

void Engine::traceLog(const std::string& text, const std::string& details) {
  sendTrace(text, details, true);
}

void Engine::assertWithTraceLog(bool condition, const Value::List& details) {
  if (!condition)
    traceLog(std::runtime_error("Assertion failed"), ObjectUtil::concatString(details));
}

void Engine::assertWithError(bool condition, const Value::List& details) {
  if (!condition)
    throw std::runtime_error("Assertion failed: " + ObjectUtil::concatString(details));
}

void Engine::sendTrace(std::string trace, const std::string& details, bool sendable) {
  if (!details.empty()) trace += "\n" + details;
  runtime::device::debugPrint("Engine#traceLog " + trace);
  if (!sendable || !singleton()) return;
  // insert() reports whether the head is new, so traces that differ only after their first hundred
  // UTF-16 units are sent once.
  if (state()
          .sentTraces.insert(runtime::toUtf8(runtime::toUtf16(trace).substr(0, TRACE_HEAD)))
          .second) {
    HttpConnector::sendTraceLog(trace);
  }
}

}  // namespace yolkmote
