/*
 * Sets up the attribution service from environment variables, reports the launch once per object
 * and keeps the phone's id.
 */
#include "extensions/AppsFlyerExtensions.h"

#include <cstdlib>

namespace yolkmote {

namespace {

/// What the service knows the game by; a simulated phone needs neither.
std::string setting(const char* name) {
  const char* value = std::getenv(name);
  // An unset variable gives an empty text, since a std::string can't be made from null.
  return value ? value : "";
}

}  // namespace

AppsFlyerExtensions::AppsFlyerExtensions() : context_(phone::openExtension("AppsFlyerExtension")) {
  // This choice and the key go in before the launch is tracked.
  context_->call("setCollectIMEI", {false});
  const bool isAndroid = phone::current()->isAndroid();
  context_->call("setDeveloperKey", {setting("YOLKMOTE_ATTRIBUTION_KEY"),
                                     isAndroid ? "" : setting("YOLKMOTE_APP_STORE_ID")});
  context_->call("trackAppLaunch");
  appsFlyerUid_ = context_->call("getAppsFlyerUID").toText();
}

void AppsFlyerExtensions::trackEvent(const std::string& name, const std::string& json) {
  context_->call("trackEvent", {name, json});
}

}  // namespace yolkmote
