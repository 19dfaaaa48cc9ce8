#include "platform/runtime/Http.h"

#include "platform/runtime/CurlHttpClient.h"

namespace runtime {

namespace {
HttpClient* installed = nullptr;
}

void HttpCall::cancel() {
  ended_ = true;
  done_ = nullptr;
}

void HttpCall::finish(const HttpAnswer& answer) {
  if (ended_) return;
  ended_ = true;
  std::exchange(done_, nullptr)(answer);
}

Ptr<HttpCall> HttpClient::get(std::string url, HttpCall::Done done) {
  return send({HttpRequest::Method::Get, std::move(url), {}}, std::move(done));
}

Ptr<HttpCall> HttpClient::post(std::string url, HttpForm form, HttpCall::Done done) {
  return send({HttpRequest::Method::Post, std::move(url), std::move(form)}, std::move(done));
}

Ptr<HttpCall> HttpClient::send(HttpRequest request, HttpCall::Done done) {
  auto call = std::make_shared<HttpCall>(std::move(request), std::move(done));
  start(call);
  return call;
}

HttpClient& http() {
  if (installed) return *installed;
  static CurlHttpClient network;
  return network;
}

void installHttp(HttpClient* client) {
  installed = client;
}

std::string urlEncode(std::string_view text) {
  std::string encoded;
  for (const char c : text) {
    const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                       c == '-' || c == '.' || c == '_' || c == '~';
    if (plain) {
      encoded += c;
    } else {
      encoded += '%';
      encoded += "0123456789ABCDEF"[static_cast<uint8_t>(c) >> 4];
      encoded += "0123456789ABCDEF"[c & 15];
    }
  }
  return encoded;
}

}  // namespace runtime
