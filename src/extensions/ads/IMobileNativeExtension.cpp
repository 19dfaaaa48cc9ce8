/*
 * Routes the statuses of the i-mobile extension to the log, to the removal callback or to event
 * listeners, and makes the shared instance on first use.
 */
#include "extensions/ads/IMobileNativeExtension.h"

#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"

namespace yolkmote {

IMobileNativeExtension::IMobileNativeExtension() {
  sdk_.on(IMobileEvent::LOG_EVENT, [this](const std::string& line) {
    if (isDebugMode_) Logger::debug("{}", line);
  });
  sdk_.on(IMobileEvent::ERROR_EVENT, [](const std::string& line) { Logger::debug("{}", line); });
  // Runs a copy, so the callback may set a new one without destroying itself.
  sdk_.on(IMobileEvent::REMOVED_INTERSTITIAL_EVENT, [this](auto&) { Later<void()>{removed_}(); });
  // The lambdas keep only the pointer, which stays valid because these names are string constants.
  for (const char* type : {IMobileEvent::DISPLAYABLE_INTERSTITIAL_EVENT,
                           IMobileEvent::NOT_DISPLAYABLE_INTERSTITIAL_EVENT})
    sdk_.on(type, [this, type](auto&) { dispatchEventWith(type); });
}

IMobileNativeExtension& ImobileExtension::get() {
  static runtime::Lasting<runtime::Ptr<IMobileNativeExtension>> instance;
  if (!*instance) *instance = std::make_shared<IMobileNativeExtension>();
  return **instance;
}

}  // namespace yolkmote
