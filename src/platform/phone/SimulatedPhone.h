#pragma once

#include "platform/phone/SimulatedDevice.h"

namespace phone {

/// A phone without the hardware, whose player agrees to whatever the system asks: purchases,
/// permissions, notices. Troubles change that.
class SimulatedPhone : public Phone {
 public:
  SimulatedPhone(Platform platform, SimulatedDevice::PriceOf priceOf);

  SimulatedDevice& device() { return *device_; }

  Platform platform() const override { return platform_; }
  std::string operatingSystem() const override;
  std::unique_ptr<NativeContext> open(const std::string& extensionId,
                                      const std::string& contextType) override;
  bool hasCamera() const override { return !device_->has(Trouble::NO_CAMERA); }
  void requestPermission(Permission permission, Later<void(bool)> callback) override;
  void subscribeToNotices(Later<void(const std::string&)> callback) override;

 private:
  Platform platform_;
  std::shared_ptr<SimulatedDevice> device_;
};

}  // namespace phone
