#include "common/social/FacebookClient.h"

#include "common/social/SnsAccount.h"
#include "data/GameSetting.h"
#include "data/compati/RuleDef.h"
#include "net/ApplicationSettings.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Deferred.h"

namespace yolkmote {

using runtime::guard;
using runtime::HttpAnswer;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

void FacebookClient::login(const Ptr<runtime::WebPage>& page, Later<void()> mustShow,
                           Later<void(bool)> answered) {
  const std::string site = ApplicationSettings::getFacebookUrl();
  const std::string redirect = site + "connect/login_success.html";
  const std::string state = runtime::toHex(runtime::randomBytes(16));
  const Later<void(const std::string&)> finish =
      guard(this, [=, this](const std::string& fragment) {
        const runtime::HttpForm fields = runtime::readForm(fragment);
        const bool isOwn = runtime::formField(fields, "state") == state;
        accessToken_ = isOwn ? runtime::formField(fields, "access_token") : "";
        answered(!accessToken_.empty());
      });
  // The answer takes the page away, so it comes when the page has done its work.
  const auto finishSoon = [finish](const std::string& fragment) {
    runtime::defer(runtime::always([=] { finish(fragment); }));
  };
  page->onError = [finishSoon](const std::string&) { finishSoon(""); };
  page->onNavigate = [=](const std::string& url) {
    if (!url.starts_with(redirect + "#")) return true;
    finishSoon(url.substr(redirect.size() + 1));
    return false;
  };
  const std::string query = runtime::formText({{"client_id", GameSetting::getRule().facebook_Key},
                                               {"redirect_uri", redirect},
                                               {"scope", "user_friends"},
                                               {"response_type", "token"},
                                               {"state", state}});
  runtime::http().get(site + "dialog/oauth?" + query, guard(this, [=](const HttpAnswer& answer) {
                        if (!answer.ok()) return answered(false);
                        page->show({answer.body.begin(), answer.body.end()}, answer.url);
                        mustShow();
                      }));
}

void FacebookClient::request(const std::string& path, Later<void(const Value&)> answered) {
  runtime::http().send({.url = ApplicationSettings::getFacebookUrl() + path.substr(1),
                        .authorization = "Bearer " + accessToken_},
                       guard(this, [=, this](const HttpAnswer& answer) {
                         const Value object = sns::objectIn(answer);
                         if (path == "/me") userId_ = object["id"].toText();
                         answered(object);
                       }));
}

std::string FacebookClient::pictureUrl(const std::string& userId) {
  return ApplicationSettings::getFacebookUrl() + runtime::urlEncode(userId) + "/picture";
}

}  // namespace yolkmote
