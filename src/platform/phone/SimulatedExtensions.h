#pragma once

#include "platform/phone/SimulatedDevice.h"

namespace phone {

/// The native extensions of the simulated phones, by their ids; null for one that the platform
/// doesn't have.
std::unique_ptr<NativeContext> openSimulated(const std::string& extensionId, Platform platform,
                                             const std::shared_ptr<SimulatedDevice>& device);

}  // namespace phone
