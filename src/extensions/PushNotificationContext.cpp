/*
 * Asks the phone for its token, advertising id and notice setting, and sends what it reports as
 * events. ask() files each callback under the type of the event that will answer it, and
 * onStatus() serves the listeners first, then the callbacks.
 */
#include "extensions/PushNotificationContext.h"

namespace yolkmote {

using Report = PushNotificationEvent;

const std::string PushNotificationContext::NO_ID(36, '0');

PushNotificationContext::PushNotificationContext()
    : context_(phone::openExtension("PushNotificationExtension", "type")) {
  context_->listen([this](auto& code, auto& level) { onStatus(code, level); });
}

void PushNotificationContext::registerToken(Later<void(const std::string&)> callback) {
  ask("getPushToken", Report::PERMISSION_GIVEN_WITH_TOKEN_EVENT, std::move(callback));
}
void PushNotificationContext::getAdvertisingId(Later<void(const std::string&)> callback) {
  ask("getAdvertisingId", Report::GET_ADVERTISING_ID_EVENT, std::move(callback));
}
void PushNotificationContext::getPushEnable(Later<void(bool)> callback) {
  ask("getPushEnable", Report::PUSH_ENABLE,
      runtime::always([callback](const std::string& level) { callback(level == "true"); }));
}
void PushNotificationContext::setKeepScreenFlag(bool on) {
  context_->call("setKeepScreenFlag", {on});
}

void PushNotificationContext::ask(const char* function, const char* eventType, Answer callback) {
  // Filed before the call, so that even an immediate answer finds it.
  waiting_[eventType].push_back(std::move(callback));
  context_->call(function);
}

void PushNotificationContext::onStatus(const std::string& code, const std::string& level) {
  auto event = Report::fromStatus(code, level);
  if (!event) return;
  dispatchEvent(*event);
  // One event answers all that wait for its type. The list is emptied first, so a callback may ask
  // again without disturbing the loop.
  for (const Answer& callback : std::exchange(waiting_[event->type], {})) callback(event->token);
}

}  // namespace yolkmote
