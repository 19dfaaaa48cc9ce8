#pragma once

#include <string>
#include <vector>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// The ids of the account's friends; none when the player declines. Whoever gets them hides the
/// loading overlay.
using SnsFriendCallback =
    runtime::Later<void(int32_t snsType, const std::vector<std::string>& ids)>;
/// 0 linked or refreshed, -1 unlinked, 1 declined or failed, 2 a refresh was declined.
using SnsResultCallback = runtime::Later<void(int32_t snsType, int32_t result)>;

}  // namespace yolkmote
