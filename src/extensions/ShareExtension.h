#pragma once

#include <optional>

#include "platform/phone/Phone.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

/// The system's share sheet. Where sharing isn't supported nothing is shown and nobody called.
class ShareExtension {
 public:
  ShareExtension();  ///< throws phone::MissingExtension

  /// Android first needs the storage permission, and calls `permitted` just before its sheet opens.
  void showShareBitmapData(const runtime::Ptr<runtime::Bitmap>& picture,
                           const std::optional<std::string>& message,
                           runtime::Later<void()> permitted);
  void showShareMessage(const std::string& message);
  /// Only iOS tells whether the player has shared or cancelled; the callback hears of it once.
  void setSharedCallback(runtime::Later<void(bool)> callback) {
    sharedCallback_ = std::move(callback);
  }
  void setLogEnabled(bool enabled) { context_->call("setLogEnabled", {enabled}); }

 private:
  const std::unique_ptr<phone::NativeContext> context_;
  const bool isSupported_;
  runtime::Later<void(bool)> sharedCallback_;
};

}  // namespace yolkmote
