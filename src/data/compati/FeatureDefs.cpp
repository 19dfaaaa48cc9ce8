/*
 * Looks up friendship levels and partner addresses by position, with an answer for positions
 * outside of the list.
 */
#include "data/compati/FeatureDefs.h"

#include "data/compati/ItemParam.h"

namespace yolkmote {

// With five params, levels 0 to 4 are found; -1 and 5 give null.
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
  // Has to come before the clamp, whose upper bound would be -1 for an empty list, below the lower
  // one.
  if (urls.empty()) return {};
  const auto last = static_cast<int32_t>(urls.size()) - 1;
  return urls[static_cast<size_t>(std::clamp(platform, 0, last))];
}

}  // namespace yolkmote
