// The accounts that a player has linked.
#include "data/compati/Constants.h"
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "localserver/World.h"
#include "localserver/networks/Networks.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

constexpr size_t LONGEST_ID = 64;

std::string& linkedId(Call& call) {
  const int32_t network = call.number();
  require(network == TuvConstants::SNS_TWITTER || network == TuvConstants::SNS_FACEBOOK,
          "no such network");
  return call.data().linkedId(network);
}

void grantBonusOnce(Call& call) {
  constexpr int32_t GRANTED = NoticeFlagData::BIT_SNS_LINK_BONUS;
  int32_t& flags = call.data().noticeFlagData->bitFlags;
  if (flags & GRANTED) return;
  flags |= GRANTED;
  call.tell(Words::RESPONSE_EXTRA_SNS_LINK_BONUS,
            Value(grantOrPost(call, metal(call.master.rule->snsLinkBonusNum),
                              call.inHisLanguage("server.present.link"))));
}

Value link(Call& call) {
  require(!call.text().empty() && call.text().size() <= LONGEST_ID, "no id of an account");
  linkedId(call) = call.text();
  if (const NetworkAccount* account = findNetworkAccount(call.text()))
    call.kept<NetworkPictures>().byNetwork[call.number()] = pictureOf(*account);
  grantBonusOnce(call);
  return nullptr;
}

Value unlink(Call& call) {
  linkedId(call).clear();
  call.kept<NetworkPictures>().byNetwork.erase(call.number());
  const bool wasShown = call.data().snsInterlockType == call.number();
  if (wasShown) call.data().snsInterlockType = TuvConstants::SNS_NONE;
  return Value::List{wasShown ? 1 : 0};
}

/// "down", "up", or "revoked" for all tokens.
void orderNetworks(World& world, const std::string& how) {
  Networks& networks = world.kept<Networks>();
  require(how == "down" || how == "up" || how == "revoked", "no such state of the networks");
  if (how == "revoked") networks = {};
  networks.isDown = how == "down";
}

}  // namespace

void socialTopic(Topic& topic) {
  topic.answer(Words::GENERAL_LINK_SNS, link);
  topic.answer(Words::GENERAL_UNLINK_SNS, unlink);
  topic.order("networks", orderNetworks);
}

}  // namespace yolkmote::server
