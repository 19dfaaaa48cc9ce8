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
}  // namespace

Spins& spinsOn(Call& call, int32_t type) {
  return call.kept<AllSpins>().bySlot[type];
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
  call.kept<AllSpins>().bySlot.erase(slot.type);
  if (auto& roulette = call.kept<OpenRoulette>(); roulette.type == slot.type) roulette = {};
}

int32_t callOffCooking(Call& call, KitchenwareData& slot) {
  const auto dish = valueAt(call.master.yolkmoteMap, slot.yolkmoteId);
  emptySlot(call, slot);
  return dish ? grantWhatFits(call, ItemParam::KIND_MONEY, dish->cost) : 0;
}

bool isFirstCooking(Call& call) {
  return tutorialStep(call) == NoticeFlagData::PROGRESS_FIRST_COOKING;
}

}  // namespace yolkmote::server
