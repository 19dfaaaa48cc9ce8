#pragma once

#include <memory>
#include <stdexcept>
#include <string>

#include "platform/phone/NativeContext.h"
#include "platform/runtime/Later.h"

namespace phone {

using runtime::Later;

/// Thrown for an extension that isn't part of what runs on this phone.
class MissingExtension : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

enum class Platform { IOS = 0, ANDROID = 1 };
enum class Permission { CAMERA, CAMERA_ROLL, MICROPHONE };

/// The phone that the program runs on: its native extensions, and what its runtime offers without
/// one.
class Phone {
 public:
  virtual ~Phone() = default;

  virtual Platform platform() const = 0;
  bool isAndroid() const { return platform() == Platform::ANDROID; }
  virtual std::string operatingSystem() const = 0;  ///< with its version
  /// Throws MissingExtension.
  virtual std::unique_ptr<NativeContext> open(const std::string& extensionId,
                                              const std::string& contextType = "") = 0;

  virtual bool hasCamera() const = 0;
  /// The system asks the player; true when he agreed.
  virtual void requestPermission(Permission permission, Later<void(bool)> callback) = 0;
  /// iOS: asks for notices with banner, sound and badge. The callback gets the token by which this
  /// phone is reached, or is never called.
  virtual void subscribeToNotices(Later<void(const std::string&)> callback) = 0;
};

/// Null on a machine that is no phone, which is so until one is installed.
const std::shared_ptr<Phone>& current();
void install(std::shared_ptr<Phone> phone);

/// Opens an extension of the current phone; throws MissingExtension, too, when there is no phone.
std::unique_ptr<NativeContext> openExtension(const std::string& extensionId,
                                             const std::string& contextType = "");

}  // namespace phone
