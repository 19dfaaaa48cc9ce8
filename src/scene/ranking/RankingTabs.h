#pragma once

#include <variant>

#include "data/compati/Record.h"

/// What the lists of a ranking hold, whichever dialog shows them.
namespace yolkmote {

class RankingInfoWrapper;

struct RecordInfo {
  int32_t rank;
  Ptr<RankingRecord> record;
};
/// The ribbon above the items of some places, or of a level.
struct RankInfo {
  int32_t index;  ///< among the ribbons of its list
  std::string title;
};
struct PtsRewardInfo {
  std::string title;
  Ptr<ItemParam> item;
  bool isGot;
};
using RankingRow = std::variant<RecordInfo, RankInfo, Ptr<ItemParam>, PtsRewardInfo>;

struct RankingTab {
  std::vector<RankingRow> rows;
  int32_t target = 0;  ///< the row that concerns the player, where the tab opens
};

RankingTab recordsTab(const RankingInfoWrapper& view);
RankingTab rankRewardsTab(const RankingInfoWrapper& view);
RankingTab pointRewardsTab(const RankingInfoWrapper& view);
/// The highest level first.
RankingTab levelRewardsTab(const RankingInfoWrapper& view);

}  // namespace yolkmote
