#pragma once

#include "localserver/Topic.h"
#include "platform/runtime/Http.h"

/// Stand-ins for the two social networks, under /twitter/ and /facebook/.
namespace yolkmote::server {

/// Takes "method", "site" (the network's base address), "target" (path and query below it),
/// "authorization" and "body". Answers [status, content type, body or the address to go to].
Value serveTwitter(World& world, const Form& request);
Value serveFacebook(World& world, const Form& request);

/// Both networks have the same accounts.
struct NetworkAccount {
  std::string id, name;
  uint32_t color;
  std::vector<std::pair<std::string, std::string>> friends;  ///< id and name
};
const std::vector<NetworkAccount>& networkAccounts();
const NetworkAccount* findNetworkAccount(const std::string& id);
Bytes pictureOf(const NetworkAccount& account);

/// What the networks have handed out, and whether they can be reached.
struct Networks {
  struct Grant {
    std::string account, secret;
    KEPT(Grant, account, secret)
  };
  struct SignIn {
    std::string secret, callback;
    TextMap<std::string> accountsByVerifier;
    int32_t beganSecs = 0;
    KEPT(SignIn, secret, callback, accountsByVerifier, beganSecs)
  };

  bool isDown = false;
  TextMap<SignIn> signIns;       ///< Twitter's, by request token
  TextMap<Grant> grants;         ///< by access token
  TextMap<int32_t> nonces;       ///< with their time stamps
  TextMap<std::string> bearers;  ///< Facebook's token of each account
  KEPT(Networks, isDown, signIns, grants, nonces, bearers)
};

// ---- for the two stand-ins -----------------------------------------------------------------

struct NetworkRequest {
  explicit NetworkRequest(const Form& request);
  std::string parameter(std::string_view name) const { return runtime::formField(query, name); }

  std::string site, path;
  runtime::HttpForm query;
  runtime::HttpRequest http;
};

std::string newSecret();
Value replyStatus(int32_t status);
Value replyJson(const Value& json);
/// `card` is HTML.
Value replyPage(const std::string& title, const std::string& card);
Value replyPicture(const std::string& accountId);
std::string button(const std::string& address, const std::string& label, bool isPlain = false);

}  // namespace yolkmote::server
