#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/runtime/Later.h"
#include "platform/runtime/Value.h"

namespace runtime {

using HttpForm = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  enum class Method { Get, Post };

  Method method = Method::Get;
  std::string url;
  HttpForm form;              ///< what a POST sends
  std::string authorization;  ///< that header, if any; no redirect takes it to another host
};

struct HttpAnswer {
  enum class Error {
    None,
    Connection,  ///< no connection, an untrusted server, a forbidden redirect, a body cut short
    Silence,     ///< nothing came for 20 seconds
    Status       ///< the server answered with a status outside 200 to 299
  };

  Error error = Error::None;
  std::string message;  ///< tells the error, for log lines
  int32_t status = 0;   ///< 0 when none came
  std::string url;      ///< where the answer came from, after all redirects
  Bytes body;           ///< that of an error page, too

  bool ok() const { return error == Error::None; }
};

/// A request on its way. Letting go of it changes nothing; cancel() ends it.
class HttpCall {
 public:
  using Done = Later<void(const HttpAnswer&)>;

  HttpCall(HttpRequest request, Done done) : request_(std::move(request)), done_(std::move(done)) {}

  const HttpRequest& request() const { return request_; }
  /// Answered or cancelled.
  bool ended() const { return ended_; }
  /// The callback will not be called any more.
  void cancel();
  /// For clients: hands the answer over, unless the call has ended.
  void finish(const HttpAnswer& answer);

 private:
  HttpRequest request_;
  Done done_;
  bool ended_ = false;
};

/// Sends requests, many at once. Answers arrive only inside update().
class HttpClient {
 public:
  virtual ~HttpClient() = default;

  Ptr<HttpCall> send(HttpRequest request, HttpCall::Done done);
  Ptr<HttpCall> get(std::string url, HttpCall::Done done);
  Ptr<HttpCall> post(std::string url, HttpForm form, HttpCall::Done done);

  /// Moves all transfers on without waiting. The frame loop calls it in every frame.
  virtual void update() = 0;

 private:
  virtual void start(Ptr<HttpCall> call) = 0;
};

/// The client in force: the network's, unless another was installed.
HttpClient& http();
/// Null brings back the network's. The caller keeps the client alive.
void installHttp(HttpClient* client);

/// The text as a part of a URL or of a form: all but letters, digits and "-._~" becomes "%XX".
std::string urlEncode(std::string_view text);
/// "a=1&b=2", as a query or the body of a POST. Reading leaves a broken "%XX" as it is.
std::string formText(const HttpForm& form);
HttpForm readForm(std::string_view text);
/// The first of that name; empty when there is none.
std::string formField(const HttpForm& form, std::string_view name);

}  // namespace runtime
