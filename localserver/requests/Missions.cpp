// Missions, as the game is told them.
#include "localserver/Topic.h"

namespace yolkmote::server {

namespace {

Value cleared(Call&) {
  return Value::List{};
}

}  // namespace

void missionsTopic(Topic& topic) {
  topic.answer(Words::GENERAL_CHECK_CLEARED_MISSION, cleared);
}

}  // namespace yolkmote::server
