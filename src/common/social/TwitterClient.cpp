#include "common/social/TwitterClient.h"

#include "common/social/SnsAccount.h"
#include "data/GameSetting.h"
#include "data/compati/RuleDef.h"
#include "net/ApplicationSettings.h"
#include "net/OAuth.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::twitter {

namespace {

using runtime::always;
using runtime::HttpAnswer;
using runtime::HttpForm;
using Method = runtime::HttpRequest::Method;

void send(runtime::HttpRequest request, const OAuthToken& token, HttpForm protocol,
          runtime::HttpCall::Done done) {
  const RuleDef& rule = GameSetting::getRule();
  request.url = ApplicationSettings::getTwitterUrl() + request.url;
  protocol.insert(protocol.end(),
                  {{"oauth_consumer_key", rule.twitter_Key},
                   {"oauth_nonce", runtime::toHex(runtime::randomBytes(16))},
                   {"oauth_signature_method", "HMAC-SHA1"},
                   {"oauth_timestamp", std::to_string(runtime::unixMillis() / 1000)},
                   {"oauth_version", "1.0"}});
  if (!token.key.empty()) protocol.emplace_back("oauth_token", token.key);
  protocol.emplace_back("oauth_signature",
                        oauth::signature(request, protocol, rule.twitter_Secret, token.secret));
  request.authorization = oauth::toHeader(protocol);
  runtime::http().send(std::move(request), std::move(done));
}

void askForToken(const char* path, const OAuthToken& token, HttpForm protocol, Granted granted) {
  send({Method::Post, path}, token, std::move(protocol),
       always([granted](const HttpAnswer& answer) {
         const HttpForm form =
             runtime::readForm(std::string(answer.body.begin(), answer.body.end()));
         const OAuthToken given{runtime::formField(form, "oauth_token"),
                                runtime::formField(form, "oauth_token_secret")};
         const bool isWhole = answer.ok() && !given.key.empty() && !given.secret.empty();
         granted(isWhole ? std::optional(given) : std::nullopt);
       }));
}

void get(const std::string& path, const OAuthToken& access, Answered answered) {
  send({Method::Get, path}, access, {},
       always([answered](const HttpAnswer& answer) { answered(sns::objectIn(answer)); }));
}

}  // namespace

void requestToken(const std::string& callbackUrl, Granted granted) {
  askForToken("oauth/request_token", {}, {{"oauth_callback", callbackUrl}}, granted);
}

std::string authorizationPage(const OAuthToken& requestToken) {
  return ApplicationSettings::getTwitterUrl() +
         "oauth/authorize?oauth_token=" + runtime::urlEncode(requestToken.key);
}

void accessToken(const OAuthToken& requestToken, const std::string& verifier, Granted granted) {
  askForToken("oauth/access_token", requestToken, {{"oauth_verifier", verifier}}, granted);
}

void verifyCredentials(const OAuthToken& access, Answered answered) {
  get("1.1/account/verify_credentials.json", access, answered);
}

void friendsList(const OAuthToken& access, const std::string& userId, Answered answered) {
  get("1.1/friends/list.json?user_id=" + runtime::urlEncode(userId) +
          "&cursor=-1&count=200&skip_status=true&include_user_entities=true",
      access, answered);
}

void updateStatus(const OAuthToken& access, std::string text) {
  std::ranges::replace_if(
      text, [](char c) { return c == '\n' || c == '\r'; }, ' ');
  send({Method::Post, "1.1/statuses/update.json", {{"status", text}}}, access, {}, {});
}

}  // namespace yolkmote::twitter
