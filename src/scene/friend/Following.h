#pragma once

#include "ui/kit/Screen.h"

/// Beginning and ending to follow a player. With a screen, the callbacks run only while it lives.
namespace yolkmote {

struct UserProfileData;

/// Sends the follow request and files the other player by its code. `filed` is for the screen,
/// before the message; `closed` follows the message.
void requestFollow(Screen& screen, const Ptr<UserProfileData>& profile, bool approves,
                   Later<void(int32_t)> filed, Later<void(int32_t)> closed);
/// Ends a request of either side, or a friendship.
void removeFollow(Screen& screen, const Ptr<UserProfileData>& profile, Later<void()> removed);
/// The same for those who are no screen.
void removeFriend(const Ptr<UserProfileData>& profile, Later<void()> removed = {});

}  // namespace yolkmote
