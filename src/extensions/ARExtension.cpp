#include "extensions/ARExtension.h"

namespace yolkmote {

ARExtension::ARExtension()
    : context_(phone::openExtension("com.tallowfin.SmartARNativeExtension")) {
  context_->listen([this](auto& code, auto& level) { onStatus(code, level); });
}

int32_t ARExtension::getCameraPermissionStatus() {
  return context_->call("getCameraPermissionStatusAR").toInt();
}
int32_t ARExtension::getCameraRollPermissionStatus() {
  return context_->call("getCameraRollPermissionStatusAR").toInt();
}
int32_t ARExtension::getRecordAudioPermissionStatus() {
  return context_->call("getRecordAudioPermissionStatusAR").toInt();
}

void ARExtension::requestPermissionForAR(bool firstRequest, Later<void(int32_t)> callback) {
  permissionCallback_ = std::move(callback);
  context_->call("requestPermissionAR", {firstRequest});
}

void ARExtension::getPushNotificatePermissionStatus(Later<void(bool)> callback) {
  pushCallback_ = std::move(callback);
  context_->call("getPushNotificatePermissionStatus");
}

void ARExtension::openPermission() {
  context_->call("openPermissionAR");
}

void ARExtension::onStatus(const std::string& code, const std::string& level) {
  const bool isYes = level == "true";
  if (code == "result_requested_permissions_event") {
    std::exchange(permissionCallback_, {})(isYes ? PERMISSION_ACCEPT : PERMISSION_REJECT);
  } else if (code == "result_requested_permissions_induction_permission_event") {
    std::exchange(permissionCallback_, {})(PERMISSION_INDUCTION_APP_CONFIG);
  } else if (code == "get_push_notificate_event") {
    std::exchange(pushCallback_, {})(isYes);
  }
}

}  // namespace yolkmote
