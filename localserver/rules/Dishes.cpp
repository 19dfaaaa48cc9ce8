/*
 * Keeps what belongs to a cooking dish beside its slot: the price paid, the spins and the open
 * roulette. The first two are stored by slot type, so emptySlot has to clear them along with the
 * slot, or the next dish there would inherit them.
 */
#include "localserver/rules/Dishes.h"

#include "data/compati/YolkmoteDefs.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {
struct AllSpins {
  IdMap<Spins> bySlot;
  KEPT(AllSpins, bySlot)
};

struct PaidPrices {
  IdMap<int32_t> bySlot;
  KEPT(PaidPrices, bySlot)
};
}  // namespace

// Makes an entry if there is none. emptySlot erases it, so a reference from here must not be used
// after that.
Spins& spinsOn(Call& call, int32_t type) {
  return call.kept<AllSpins>().bySlot[type];
}

void payDish(Call& call, const KitchenwareData& slot, int32_t price) {
  // Paying comes first: if it is refused, no price is noted.
  pay(call, money(price));
  call.kept<PaidPrices>().bySlot[slot.type] = price;
}

int32_t pricePaid(Call& call, const KitchenwareData& slot) {
  const auto& prices = call.kept<PaidPrices>().bySlot;
  // The noted price wins, so that a dish gives back what it cost even if the master data has
  // changed since. A dish that the master data doesn't know counts as 0.
  if (const auto price = prices.find(slot.type); price != prices.end()) return price->second;
  const auto dish = valueAt(call.master.yolkmoteMap, slot.yolkmoteId);
  return dish ? dish->cost : 0;
}

Ptr<KitchenwareData> busySlot(Call& call, int32_t type) {
  const auto slot = valueAt(call.data().kitchenwareMap, type);
  require(slot && slot->isCooking(), "nothing cooks there");
  return slot;
}

void emptySlot(Call& call, KitchenwareData& slot) {
  slot.recipeNoteId = slot.yolkmoteId = slot.restTimeSecs = 0;
  slot.target = KitchenwareData::TARGET_SUCCESS;
  slot.assistUsefulIds = slot.assistEncodedUids = std::nullopt;
  call.kept<PaidPrices>().bySlot.erase(slot.type);
  call.kept<AllSpins>().bySlot.erase(slot.type);
  // A roulette that is open on another slot stays open.
  if (auto& roulette = call.kept<OpenRoulette>(); roulette.type == slot.type) roulette = {};
}

int32_t callOffCooking(Call& call, KitchenwareData& slot) {
  // Read before the slot is emptied, which erases both the noted price and the creature's id that
  // the present price is found by.
  const int32_t price = pricePaid(call, slot);
  emptySlot(call, slot);
  return grantWhatFits(call, ItemParam::KIND_MONEY, price);
}

bool isFirstCooking(Call& call) {
  return tutorialStep(call) == NoticeFlagData::PROGRESS_FIRST_COOKING;
}

}  // namespace yolkmote::server
