#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// A ranking event.
struct RankingDef : RecordOf<RankingDef, 37> {
  static constexpr int32_t TYPE_DELIVER = 5;  ///< type of a content: points for delivered creatures
  static constexpr int32_t GROUP_NONE = 0;
  static constexpr int32_t GROUP_AREA = 1;  ///< players compete in teams by profile area

  int32_t id = 0;
  std::string title;
  std::string desc;
  int32_t storyComicId = 0;
  int32_t howtoComicId = 0;
  MaybeList<Ptr<RankingContentDef>> content;
  int32_t groupType = GROUP_NONE;
  IdMap<int32_t> groupIdIndexMap;       ///< from a group to its content
  bool hasDefaultGroupContent = false;  ///< a group without an entry takes the last content
  RECORD_FIELDS(id, title, desc, storyComicId, howtoComicId, content, groupType, groupIdIndexMap,
                hasDefaultGroupContent)
};

struct RankingContentDef : RecordOf<RankingContentDef, 43> {
  int32_t type = 0;
  int32_t argi = 0;
  int32_t rewardId = 0;
  bool daily = false;
  bool guild = false;
  int32_t deliverTableId = 0;
  /// Creature to [percent of its points that counts when it is given to a friend].
  IdMap<std::vector<int32_t>> deliverPtsPercentMap;
  RECORD_FIELDS(type, argi, rewardId, daily, guild, deliverTableId, deliverPtsPercentMap)

  /// 0 where the content names none.
  int32_t getDeliverPtsPercent(int32_t yolkmoteId) const;
};

/// The rewards of a content; `argi` of the steps is what has to be reached.
struct RankingRewardDef : RecordOf<RankingRewardDef, 44> {
  int32_t id = 0;
  Ptr<LinearTable> rewardIdTable;  ///< from final ranks to `argi` of the rankingRewards
  MaybeList<Ptr<RankingRewardItemDef>> rankingRewards;
  MaybeList<Ptr<RankingRewardItemDef>> pointRewards;   ///< for own points, ascending
  MaybeList<Ptr<RankingRewardItemDef>> globalRewards;  ///< for the points of all, ascending
  RECORD_FIELDS(id, rewardIdTable, rankingRewards, pointRewards, globalRewards)
};

struct RankingRewardItemDef : RecordOf<RankingRewardItemDef, 45> {
  int32_t sortedIndex = 0;
  int32_t argi = 0;
  MaybeList<Ptr<ItemParam>> screeningItems;
  RECORD_FIELDS(sortedIndex, argi, screeningItems)
};

/// The creatures that a delivery accepts.
struct DeliverPointTableDef : RecordOf<DeliverPointTableDef, 123> {
  int32_t id = 0;
  IdMap<std::vector<int32_t>> yolkoPointMap;  ///< creature to [points, display order]
  RECORD_FIELDS(id, yolkoPointMap)
};

/// Values between which straight lines run.
struct LinearTable : RecordOf<LinearTable, 32> {
  float offset = 0;
  float rate = 0;
  int32_t indexOffset = 0;
  MaybeList<int32_t> indexes;  ///< ascending
  MaybeList<float> values;     ///< one for each index
  RECORD_FIELDS(offset, rate, indexOffset, indexes, values)
};

/// Values in steps.
struct SequenceTable : RecordOf<SequenceTable, 31> {
  float offset = 0;
  float rate = 0;
  int32_t indexOffset = 0;
  MaybeList<float> values;
  RECORD_FIELDS(offset, rate, indexOffset, values)
};

}  // namespace yolkmote
