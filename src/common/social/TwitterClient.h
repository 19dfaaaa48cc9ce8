#pragma once

#include <optional>

#include "data/device/DataStorage.h"
#include "platform/runtime/Http.h"

/// Twitter's sign-in and the calls that the game makes. A failure answers nothing, or null.
namespace yolkmote::twitter {

using Granted = runtime::Later<void(const std::optional<OAuthToken>&)>;
using Answered = runtime::Later<void(const runtime::Value&)>;

void requestToken(const std::string& callbackUrl, Granted granted);
std::string authorizationPage(const OAuthToken& requestToken);
void accessToken(const OAuthToken& requestToken, const std::string& verifier, Granted granted);

void verifyCredentials(const OAuthToken& access, Answered answered);
/// The first 200 accounts that the user follows.
void friendsList(const OAuthToken& access, const std::string& userId, Answered answered);
void updateStatus(const OAuthToken& access, std::string text);

}  // namespace yolkmote::twitter
