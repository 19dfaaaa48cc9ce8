#pragma once

#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// Obtains what the player must allow before the camera opens or a picture is kept or shared: a
/// dialog of the game explains it, then the system asks. One request runs at a time; its caller
/// keeps the touches locked.
class PermissionRequestWrapper {
 public:
  // The callbacks get one of ARExtension's PERMISSION_… results.
  static void requestAR(Later<void(int32_t)> callback);
  static void requestStorage(Later<void(int32_t)> callback, bool forShare = false);
  /// Offers the way to the system's settings, where alone a refusal can be taken back.
  static void showInductionAppConfigDialog(const std::string& message, Later<void()> closed = {});
};

}  // namespace yolkmote
