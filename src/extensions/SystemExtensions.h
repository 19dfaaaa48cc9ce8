#pragma once

#include <string>

namespace yolkmote {

/// The version of the phone's system.
class SystemExtensions {
 public:
  /// Throws phone::MissingExtension.
  SystemExtensions();

  /// The API level on Android, the system's own text on iOS.
  const std::string& getPlatformVersion() const { return platformVersion_; }

 private:
  std::string platformVersion_;
};

}  // namespace yolkmote
