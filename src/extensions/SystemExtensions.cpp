/*
 * Settles the version text once, at construction; a machine that is no phone takes the Android
 * branch too, so it needs that extension as well.
 */
#include "extensions/SystemExtensions.h"

#include "platform/phone/Phone.h"

namespace yolkmote {

SystemExtensions::SystemExtensions() {
  const auto& phone = phone::current();
  if (phone && !phone->isAndroid()) {
    platformVersion_ = phone->operatingSystem();
  } else {
    const auto info = phone::openExtension("yolkmote.ane.AndroidInfoExtension");
    platformVersion_ = std::to_string(info->call("GetAndroidVersion").asInt());
  }
}

}  // namespace yolkmote
