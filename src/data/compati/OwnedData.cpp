#include "data/compati/OwnedData.h"

#include "data/compati/ItemDefs.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<YolkmoteData, 61>;
template class RecordOf<RecipeNoteData, 59>;
template class RecordOf<KitchenwareData, 55>;
template class RecordOf<KitchenwareParam, 56>;
template class RecordOf<KitchenwareInfo, 57>;
template class RecordOf<UsefulData, 72>;
template class RecordOf<StampData, 101>;
template class RecordOf<AvatarData, 96>;
template class RecordOf<UtensilData, 77>;
template class RecordOf<DecorationData, 74>;
template class RecordOf<UsefulInfo, 104>;
template class RecordOf<StampInfo, 102>;
template class RecordOf<AvatarInfo, 103>;
template class RecordOf<UtensilInfo, 105>;
template class RecordOf<DecorationInfo, 75>;
template class RecordOf<UserAbilityData, 91>;
template class RecordOf<SetItemBuyData, 125>;
template class RecordOf<UserGachaData, 67>;
template class RecordOf<UserGachaPriceData, 68>;
template class RecordOf<UserWantedData, 49>;
template class RecordOf<LinkageData, 95>;

bool KitchenwareData::existsUsefulIdInAssist(int32_t usefulId) const {
  return std::ranges::count(orEmpty(assistUsefulIds), usefulId) > 0;
}

}  // namespace yolkmote
