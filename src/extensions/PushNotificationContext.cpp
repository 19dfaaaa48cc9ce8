#include "extensions/PushNotificationContext.h"

namespace yolkmote {

namespace {
constexpr const char* TOKEN = "getPushToken";
constexpr const char* ADVERTISING_ID = "getAdvertisingId";
constexpr const char* ENABLED = "getPushEnable";
}  // namespace

const std::string PushNotificationContext::NO_ID(36, '0');

PushNotificationContext::PushNotificationContext()
    : context_(phone::openExtension("PushNotificationExtension", "type")) {
  context_->listen([this](auto& code, auto& level) { onStatus(code, level); });
}

void PushNotificationContext::registerToken(Later<void(const std::string&)> callback) {
  ask(TOKEN, std::move(callback));
}
void PushNotificationContext::getAdvertisingId(Later<void(const std::string&)> callback) {
  ask(ADVERTISING_ID, std::move(callback));
}
void PushNotificationContext::getPushEnable(Later<void(bool)> callback) {
  ask(ENABLED,
      runtime::always([callback](const std::string& level) { callback(level == "true"); }));
}
void PushNotificationContext::setKeepScreenFlag(bool on) {
  context_->call("setKeepScreenFlag", {on});
}

void PushNotificationContext::ask(const std::string& function, Answer callback) {
  waiting_[function].push_back(std::move(callback));
  context_->call(function);
}

void PushNotificationContext::onStatus(const std::string& code, const std::string& level) {
  static const std::map<std::string, const char*> QUESTIONS = {
      {"TOKEN_SUCCESS", TOKEN},
      {"ADVERTISING_ID_SUCCESS", ADVERTISING_ID},
      {"ADVERTISING_ID_FAIL", ADVERTISING_ID},
      {"PUSH_ENABLE", ENABLED}};
  const auto question = QUESTIONS.find(code);
  if (question == QUESTIONS.end()) return;
  const std::string answer = code == "ADVERTISING_ID_FAIL" ? NO_ID : level;
  for (const Answer& callback : std::exchange(waiting_[question->second], {})) callback(answer);
}

}  // namespace yolkmote
