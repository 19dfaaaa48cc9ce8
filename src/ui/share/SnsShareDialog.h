#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace runtime {
class Bitmap;
}

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Hands a picture or a film to a social network.
class SnsShareDialog {
 public:
  enum ShareType {
    SHARE_AR_PICTURE,
    SHARE_AR_MOVIE,
    SHARE_HIDE_YOLKMOTE,
    SHARE_WANTED,
    SHARE_YOLKMOTE,
    SHARE_DIALOG_MAIL
  };

  static void show(const Ptr<runtime::Bitmap>& picture, int32_t shareType, bool withSave = false,
                   Later<void()> closeCallback = {},
                   const std::optional<std::string>& optionMsg = {}, int32_t argi = 0);
  static void showShareVideo(const std::string& path, int32_t shareType, bool withSave = false,
                             Later<void()> closeCallback = {},
                             const std::optional<std::string>& optionMsg = {});
  /// Tells what sharing would bring: "%1" becomes the item's name, "%2" its count.
  static void showShareBonus(const Ptr<ItemParam>& item, const std::string& message,
                             Later<void()> callback = {});
};

}  // namespace yolkmote
