#include "data/compati/FeatureDefs.h"

#include "data/compati/ItemParam.h"
#include "data/compati/RecordBody.h"

namespace yolkmote {

template class RecordOf<FriendlyDef, 109>;
template class RecordOf<FriendlyParam, 110>;
template class RecordOf<QuestionDef, 97>;
template class RecordOf<QuestionParam, 98>;
template class RecordOf<MissionDef, 21>;
template class RecordOf<LinkageDef, 94>;
template class RecordOf<FeatureDef, 92>;
template class RecordOf<FeatureParam, 93>;
template class RecordOf<IdentifiedPresentDef, 121>;
template class RecordOf<ShareBonusDef, 129>;
template class RecordOf<VideoAdRewardDef, 106>;
template class RecordOf<ComicDef, 126>;

Ptr<FriendlyParam> FriendlyDef::getParam(int32_t level) const {
  const auto& list = orEmpty(params);
  return level >= 0 && static_cast<size_t>(level) < list.size() ? list[static_cast<size_t>(level)]
                                                                : nullptr;
}

Ptr<FriendlyParam> FriendlyDef::getLastParam() const {
  const auto& list = orEmpty(params);
  return list.empty() ? nullptr : list.back();
}

std::string LinkageDef::getUrl(int32_t platform) const {
  const auto& urls = orEmpty(linkUrl);
  if (urls.empty()) return {};
  const auto last = static_cast<int32_t>(urls.size()) - 1;
  return urls[static_cast<size_t>(std::clamp(platform, 0, last))];
}

}  // namespace yolkmote
