// Where requests go, and the requests that are made without a session.
#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "net/ApplicationSettings.h"
#include "net/HttpConnector.h"
#include "net/ResponseMismatchError.h"
#include "util/Logger.h"
#include "util/MessageTypes.h"
#include "util/Program.h"

namespace yolkmote {

using runtime::HttpForm;
using Words = TuvServletConstants;

namespace {

constexpr int32_t LOGIN_RETRIES = 3;
constexpr int32_t REDIRECTS_AT_MOST = 10;

bool hasScheme(const std::string& host) {
  return host.find("://") != std::string::npos;
}
bool hasPort(const std::string& host) {
  return host.find(':') != std::string::npos;
}

std::string platformLetter() {
  return Program::isAndroid() ? "a" : Program::isIos() ? "i" : "w";
}

}  // namespace

// ---- hosts ---------------------------------------------------------------------------------

std::string HttpConnector::servletUrl(const std::string& servlet) const {
  const std::string path = "/ykm/" + servlet;
  if (hasScheme(servletHost_)) return servletHost_ + path;
  const bool isOpen = servlet == "main" || servlet == "report";
  const char* port = hasPort(servletHost_) ? "" : isOpen ? ":8080" : ":8443";
  return (isOpen ? "http://" : "https://") + servletHost_ + port + path;
}

std::string HttpConnector::getServletResourceUrl(const std::string& path) const {
  return ApplicationSettings::staticUrl(servletHost_) + path;
}

std::string HttpConnector::getWebSocketUrl(const std::string& name) const {
  // "http://host" becomes "ws://host", "https://host" "wss://host".
  if (hasScheme(servletHost_)) return "ws" + servletHost_.substr(4) + "/ykm/" + name;
  return "ws://" + servletHost_ + (hasPort(servletHost_) ? "" : ":8080") + "/ykm/" + name;
}

// ---- login ---------------------------------------------------------------------------------

bool HttpConnector::isRefused(const char* servlet) const {
  if (!inFlight_ && !interrupted_) return false;
  Logger::warn("beginRequest overlapped error: {}", servlet);
  return true;
}

HttpConnector::RequestPtr HttpConnector::ask(const char* servlet, HttpForm form, Callback callback,
                                             Later<void()> lost) {
  const auto request = std::make_shared<Request>();
  request->servlet = servlet;
  request->form = std::move(form);
  request->callback = std::move(callback);
  request->lost = std::move(lost);
  start(request);
  return request;
}

void HttpConnector::login(Later<void(int32_t)> callback, const std::string& deviceId,
                          bool noRedirect) {
  if (!isFree()) return waitForTurn([=, this] { login(callback, deviceId, noRedirect); });
  startLogin(std::make_shared<LoginSeries>(LoginSeries{std::move(callback), deviceId, {}, 0}),
             noRedirect);
}

void HttpConnector::startLogin(const Ptr<LoginSeries>& series, bool noRedirect) {
  HttpForm form = {
      {Words::REQUEST_PARAM_UIID, DataStorage::getUiid()},
      {Words::REQUEST_PARAM_APP_VERSION, Program::version()},
      {Words::REQUEST_PARAM_APP_PLATFORM, runtime::toText(Program::platform())},
      {Words::REQUEST_PARAM_COMPATIBLE_VERSION,
       runtime::toText(static_cast<int32_t>(CompatibleDataIO::CURRENT_VERSION))},
      {Words::REQUEST_PARAM_IDFV, series->deviceId},
      {Words::REQUEST_PARAM_LOCALE, Program::locale()},
  };
  if (noRedirect) form.emplace_back(Words::REQUEST_PARAM_NO_REDIRECT, "");
  series->hosts.push_back(servletHost_);
  ask("entrance", std::move(form),
      guard(this, [this, series](const Value& answer) { handleLogin(series, answer); }),
      guard(this, [this, series] { loginLost(series); }));
}

void HttpConnector::handleLogin(const Ptr<LoginSeries>& series, const Value& answer) {
  loginRetryCount_ = 0;
  const int32_t code = answer.at(0).at(0).asInt();
  switch (code) {
    case Words::ENTRANCE_RESPONSE_OK:
      return openSession(series, answer);
    case Words::ENTRANCE_RESPONSE_REDIRECT:
      return redirectLogin(series, answer.at(1).asText());
    case Words::ENTRANCE_RESPONSE_NEED_UPDATE:
      return showNeedUpdate();
    default:
      throw ResponseMismatchError("responseCode " + runtime::toText(code));
  }
}

void HttpConnector::redirectLogin(const Ptr<LoginSeries>& series, const std::string& host) {
  if (++series->redirects > REDIRECTS_AT_MOST) return showLoginFailure();
  const auto& hosts = series->hosts;
  const bool isLoop = std::find(hosts.begin(), hosts.end(), host) != hosts.end();
  if (isLoop) Logger::debug("___________redirect loop occurred! {}", host);
  servletHost_ = host;
  startLogin(series, isLoop);
}

void HttpConnector::openSession(const Ptr<LoginSeries>& series, const Value& answer) {
  ApplicationSettings::setLastServletHost(servletHost_);
  const int32_t version = answer.at(0).at(1).asInt();
  hooks_.setCountryCode(answer.at(0).at(2).asInt());
  const std::string& sessionId = answer.at(1).asText();
  encryptor_.setKeyBytes(answer.at(2).asBytes());
  sessionId_ = sessionId;
  isLoggedIn_ = !UserDataWrapper::isInitialized();
  if (answer.at(3).isText()) ApplicationSettings::setResourceUrlBase(answer.at(3).asText(), true);
  series->callback(version);
}

void HttpConnector::loginLost(const Ptr<LoginSeries>& series) {
  Logger::warn("login IO_ERROR");
  tryNextHost(LOGIN_RETRIES) ? startLogin(series) : showLoginFailure();
}

bool HttpConnector::tryNextHost(int32_t retryMax) {
  ApplicationSettings::setLastServletHost("");
  if (loginRetryCount_ >= retryMax) return false;
  servletHost_ = ApplicationSettings::getDefaultServletHost(loginRetryCount_++);
  return true;
}

void HttpConnector::showLoginFailure() {
  giveBackTouches(interrupted_);
  const auto chosen = [this](int32_t button) {
    loginRetryCount_ = 0;
    // Whatever waits for the request behind a silent login would wait for ever.
    if (interrupted_) return button == 0 ? hooks_.showMaintenance(recovery()) : hooks_.recover();
    if (button == 0) hooks_.showMaintenance({});
    hooks_.hideAllLoading();
  };
  hooks_.showMessage(MessageTypes::TYPE_CONNECTION_ERROR_ATLOGIN,
                     GameSetting::getUIText("message.connection.error.atlogin"),
                     guard(this, chosen));
}

void HttpConnector::showNeedUpdate() {
  giveBackTouches(interrupted_);
  hooks_.hideLoading();
  const bool isIos = Program::isIos();
  const auto closed = [this, isIos](int32_t button) {
    if (button == 0)
      hooks_.openInBrowser(GameSetting::getOtherText(isIos ? "url.appstore" : "url.googleplay"));
    if (interrupted_) hooks_.recover();
  };
  hooks_.showMessage(MessageTypes::TYPE_MESSAGE_CHECK,
                     GameSetting::getUIText(isIos ? "message.error.needupdate.ios"
                                                  : "message.error.needupdate.android"),
                     guard(this, closed));
}

// ---- installation id, takeover, questions before the login ---------------------------------

void HttpConnector::generateUiid(Later<void(const std::string&)> callback, int32_t retryMax) {
  isRefused("uiid") ? callback("") : startGenerateUiid(callback, retryMax);
}

void HttpConnector::startGenerateUiid(const Later<void(const std::string&)>& callback,
                                      int32_t retryMax) {
  const auto answered = [this, callback](const Value& answer) {
    loginRetryCount_ = 0;
    const int32_t length = runtime::utf16Length(answer.asText());
    if (length != Words::UIID_LENGTH) {
      throw ResponseMismatchError("an installation id of " + runtime::toText(length));
    }
    callback(answer.asText());
  };
  const auto lost = [this, callback, retryMax] {
    Logger::warn("\tgenerateUiid IO_ERROR");
    if (tryNextHost(retryMax)) return startGenerateUiid(callback, retryMax);
    Logger::warn("generateUiid failed");
    callback("");
  };
  ask("uiid", {}, guard(this, answered), guard(this, lost));
}

void HttpConnector::useTakeoverCode(const std::string& code, const std::string& password,
                                    const std::string& uiid, Callback callback,
                                    Later<void()> lost) {
  if (isRefused("takeover")) return callback(Value::List{Words::TAKEOVER_RESPONSE_UNKNOWN_ERROR});
  ask("takeover",
      {{Words::REQUEST_PARAM_TAKEOVER, code},
       {Words::REQUEST_PARAM_UIID, uiid},
       {Words::REQUEST_PARAM_TAKEOVER_PLATFROM, platformLetter()},
       {Words::REQUEST_PARAM_TAKEOVER_PASSWORD, password},
       {Words::REQUEST_PARAM_LOCALE, Program::locale()}},
      guard(this,
            [callback](const Value& answer) {
              if (!answer.isList())
                throw ResponseMismatchError("the answer of a takeover is no list");
              callback(answer);
            }),
      std::move(lost));
}

void HttpConnector::getGameSettingVersionWithoutLogin(const std::string& kind, double timeout,
                                                      Callback callback) {
  requestDirectWithoutLogin({{Words::REQUEST_PARAM_DIRECT, kind}}, timeout, callback);
}

void HttpConnector::getBannerProbability(const std::string& kind, double timeout,
                                         Callback callback) {
  requestDirectWithoutLogin(
      {{Words::REQUEST_PARAM_DIRECT, kind},
       {Words::REQUEST_PARAM_DIRECT_APPPLATFORM, runtime::toText(Program::platform())}},
      timeout, callback);
}

void HttpConnector::requestDirectWithoutLogin(HttpForm form, double timeout,
                                              const Callback& callback) {
  if (isRefused("direct")) return callback(nullptr);
  const auto answered = std::make_shared<bool>(false);
  const RequestPtr request =
      ask("direct", std::move(form), guard(this, [callback, answered](const Value& answer) {
            *answered = true;
            callback(answer);
          }));
  if (timeout <= 0) return;
  delay(timeout, [this, request, callback, answered] {
    if (*answered) return;
    if (request == inFlight_) cancel();
    callback(nullptr);
  });
}

}  // namespace yolkmote
