#pragma once

#include "common/social/SnsCallbacks.h"
#include "platform/runtime/Http.h"

namespace quorral {
class Texture;
}

/// What linking has in common for both social networks.
namespace yolkmote::sns {

using runtime::Later;
using runtime::Value;

constexpr int32_t LINKED = 0, UNLINKED = -1, FAILED = 1, REFRESH_DECLINED = 2;

/// Empty when the player has linked no account of that network.
std::string& linkedId(int32_t snsType);

void ask(const std::string& textKey, Later<void()> yes, Later<void()> no);

/// The JSON object that a network answered; null for anything else.
Value objectIn(const runtime::HttpAnswer& answer);

/// The ids of a list of accounts, whose names go to the settings.
std::vector<std::string> noteFriends(int32_t snsType, const Value& accounts, const char* idField);

/// Stores the account's picture and links it on the game's server; the callback hears whether the
/// player is linked with it now.
void link(int32_t snsType, const std::string& id, const std::string& pictureUrl,
          Later<void(bool)> callback);
/// On the game's server, in the player's record and in the settings.
void unlink(int32_t snsType, Later<void()> callback);

/// Into the settings. It is asked for at a login, which a network that is down must not spoil: a
/// failure is silent.
void fetchPicture(int32_t snsType, const std::string& url,
                  Later<void(runtime::Ptr<quorral::Texture>)> callback = {});

}  // namespace yolkmote::sns
