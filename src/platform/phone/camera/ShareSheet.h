#pragma once

#include "platform/phone/SimulatedDevice.h"
#include "platform/runtime/Bitmap.h"

namespace phone {

/// Writes a new file into a folder below "phone" in the data folder, and prints its path. Answers
/// its name in the data folder; nothing when the disk has no room for it.
std::optional<std::string> keepOnPhone(const std::string& folder, const std::string& ending,
                                       const runtime::Bytes& content);

struct Post {
  std::string text;
  runtime::Ptr<runtime::Bitmap> picture;  ///< of a film, the first
  std::optional<runtime::Bytes> film;
};

/// The view "shareSheet" with its buttons "share" and "cancel". What is shared ends in "shared".
void openShareSheet(SimulatedDevice& device, Post post, bool takesFocus,
                    Later<void(bool isShared)> closed = {});

std::unique_ptr<NativeContext> openShareExtension(Platform platform,
                                                  std::shared_ptr<SimulatedDevice> device);

}  // namespace phone
