/*
 * Instantiates the codec methods of the three promotion records under their wire tags.
 */
#include "data/compati/PromotionDefs.h"

#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<PromotionVideoDef, 119>;
template class RecordOf<PromotionBannerSettingDef, 120>;
template class RecordOf<PromotionInterstitialSettingDef, 127>;

}  // namespace yolkmote
