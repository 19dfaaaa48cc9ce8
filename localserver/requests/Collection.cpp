// The collection, the wanted list, recipe notes and rooms.
#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"

namespace yolkmote::server {

namespace {

Value changeDecoration(Call& call) {
  require(held(call, ItemParam::KIND_DECORATION, call.number()), "the room is not his");
  call.data().decorationId = call.number();
  count(call, Deed::CHANGED_ROOM);
  return nullptr;
}

}  // namespace

void collectionTopic(Topic& topic) {
  topic.answer(Words::HOME_DECORATION_CHANGE, changeDecoration);
}

}  // namespace yolkmote::server
