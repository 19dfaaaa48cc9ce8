#pragma once

#include <deque>
#include <exception>
#include <string>
#include <vector>

#include "net/AESEncryptor.h"
#include "net/ConnectorHooks.h"
#include "net/Sending.h"
#include "platform/runtime/Http.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Value.h"

namespace yolkmote {

struct Packet;
using runtime::guard;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

/// The one road to the game server: one request at a time, enciphered, numbered, sent again when
/// its answer is lost.
class HttpConnector {
 public:
  using Callback = Later<void(const Value&)>;

  static HttpConnector& main();

  explicit HttpConnector(ConnectorHooks hooks = {});
  HttpConnector(const HttpConnector&) = delete;
  HttpConnector& operator=(const HttpConnector&) = delete;
  ~HttpConnector();

  void setHooks(ConnectorHooks hooks) { hooks_ = std::move(hooks); }
  const runtime::Life& life() const { return life_; }

  // ---- requests of a session ---------------------------------------------------------------
  /// Sends a packet when its turn comes; the callback gets the decoded answer. What the callback
  /// throws ends in a message and the return to the title. Throws before a login.
  void sendRequest(Ptr<Packet> packet, Callback callback = {}, Sending sending = {});
  /// Abandons the request in flight; false when there was none.
  bool cancel();
  /// Forgets whose session it is, and the requests and logins that wait for their turn.
  void logOut();
  bool isResponseWaiting() const { return inFlight_ != nullptr; }
  bool isLastRequestSuccessed() const { return lastResponseCode_ >= 0; }
  /// Whether the last call was answered at all, be it by a refusal.
  bool isServerReached() const { return isServerReached_; }
  /// Gets each extra of an answer; answers false while there is no player to apply it to.
  void setExtraResponseCallback(std::function<bool(const Value&)> handler);
  /// Posts a line to the server's log.
  static void sendTraceLog(const std::string& line);

  // ---- hosts and login: all but the login are refused while a request is in flight ----------
  void setServletHost(std::string host) { servletHost_ = std::move(host); }
  std::string getServletResourceUrl(const std::string& path) const;
  std::string getWebSocketUrl(const std::string& name) const;
  /// False from a new session until the login has brought the player's record, so that nothing
  /// counted for the last player goes out. Without a last player it is true at once.
  bool isLoggedIn() const { return isLoggedIn_; }
  const std::string& getSessionId() const { return sessionId_; }

  /// Waits until the connector is free. The callback gets the version of the server's master data;
  /// a failure has told the player.
  void login(Later<void(int32_t)> callback, const std::string& deviceId, bool noRedirect = false);
  /// Takes the player over from the answer to GENERAL_INIT_AT_LOGIN or GENERAL_RELOGIN. Only the
  /// first brings the players that he follows.
  void applyLogin(const Value& answer, bool withFollowed = false);
  /// Asks for a new installation id; empty when refused, or when no server gave one.
  void generateUiid(Later<void(const std::string&)> callback, int32_t retryMax = 4);
  /// The callback gets [result code, new installation id], or an unknown error when refused. `lost`
  /// runs when no answer will come.
  void useTakeoverCode(const std::string& code, const std::string& password,
                       const std::string& uiid, Callback callback, Later<void()> lost = {});
  /// The callback gets null when refused, or after `timeout` seconds without an answer; 0 is no
  /// limit.
  void getGameSettingVersionWithoutLogin(const std::string& kind, double timeout,
                                         Callback callback);
  void getBannerProbability(const std::string& kind, double timeout, Callback callback);

 private:
  struct Request {
    std::string servlet;
    runtime::HttpForm form;
    Callback callback;
    Later<void()> lost;  ///< without a packet: the connection failed

    Ptr<Packet> packet;   ///< null for what needs no session
    runtime::Bytes body;  ///< the packet as it was submitted
    int32_t sequence = -1;
    int32_t sessionsClosed = 0;  ///< how often the packet has met a closed session
    bool isInDoubt = false;      ///< a try was never answered: it may have been played
    Sending sending;
    bool locksInput = false;  ///< in place of the locks that the connection dialog released

    std::vector<Ptr<runtime::HttpCall>> calls;
    std::vector<Ptr<quorral::DelayedCall>> timers;
  };
  using RequestPtr = Ptr<Request>;

  /// An answer, deciphered but not decoded.
  struct Answer {
    int32_t code = 0;
    runtime::Bytes content;
    std::exception_ptr broken;
  };

  /// Attempts at one login, led on by redirects and fallback hosts.
  struct LoginSeries {
    Later<void(int32_t)> callback;
    std::string deviceId;
    std::vector<std::string> hosts;
    int32_t redirects = 0;
  };

  enum ReloginState {
    RELOGIN_STATE_NONE = 0,
    RELOGIN_STATE_SEND_PING = 1,
    RELOGIN_STATE_SEND_PING_SUCCESS = 2,
    RELOGIN_STATE_SEND_OTHER = 11
  };

  // Exchange.
  RequestPtr makeRequest(Ptr<Packet> packet, Callback callback, Sending sending = {});
  bool isFree() const { return !inFlight_ && !interrupted_ && waiting_.empty(); }
  void startNextWaiting();
  void waitForTurn(std::function<void()> retry);
  void start(const RequestPtr& request);
  void open(const RequestPtr& request);
  void post(const RequestPtr& request, bool isResend);
  void askToRetry(const RequestPtr& request);
  void end(const RequestPtr& request);
  void receive(const RequestPtr& request, const runtime::HttpAnswer& received, bool isResend);
  void connectionLost(const RequestPtr& request, const std::string& why);
  Answer unwrap(const runtime::Bytes& received) const;
  void handleComplete(const RequestPtr& request, const Answer& answer);
  void handleValue(const RequestPtr& request, const Answer& answer);
  void handleExtras(const Request& request, const Value& value, const Value& extras);
  bool cancelInFlight();
  Ptr<quorral::DelayedCall> delay(double seconds, std::function<void()> call);
  void whenAwake(std::function<void()> call);

  // Errors.
  void handleErrorCode(const RequestPtr& request, const Answer& answer);
  static void giveBackTouches(const RequestPtr& refused);
  void showError(const std::string& message);
  void showMaintenance();
  void leadHome();
  Later<void()> recovery();

  // Silent login after a closed session.
  void relogin(const RequestPtr& closed);
  void loginAgain();
  void reloadPlayer();
  void sendKeptPacket();

  // Hosts and login.
  std::string servletUrl(const std::string& servlet) const;
  bool isRefused(const char* servlet) const;
  RequestPtr ask(const char* servlet, runtime::HttpForm form, Callback callback,
                 Later<void()> lost = {});
  void startLogin(const Ptr<LoginSeries>& series, bool noRedirect = false);
  void handleLogin(const Ptr<LoginSeries>& series, const Value& answer);
  void redirectLogin(const Ptr<LoginSeries>& series, const std::string& host);
  void openSession(const Ptr<LoginSeries>& series, const Value& answer);
  void loginLost(const Ptr<LoginSeries>& series);
  void showLoginFailure();
  void showNeedUpdate();
  bool tryNextHost(int32_t retryMax);
  void startGenerateUiid(const Later<void(const std::string&)>& callback, int32_t retryMax);
  void requestDirectWithoutLogin(runtime::HttpForm form, double timeout, const Callback& callback);

  runtime::Life life_;
  ConnectorHooks hooks_;
  AESEncryptor encryptor_;
  std::string servletHost_, sessionId_;
  bool isLoggedIn_ = false;
  int32_t loginRetryCount_ = 0;  ///< fallback hosts used since the last answer

  uint8_t sequenceNumber_ = 180;
  RequestPtr inFlight_;
  std::deque<RequestPtr> waiting_;
  int32_t dropped_ = 0;  ///< how often those who waited were forgotten
  int32_t lastResponseCode_ = -1;
  bool isServerReached_ = false;
  std::function<bool(const Value&)> extraResponseCallback_;

  RequestPtr interrupted_;  ///< by a closed session; while there is one, all others wait
  ReloginState afterReloginState_ = RELOGIN_STATE_NONE;
};

}  // namespace yolkmote
