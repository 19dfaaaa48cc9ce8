#pragma once

#include "platform/runtime/WebPage.h"

namespace yolkmote {

/// Facebook's login and its Graph API. The session lives in memory only.
class FacebookClient {
 public:
  /// The session's user, once "/me" has named him.
  const std::string& userId() const { return userId_; }

  /// Fills the page, calls `mustShow` when it is ready to be seen, and `answered` when the player
  /// has allowed the game or the login has failed.
  void login(const runtime::Ptr<runtime::WebPage>& page, runtime::Later<void()> mustShow,
             runtime::Later<void(bool)> answered);
  /// Null when it failed.
  void request(const std::string& path, runtime::Later<void(const runtime::Value&)> answered);

  static std::string pictureUrl(const std::string& userId);

  const runtime::Life& life() const { return life_; }

 private:
  std::string accessToken_, userId_;
  runtime::Life life_;
};

}  // namespace yolkmote
