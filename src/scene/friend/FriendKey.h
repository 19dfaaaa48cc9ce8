#pragma once

#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Device.h"
#include "ui/kit/Parts.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

/// Puts the key by which others find the player on the clipboard, and says so.
inline void copyFriendKey() {
  runtime::device::setClipboardText(player().getFriendKey());
  tell(uiText("profile.message.clipboard.desc"), uiText("profile.message.clipboard.title"));
}

}  // namespace yolkmote
