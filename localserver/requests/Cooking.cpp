// The kitchen and the roulette.
#include "data/compati/OwnedData.h"
#include "localserver/Topic.h"

namespace yolkmote::server {

namespace {

void simmer(Call& call, int32_t passedSecs) {
  for (const auto& [type, slot] : call.data().kitchenwareMap) {
    if (slot->isCooking()) slot->restTimeSecs -= passedSecs;
  }
}

}  // namespace

void cookingTopic(Topic& topic) {
  topic.countdown(simmer);
}

}  // namespace yolkmote::server
