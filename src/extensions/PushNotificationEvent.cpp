/*
 * Translates the status codes of the notice extension into events. Codes for notices go through a
 * table and carry parsed parameters; the others put their text into the token or the error
 * message, or yield no event.
 */
#include "extensions/PushNotificationEvent.h"

#include "extensions/PushNotificationContext.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Json.h"

namespace yolkmote {

namespace {

runtime::Value parametersIn(const std::string& level) {
  try {
    // A notice without parameters or with broken ones is still reported; it only carries an empty
    // value.
    return level.empty() ? runtime::Value() : runtime::parseJson(level);
  } catch (const runtime::DataError&) {
    runtime::device::debugPrint("the parameters of a notice are no JSON");
    return nullptr;
  }
}

}  // namespace

std::optional<PushNotificationEvent> PushNotificationEvent::fromStatus(const std::string& code,
                                                                       const std::string& level) {
  using Event = PushNotificationEvent;
  static const std::map<std::string, const char*> NOTICES = {
      {"COMING_FROM_NOTIFICATION", COMING_FROM_NOTIFICATION_EVENT},
      {"APP_STARTING_FROM_NOTIFICATION", APP_STARTING_FROM_NOTIFICATION_EVENT},
      {"APP_BROUGHT_TO_FOREGROUND_FROM_NOTIFICATION",
       APP_BROUGHT_TO_FOREGROUND_FROM_NOTIFICATION_EVENT},
      {"APP_STARTED_IN_BACKGROUND_FROM_NOTIFICATION",
       APP_STARTED_IN_BACKGROUND_FROM_NOTIFICATION_EVENT},
      {"NOTIFICATION_RECEIVED_WHEN_IN_FOREGROUND", NOTIFICATION_RECEIVED_WHEN_IN_FOREGROUND_EVENT}};
  if (NOTICES.contains(code)) return Event{NOTICES.at(code), "", "", "", parametersIn(level)};
  if (code == "TOKEN_SUCCESS") return Event{PERMISSION_GIVEN_WITH_TOKEN_EVENT, level};
  // The type differs from that of a success, so callbacks that wait for the token aren't called.
  // The text is the reason and goes into the message.
  if (code == "TOKEN_FAIL") return Event{PERMISSION_REFUSED_EVENT, "", "NativeCodeError", level};
  if (code == "NOTIFICATION_SETTINGS_ENABLED") return Event{NOTIFICATION_SETTINGS_ENABLED};
  if (code == "NOTIFICATION_SETTINGS_DISABLED") return Event{NOTIFICATION_SETTINGS_DISABLED};
  if (code == "ADVERTISING_ID_SUCCESS") return Event{GET_ADVERTISING_ID_EVENT, level};
  if (code == "ADVERTISING_ID_FAIL")
    return Event{GET_ADVERTISING_ID_EVENT, PushNotificationContext::NO_ID};
  if (code == "PUSH_ENABLE") return Event{PUSH_ENABLE, level};
  // Log lines are printed and, like unknown codes, give no event.
  if (code == "LOGGING") runtime::device::debugPrint(level);
  return std::nullopt;
}

}  // namespace yolkmote
