/*
 * Builds the signature and the header text for OAuth requests, and parses such a header back into
 * a form. signature gathers the parameters of query, form and protocol into one normalized text,
 * which it signs with both secrets. The functions share no state, and toHeader signs nothing
 * itself, so a caller puts the finished signature into the form before turning it into a header.
 */
#include "net/OAuth.h"

#include "platform/runtime/Crypto.h"
#include "util/StringUtil.h"

namespace yolkmote::oauth {

using runtime::HttpForm;
using runtime::urlEncode;

namespace {
constexpr std::string_view SCHEME = "OAuth ";
}

std::string signature(const runtime::HttpRequest& request, const HttpForm& protocol,
                      const std::string& consumerSecret, const std::string& tokenSecret) {
  // Without a "?" the mark is the length of the URL. The second min keeps substr in range then, so
  // the query comes out empty.
  const size_t mark = std::min(request.url.find('?'), request.url.size());
  const HttpForm query =
      runtime::readForm(request.url.substr(std::min(mark + 1, request.url.size())));
  HttpForm encoded;
  for (const HttpForm* source : {&query, &request.form, &protocol}) {
    for (const auto& [name, value] : *source)
      encoded.emplace_back(urlEncode(name), urlEncode(value));
  }
  // Sorted after encoding, by name and then by value, since the server has to arrive at the same
  // order.
  std::ranges::sort(encoded);
  std::string parameters;
  for (const auto& [name, value] : encoded)
    parameters += (parameters.empty() ? "" : "&") + name + "=" + value;

  const bool isPost = request.method == runtime::HttpRequest::Method::Post;
  // The parameters are encoded a second time here as one piece: "a=1&b=2" enters the base as
  // "a%3D1%26b%3D2".
  const std::string base = (isPost ? "POST&" : "GET&") + urlEncode(request.url.substr(0, mark)) +
                           "&" + urlEncode(parameters);
  // The "&" stands even when there is no token secret yet.
  const std::string key = urlEncode(consumerSecret) + "&" + urlEncode(tokenSecret);
  return runtime::toBase64(runtime::hmacSha1({key.begin(), key.end()}, {base.begin(), base.end()}));
}

std::string toHeader(const HttpForm& protocol) {
  std::string list;
  for (const auto& [name, value] : protocol)
    list += (list.empty() ? "" : ", ") + urlEncode(name) + "=\"" + urlEncode(value) + "\"";
  return std::string(SCHEME) + list;
}

HttpForm fromHeader(std::string_view header) {
  if (!header.starts_with(SCHEME)) return {};
  std::string list(header.substr(SCHEME.size()));
  // Turns the list into form syntax: a="1", b="2" becomes a=1&b=2. Quotes and commas inside a
  // value arrive percent-encoded, so they survive this.
  std::erase_if(list, [](char c) { return c == '"' || c == ' '; });
  std::ranges::replace(list, ',', '&');
  // Unlike in a form, "+" stands for itself.
  return runtime::readForm(StringUtil::replaceAll(list, "+", "%2B"));
}

}  // namespace yolkmote::oauth
