#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "engine/BaseScene.h"

namespace yolkmote {

/// The running ranking events.
class RankingScene : public BaseScene {
 public:
  explicit RankingScene(const std::map<int32_t, std::vector<Ptr<RankingInfo>>>& infosByRanking);

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
