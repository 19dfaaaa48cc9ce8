/*
 * Picks out the acquired decorations and decides which decoration the home shows.
 */
#include "data/player/DecorationPart.h"

#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

IdMap<Ptr<DecorationData>> DecorationPart::getAcquiredDecorationMap() const {
  // This is a copy of the map, so the erasing below doesn't touch the player's own data.
  auto acquired = getDecorationMap();
  std::erase_if(acquired, [](const auto& decoration) { return !isAcquired(decoration.second); });
  return acquired;
}

int32_t DecorationPart::getHomeDecorationId() const {
  const int32_t ofEvent = UserDataWrapper::eventPart().getEventDecorationId();
  return ofEvent > 0 ? ofEvent : getCurrentDecorationId();
}

}  // namespace yolkmote
