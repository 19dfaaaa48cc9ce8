#pragma once

#include "platform/runtime/Http.h"

/// Signed requests of RFC 5849, with HMAC-SHA1.
namespace yolkmote::oauth {

/// `protocol` are the "oauth_" parameters but for the signature; query and form are the request's.
std::string signature(const runtime::HttpRequest& request, const runtime::HttpForm& protocol,
                      const std::string& consumerSecret, const std::string& tokenSecret);

/// The parameters as the header "Authorization" carries them.
std::string toHeader(const runtime::HttpForm& protocol);
runtime::HttpForm fromHeader(std::string_view header);

}  // namespace yolkmote::oauth
