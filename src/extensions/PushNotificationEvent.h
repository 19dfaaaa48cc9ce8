/*
 * Describes one report of the notice extension as an event, whose type decides which fields are
 * filled. fromStatus() builds it from a code and its text, and PushNotificationContext sends it to
 * listeners and uses the type to find waiting callbacks.
 */
#pragma once

#include <optional>

#include "platform/quorral/events/Event.h"

namespace yolkmote {

/// What Android's extension for notices reports.
struct PushNotificationEvent : quorral::Event {
  // These texts are compared exactly and differ in their use of capitals, so listeners should go
  // by the constants.
  static constexpr const char* PERMISSION_GIVEN_WITH_TOKEN_EVENT = "permissiongivenwithtokenevent";
  static constexpr const char* PERMISSION_REFUSED_EVENT = "permissionRefusedEvent";
  static constexpr const char* COMING_FROM_NOTIFICATION_EVENT = "comingFromNotificationEvent";
  static constexpr const char* APP_STARTING_FROM_NOTIFICATION_EVENT =
      "startingFromNotificationEvent";
  static constexpr const char* APP_BROUGHT_TO_FOREGROUND_FROM_NOTIFICATION_EVENT =
      "BroughtToForegroundFromNotificationEvent";
  static constexpr const char* APP_STARTED_IN_BACKGROUND_FROM_NOTIFICATION_EVENT =
      "StartedInBackgroundFromNotificationEvent";
  static constexpr const char* NOTIFICATION_RECEIVED_WHEN_IN_FOREGROUND_EVENT =
      "NotificationReceivedWhenInForegroundEvent";
  static constexpr const char* NOTIFICATION_SETTINGS_ENABLED = "notificationSettingsEnabled";
  static constexpr const char* NOTIFICATION_SETTINGS_DISABLED = "notificationSettingsDisabled";
  static constexpr const char* GET_ADVERTISING_ID_EVENT = "getadvertisingid";
  static constexpr const char* PUSH_ENABLE = "pushEnable";

  /// None for a status that is no event.
  static std::optional<PushNotificationEvent> fromStatus(const std::string& code,
                                                         const std::string& level);

  // Everything but the type has a default, so an event names just the fields it fills. Inside each
  // initialiser's parentheses the name means the parameter, not the member.
  PushNotificationEvent(std::string type, std::string token = "", std::string errorCode = "",
                        std::string errorMessage = "", runtime::Value parameters = {})
      : Event(std::move(type)),
        token(std::move(token)),
        errorCode(std::move(errorCode)),
        errorMessage(std::move(errorMessage)),
        parameters(std::move(parameters)) {}

  // The token also holds the advertising id, or "true" when notices are let through.
  std::string token, errorCode, errorMessage;
  runtime::Value parameters;  ///< of a notice
};

}  // namespace yolkmote
