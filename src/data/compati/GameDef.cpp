/*
 * Reads single server switches out of the byte list of ScreeningDef.
 */
#include "data/compati/GameDef.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/RankingDefs.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {

// A missing list counts as all zeros. With three bytes, index 2 is read, while 3 and -1 give 0,
// the same as a switch that is off.
int32_t ScreeningDef::getFlagValue(int32_t index) const {
  const bool exists = flags && index >= 0 && static_cast<size_t>(index) < flags->size();
  return exists ? (*flags)[static_cast<size_t>(index)] : 0;
}

}  // namespace yolkmote
