#pragma once

#include "platform/phone/SimulatedDevice.h"

namespace phone {

/// The simulated camera with its permissions, stills and screen recording. F2 covers its lens.
std::unique_ptr<NativeContext> openCameraExtension(Platform platform,
                                                   std::shared_ptr<SimulatedDevice> device);

}  // namespace phone
