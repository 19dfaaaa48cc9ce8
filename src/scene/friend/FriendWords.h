#pragma once

#include "data/compati/Friends.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "ui/kit/Screen.h"
#include "ui/kit/Tell.h"

/// What the friends' screens have in common. Only their source files include this.
namespace yolkmote {

using Words = TuvServletConstants;
using Profile = Ptr<UserProfileData>;

inline FriendPart& friends() {
  return UserDataWrapper::friendPart();
}

/// Fills "icon", "level" and "name".
void showProfile(Parts& parts, const UserProfileData& profile);
/// Outside Japanese, the area's creature follows the separator.
std::string areaName(int32_t area, const std::string& separator);
std::string areaLine(int32_t area);
/// "120/1000"
std::string friendlinessText(int32_t encodedUid);
/// What touches can give that friend where the server has told no cap.
int32_t defaultMoneyCap(const UserProfileData& profile);

/// `then` follows the message.
void tellNoLongerFriends(Later<void()> then);

}  // namespace yolkmote
