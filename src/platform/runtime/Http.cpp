#include "platform/runtime/Http.h"

#include <charconv>

#include "platform/runtime/CurlHttpClient.h"

namespace runtime {

namespace {

HttpClient* chosen = nullptr;

std::string urlDecode(std::string_view text) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); ++i) {
    uint8_t byte = 0;
    const char* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() &&
        std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      decoded += static_cast<char>(byte);
      i += 2;
    } else {
      decoded += text[i] == '+' ? ' ' : text[i];
    }
  }
  return decoded;
}

}  // namespace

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
  if (chosen) return *chosen;
  static CurlHttpClient network;
  return network;
}

void installHttp(HttpClient* client) {
  chosen = client;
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

std::string formText(const HttpForm& form) {
  std::string text;
  for (const auto& [name, value] : form) {
    if (!text.empty()) text += '&';
    text += urlEncode(name) + '=' + urlEncode(value);
  }
  return text;
}

HttpForm readForm(std::string_view text) {
  HttpForm form;
  while (!text.empty()) {
    const std::string_view field = text.substr(0, text.find('&'));
    const size_t equals = std::min(field.find('='), field.size());
    form.emplace_back(urlDecode(field.substr(0, equals)),
                      urlDecode(field.substr(std::min(equals + 1, field.size()))));
    text.remove_prefix(std::min(field.size() + 1, text.size()));
  }
  return form;
}

std::string formField(const HttpForm& form, std::string_view name) {
  const auto field = std::ranges::find(form, name, &HttpForm::value_type::first);
  return field == form.end() ? "" : field->second;
}

}  // namespace runtime
