#include "data/compati/RuleDef.h"
#include "localserver/World.h"
#include "localserver/networks/Networks.h"
#include "localserver/rules/Calendar.h"
#include "net/OAuth.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

using runtime::formField;
using runtime::HttpForm;

constexpr int32_t FRESH_SECS = 5 * 60, SIGN_IN_SECS = 60 * 60;
constexpr int32_t UNAUTHORIZED = 401;

class Twitter {
 public:
  Twitter(World& world, const Form& request)
      : rule_(*world.master.rule),
        kept_(world.kept<Networks>()),
        request_(request),
        protocol_(oauth::fromHeader(request_.http.authorization)),
        token_(formField(protocol_, "oauth_token")) {}

  Value answer() {
    constexpr std::string_view PICTURES = "pictures/";
    const std::string& path = request_.path;
    if (kept_.isDown) return replyStatus(503);
    std::erase_if(kept_.signIns,
                  [](const auto& each) { return now() - each.second.beganSecs > SIGN_IN_SECS; });
    if (is("POST oauth/request_token")) return beginSignIn();
    if (is("GET oauth/authorize")) return authorize();
    if (is("POST oauth/access_token")) return endSignIn();
    if (is("GET intent/tweet")) return showTweet();
    if (path.starts_with(PICTURES)) return replyPicture(path.substr(PICTURES.size()));

    const auto grant = kept_.grants.find(token_);
    if (grant == kept_.grants.end() || !isSigned(grant->second.secret))
      return replyStatus(UNAUTHORIZED);
    if (is("GET 1.1/account/verify_credentials.json"))
      return describe(*findNetworkAccount(grant->second.account));
    if (is("GET 1.1/friends/list.json")) return listFriends();
    if (is("POST 1.1/statuses/update.json"))
      return replyJson(Value::Map{{"text", formField(request_.http.form, "status")}});
    return replyStatus(404);
  }

 private:
  bool is(std::string_view call) const {
    const bool isPost = request_.http.method == runtime::HttpRequest::Method::Post;
    return call == (isPost ? "POST " : "GET ") + request_.path;
  }

  /// Uses up the nonce.
  bool isSigned(const std::string& tokenSecret) {
    const auto isStale = [](int32_t secs) {
      return std::abs(runtime::unixMillis() / 1000 - secs) > FRESH_SECS;
    };
    std::erase_if(kept_.nonces, [&](const auto& each) { return isStale(each.second); });
    HttpForm signedPart = protocol_;
    std::erase_if(signedPart, [](const auto& each) { return each.first == "oauth_signature"; });
    const int32_t stamp = runtime::toInt(formField(protocol_, "oauth_timestamp"));
    return formField(protocol_, "oauth_consumer_key") == rule_.twitter_Key &&
           formField(protocol_, "oauth_signature_method") == "HMAC-SHA1" &&
           formField(protocol_, "oauth_signature") ==
               oauth::signature(request_.http, signedPart, rule_.twitter_Secret, tokenSecret) &&
           !isStale(stamp) &&
           kept_.nonces.emplace(formField(protocol_, "oauth_nonce"), stamp).second;
  }

  static Value replyForm(const HttpForm& form) {
    return Value::List{200, "application/x-www-form-urlencoded", runtime::formText(form)};
  }

  Value beginSignIn() {
    const std::string callback = formField(protocol_, "oauth_callback");
    const bool isRegistered = callback == "yolkmote://auth" || callback == "tfyolkmote://auth";
    if (!isRegistered || !isSigned("")) return replyStatus(UNAUTHORIZED);
    const std::string token = newSecret();
    Networks::SignIn& signIn = kept_.signIns[token] = {newSecret(), callback, {}, now()};
    for (const NetworkAccount& account : networkAccounts())
      signIn.accountsByVerifier[newSecret()] = account.id;
    return replyForm({{"oauth_token", token},
                      {"oauth_token_secret", signIn.secret},
                      {"oauth_callback_confirmed", "true"}});
  }

  Value authorize() const {
    const auto found = kept_.signIns.find(request_.parameter("oauth_token"));
    if (found == kept_.signIns.end()) return replyStatus(UNAUTHORIZED);
    const auto& [token, signIn] = *found;
    std::string card = "<h2>May Yolkmote use your account?</h2>";
    for (const NetworkAccount& account : networkAccounts()) {
      const auto verifier = std::ranges::find_if(
          signIn.accountsByVerifier, [&](const auto& each) { return each.second == account.id; });
      const std::string back =
          signIn.callback + "?oauth_token=" + token + "&oauth_verifier=" + verifier->first;
      card += button(back, "Allow as " + account.name) + "<p class=\"foot\">./play '" +
              StringUtil::replaceAll(back, "&", "&amp;") + "'</p>";
    }
    card += button(signIn.callback + "?denied=" + token, "Deny", true);
    return replyPage("Twitter", card +
                                    "<p>If a button does nothing, run the line below it; add "
                                    "the --veteran or --data that the game runs with.</p>");
  }

  Value endSignIn() {
    const auto found = kept_.signIns.find(token_);
    if (found == kept_.signIns.end() || !isSigned(found->second.secret))
      return replyStatus(UNAUTHORIZED);
    auto signIn = kept_.signIns.extract(found);
    const NetworkAccount* account = findNetworkAccount(
        signIn.mapped().accountsByVerifier[formField(protocol_, "oauth_verifier")]);
    if (!account) return replyStatus(UNAUTHORIZED);
    const std::string token = newSecret();
    const Networks::Grant& grant = kept_.grants[token] = {account->id, newSecret()};
    return replyForm({{"oauth_token", token},
                      {"oauth_token_secret", grant.secret},
                      {"user_id", account->id},
                      {"screen_name", account->name}});
  }

  Value showTweet() const {
    const std::string text = StringUtil::replaceAll(request_.parameter("text"), "&", "&amp;");
    return replyPage("Twitter",
                     "<h2>Your tweet</h2><p>" + StringUtil::replaceAll(text, "<", "&lt;") + "</p>");
  }

  Value describe(const NetworkAccount& account) const {
    return replyJson(
        Value::Map{{"id_str", account.id},
                   {"name", account.name},
                   {"profile_image_url_https", request_.site + "pictures/" + account.id},
                   {"friends_count", static_cast<int32_t>(account.friends.size())}});
  }

  Value listFriends() const {
    const NetworkAccount* account = findNetworkAccount(request_.parameter("user_id"));
    if (!account) return replyStatus(404);
    const int32_t count = std::min(runtime::toInt(request_.parameter("count")), 200);
    Value::List users;
    for (const auto& [id, name] : account->friends) {
      if (std::ssize(users) < count) users.push_back(Value::Map{{"id_str", id}, {"name", name}});
    }
    return replyJson(Value::Map{{"users", users}});
  }

  const RuleDef& rule_;
  Networks& kept_;
  const NetworkRequest request_;
  const HttpForm protocol_;
  const std::string token_;
};

}  // namespace

Value serveTwitter(World& world, const Form& request) {
  return Twitter(world, request).answer();
}

}  // namespace yolkmote::server
