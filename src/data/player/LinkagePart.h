#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The collaborations that the player has achieved.
class LinkagePart : public UserDataPart {
 public:
  void update(const std::vector<Ptr<LinkageData>>& linkages);
  Ptr<LinkageData> getLinkage(int32_t id) const { return valueAt(data().linkageMap, id); }
  bool exists(int32_t id) const { return getLinkage(id) != nullptr; }
  const IdMap<Ptr<LinkageData>>& getLinkageMap() const { return data().linkageMap; }
  bool isAllNotified() const;
  /// The player has seen that it is achieved.
  void notify(int32_t id);
};

}  // namespace yolkmote
