#pragma once

#include "data/compati/OwnedData.h"
#include "localserver/Call.h"

/// What cooks in a player's slots.
namespace yolkmote::server {

/// The roulette that the player has opened on a finished dish.
struct OpenRoulette {
  static constexpr int32_t NONE = -1;

  int32_t type = NONE;  ///< of the slot
  int32_t repairPrice = 0, offset = 0, autoStop = NONE;
  std::vector<int32_t> boosters;
  bool steered = false;  ///< the auto stop was chosen for a result, and not drawn
  int32_t slip = NONE, result = NONE;
  int32_t retryPrice = 0;  ///< below 0 a film
  KEPT(OpenRoulette, type, repairPrice, offset, autoStop, boosters, steered, slip, result,
       retryPrice)
};

/// What the spins on a dish have come to, however often its roulette is opened.
struct Spins {
  int32_t result = OpenRoulette::NONE;  ///< it stands until it is fetched or tried again
  int32_t retries = 0;
  KEPT(Spins, result, retries)
};
Spins& spinsOn(Call& call, int32_t type);

struct LastDish {
  int32_t creature = 0;  ///< who came out of it; 0 before the first one
  KEPT(LastDish, creature)
};

/// Pays for what was just put on the slot.
void payDish(Call& call, const KitchenwareData& slot, int32_t price);
/// What was paid for it; the present price if it was put on otherwise.
int32_t pricePaid(Call& call, const KitchenwareData& slot);

/// Refuses unless something cooks in the slot of that type, or is done there.
Ptr<KitchenwareData> busySlot(Call& call, int32_t type);
/// With its price, its assists, its spins and the roulette that is open on it.
void emptySlot(Call& call, KitchenwareData& slot);
/// Empties the slot and gives the cost back; answers how much of it had room.
int32_t callOffCooking(Call& call, KitchenwareData& slot);
/// The tutorial's cooking is hurried for free, and can't go wrong.
bool isFirstCooking(Call& call);

}  // namespace yolkmote::server
