#include "localserver/networks/Networks.h"

#include "localserver/networks/DiscPicture.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

const std::vector<NetworkAccount>& networkAccounts() {
  static const std::vector<NetworkAccount> accounts = [] {
    // The second id is more than a double can hold.
    std::vector<NetworkAccount> all = {
        {"8001",
         "Sunny",
         0xFF8FD6D2,
         {{"7001", "Hana"}, {"7002", "Benedict"}, {"7003", "Pip"}, {"9007199254740993", "Poach"}}},
        {"9007199254740993", "Poach", 0xFFFF8A5C, {{"7001", "Hana"}, {"8001", "Sunny"}}}};
    for (auto& followed = all[1].friends; followed.size() < 250;) {
      const std::string id = std::to_string(20000 + followed.size());
      followed.emplace_back(id, "Hen " + id);
    }
    return all;
  }();
  return accounts;
}

const NetworkAccount* findNetworkAccount(const std::string& id) {
  const auto found = std::ranges::find(networkAccounts(), id, &NetworkAccount::id);
  return found == networkAccounts().end() ? nullptr : &*found;
}

/// A fried egg with two eyes.
Bytes pictureOf(const NetworkAccount& account) {
  return discPicture(account.color, {{48, 48, 38, 0xFFFFFDF6},
                                     {48, 50, 22, 0xFFFFC93C},
                                     {40, 48, 3.5, 0xFF4A3328},
                                     {56, 48, 3.5, 0xFF4A3328}});
}

NetworkRequest::NetworkRequest(const Form& request) : site(request.field("site")) {
  using Method = runtime::HttpRequest::Method;
  const std::string& target = request.field("target");
  path = target.substr(0, target.find('?'));
  if (path.size() < target.size()) query = runtime::readForm(target.substr(path.size() + 1));
  http = {request.field("method") == "POST" ? Method::Post : Method::Get, site + target,
          runtime::readForm(request.field("body")), request.field("authorization")};
}

std::string newSecret() {
  return runtime::toHex(runtime::randomBytes(16));
}

Value replyStatus(int32_t status) {
  return Value::List{status, "text/plain", ""};
}

Value replyJson(const Value& json) {
  return Value::List{200, "application/json", runtime::toJson(json)};
}

Value replyPage(const std::string& title, const std::string& card) {
  const std::string page =
      R"(<!DOCTYPE html><html><head><meta charset="utf-8"><title>)" + title +
      R"(</title><link rel="stylesheet" href="/ykm/static/rsrc/html/page.css"></head><body><h1>)" +
      title + R"(</h1><div class="card"><div class="mascot"></div>)" + card +
      R"(</div><p class="foot">A stand-in: nothing leaves this machine.</p></body></html>)";
  return Value::List{200, "text/html; charset=utf-8", page};
}

Value replyPicture(const std::string& accountId) {
  const NetworkAccount* account = findNetworkAccount(accountId);
  if (!account) return replyStatus(404);
  const Bytes png = pictureOf(*account);
  return Value::List{200, "image/png", std::string(png.begin(), png.end())};
}

std::string button(const std::string& address, const std::string& label, bool isPlain) {
  return std::string("<a class=\"button") + (isPlain ? " plain" : "") + "\" href=\"" +
         StringUtil::replaceAll(address, "&", "&amp;") + "\">" + label + "</a>";
}

}  // namespace yolkmote::server
