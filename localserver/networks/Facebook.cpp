#include "data/compati/RuleDef.h"
#include "localserver/World.h"
#include "localserver/networks/Networks.h"

namespace yolkmote::server {

namespace {

Value showLogin(World& world, const NetworkRequest& request) {
  const std::string redirect = request.parameter("redirect_uri");
  if (request.parameter("client_id") != world.master.rule->facebook_Key ||
      request.parameter("response_type") != "token" ||
      request.parameter("scope") != "user_friends" ||
      redirect != request.site + "connect/login_success.html") {
    return replyStatus(400);
  }
  const std::string back = redirect + "#state=" + runtime::urlEncode(request.parameter("state"));
  std::string card = "<h2>May Yolkmote see your friends?</h2>";
  for (const NetworkAccount& account : networkAccounts()) {
    const auto bearer = world.kept<Networks>().bearers.try_emplace(account.id, newSecret()).first;
    card += button(back + "&access_token=" + bearer->second, "Allow as " + account.name);
  }
  return replyPage("Facebook", card + button(back + "&error=access_denied", "Deny", true));
}

Value describe(const std::string& id, const std::string& name) {
  return Value::Map{{"id", id}, {"name", name}};
}

Value answerFor(const NetworkAccount& account, const std::string& path) {
  if (path == "me") return replyJson(describe(account.id, account.name));
  if (path != "me/friends") return replyStatus(404);
  Value::List friends;
  for (const auto& [id, name] : account.friends) friends.push_back(describe(id, name));
  return replyJson(Value::Map{{"data", friends}});
}

}  // namespace

Value serveFacebook(World& world, const Form& form) {
  const NetworkRequest request(form);
  const Networks& kept = world.kept<Networks>();
  if (kept.isDown) return replyStatus(503);
  if (request.path == "dialog/oauth") return showLogin(world, request);
  for (const NetworkAccount& account : networkAccounts()) {
    const std::string picture = "pictures/" + account.id;
    if (request.path == picture) return replyPicture(account.id);
    if (request.path == account.id + "/picture")
      return Value::List{302, "", request.site + picture};
  }
  for (const auto& [id, token] : kept.bearers) {
    if (request.http.authorization == "Bearer " + token)
      return answerFor(*findNetworkAccount(id), request.path);
  }
  return replyStatus(401);
}

}  // namespace yolkmote::server
