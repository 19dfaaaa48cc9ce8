// The home menu: which entries it has, and which notices the player allows in it.
#include "data/compati/Constants.h"
#include "localserver/Topic.h"

namespace yolkmote::server {

namespace {

Value setPushPermit(Call& call) {
  return call.data().pushFlags = call.number() & YolkmoteConstants::PUSH_PERMIT_ALL;
}

}  // namespace

void menuTopic(Topic& topic) {
  topic.answer(Words::GENERAL_PUSH_PERMIT, setPushPermit);
  topic.order("menu",
              [](Call& call) { call.tellText(Words::RESPONSE_EXTRA_MENU_ITEMS, call.text()); });
}

}  // namespace yolkmote::server
