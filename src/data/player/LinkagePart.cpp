/*
 * Stores linkages in the user data and tracks through their notified flags which ones the player
 * has seen.
 */
#include "data/player/LinkagePart.h"

#include "data/compati/OwnedData.h"

namespace yolkmote {

void LinkagePart::update(const std::vector<Ptr<LinkageData>>& linkages) {
  for (const auto& linkage : linkages) put(data().linkageMap, linkage);
}

// Null entries are passed over, and an empty map counts as all notified.
bool LinkagePart::isAllNotified() const {
  return std::ranges::all_of(getLinkageMap(), [](const auto& linkage) {
    return !linkage.second || linkage.second->notified;
  });
}

void LinkagePart::notify(int32_t id) {
  if (const auto linkage = getLinkage(id)) linkage->notified = true;
}

}  // namespace yolkmote
