/*
 * Works out a creature's points by following ids through the master data, from the ranking to its
 * content for the area, then to a point table and the creature's entry. A missing link gives
 * nullopt, which callers can tell from a worth of 0.
 */
#include "data/player/DeliverPoints.h"

#include "data/compati/RankingDefs.h"
#include "data/compati/RuleDef.h"

namespace yolkmote {

Ptr<RankingContentDef> rankingContent(int32_t area, const RankingDef& ranking, int32_t type) {
  const auto& contents = orEmpty(ranking.content);
  if (ranking.groupType == RankingDef::GROUP_NONE) {
    const auto content = std::ranges::find(contents, type, &RankingContentDef::type);
    return content == contents.end() ? nullptr : *content;
  }
  // Rankings grouped by anything but area have their index under the key -1.
  const auto group =
      ranking.groupIdIndexMap.find(ranking.groupType == RankingDef::GROUP_AREA ? area : -1);
  // An unknown group gets the size as its index, one past the end, which leads to the default
  // below.
  auto index =
      group == ranking.groupIdIndexMap.end() ? contents.size() : static_cast<size_t>(group->second);
  if (index >= contents.size()) {
    if (!ranking.hasDefaultGroupContent || contents.empty()) return nullptr;
    // The default content is the last one: index 3 of 4.
    index = contents.size() - 1;
  }
  return contents[index]->type == type ? contents[index] : nullptr;
}

std::optional<int32_t> deliverPoints(const GameDef& master, int32_t rankingId, int32_t area,
                                     int32_t yolkmoteId, bool isPresent) {
  const auto ranking = master.rankingMap.find(rankingId);
  if (ranking == master.rankingMap.end()) return std::nullopt;
  const auto content = rankingContent(area, *ranking->second, RankingDef::TYPE_DELIVER);
  if (!content) return std::nullopt;
  const auto table = master.deliverPointTableMap.find(content->deliverTableId);
  if (table == master.deliverPointTableMap.end()) return std::nullopt;
  const auto points = table->second->yolkoPointMap.find(yolkmoteId);
  if (points == table->second->yolkoPointMap.end() || points->second.empty()) return std::nullopt;
  if (!isPresent) return points->second[0];
  int64_t percent = content->getDeliverPtsPercent(yolkmoteId);
  if (percent <= 0) percent = master.rule->presentDeliverPtsPercent;
  // The product is 64-bit to avoid overflow, and the division drops the fraction: 15 points at 50
  // percent give 7.
  return static_cast<int32_t>(points->second[0] * percent / 100);
}

}  // namespace yolkmote
