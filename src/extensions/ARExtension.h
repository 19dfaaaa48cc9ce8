#pragma once

#include <memory>

#include "platform/phone/Phone.h"

namespace yolkmote {

using runtime::Later;

/// The extension of the game's camera: so far the player's permissions, which it also keeps for
/// pictures and notices.
class ARExtension {
 public:
  /// What the player has decided about a permission.
  enum AuthorizationStatus {
    AuthorizationStatusAuthorized = 0,
    AuthorizationStatusRestricted = 1,  ///< not his to decide
    AuthorizationStatusNotDetermined = 2,
    AuthorizationStatusDenied = 3,
    AuthorizationStatusNotCheck = 4  ///< Android: never asked, or not to be asked again
  };
  /// How a request for permissions ended.
  static constexpr int32_t PERMISSION_INDUCTION_APP_CONFIG = -3,  ///< only the settings can do it
      PERMISSION_ERROR = -2, PERMISSION_NOT_SUPPORT = -1, PERMISSION_REJECT = 0,
                           PERMISSION_ACCEPT = 1;

  /// Throws phone::MissingExtension.
  ARExtension();

  int32_t getCameraPermissionStatus();
  int32_t getCameraRollPermissionStatus();
  int32_t getRecordAudioPermissionStatus();
  /// Android asks for all that the camera needs; the callback gets ACCEPT, REJECT or
  /// INDUCTION_APP_CONFIG. `firstRequest` tells that the player was asked before.
  void requestPermissionForAR(bool firstRequest, Later<void(int32_t)> callback);
  void getPushNotificatePermissionStatus(Later<void(bool)> callback);
  /// Opens the app's page in the system's settings.
  void openPermission();

 private:
  void onStatus(const std::string& code, const std::string& level);

  std::unique_ptr<phone::NativeContext> context_;
  // Each is called once.
  Later<void(int32_t)> permissionCallback_;
  Later<void(bool)> pushCallback_;
};

}  // namespace yolkmote
