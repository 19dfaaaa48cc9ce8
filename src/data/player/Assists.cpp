/*
 * Decides whether an item may help in a cooking slot and how much friendliness that brings.
 */
#include "data/player/Assists.h"

#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/RuleDef.h"

namespace yolkmote {

bool canAssist(const UsefulDef& item, const KitchenwareData& slot) {
  if (!item.assistAbilities || slot.existsUsefulIdInAssist(item.id)) return false;
  // Any target but TARGET_SUCCESS counts as the opposite side; an item with abilities of both
  // sorts is refused either way.
  return slot.target == KitchenwareData::TARGET_SUCCESS ? !item.hasHappeningInAssistAbilities()
                                                        : !item.hasSuccessInAssistAbilities();
}

int32_t assistFriendliness(const UsefulDef& item, const RuleDef& rule) {
  return item.friendlyValue > 0 ? item.friendlyValue : rule.friendlyValueByAssist;
}

}  // namespace yolkmote
