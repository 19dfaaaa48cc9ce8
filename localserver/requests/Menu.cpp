// What the home menu leads to: options, promotion codes and campaigns.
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
}

}  // namespace yolkmote::server
