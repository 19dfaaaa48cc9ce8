/*
 * Searches a slot's assist items for an id; a null list holds none.
 */
#include "data/compati/OwnedData.h"

#include "data/compati/ItemDefs.h"

namespace yolkmote {

bool KitchenwareData::existsUsefulIdInAssist(int32_t usefulId) const {
  return std::ranges::count(orEmpty(assistUsefulIds), usefulId) > 0;
}

}  // namespace yolkmote
