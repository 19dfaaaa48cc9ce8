/*
 * Turns the records and rewards of a ranking into flat rows for the list dialogs and picks the row
 * at which each tab opens. The functions only read the view and return a new tab. Rewards by rank
 * and by level share addGroup, which puts a ribbon above its items; target stays 0 when no row
 * suits the player better.
 */
#include "scene/ranking/RankingTabs.h"

#include "data/RankingInfoWrapper.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

namespace {

using Items = std::vector<Ptr<ItemParam>>;

/// Answers the row of the group's first item, or of its ribbon when it has none.
int32_t addGroup(RankingTab& tab, RankInfo ribbon, const Items& items) {
  const auto row = static_cast<int32_t>(tab.rows.size());
  tab.rows.emplace_back(std::move(ribbon));
  tab.rows.insert(tab.rows.end(), items.begin(), items.end());
  // In a tab of four rows the ribbon becomes row 4 and the first item row 5.
  return items.empty() ? row : row + 1;
}

}  // namespace

RankingTab recordsTab(const RankingInfoWrapper& view) {
  RankingTab tab;
  const auto& records = view.topRecords();
  const std::vector<int32_t> places = view.places();
  // places and records run in parallel, so there must be a place for every record.
  for (size_t i = 0; i < records.size(); ++i) tab.rows.push_back(RecordInfo{places[i], records[i]});
  const auto own =
      std::ranges::find(records, UserDataWrapper::data()->encodedUid, &RankingRecord::encodeUid);
  if (own != records.end()) tab.target = static_cast<int32_t>(own - records.begin());
  return tab;
}

RankingTab rankRewardsTab(const RankingInfoWrapper& view) {
  RankingTab tab;
  const RankingRewardDef& rewards = view.rewards();
  if (!rewards.rewardIdTable) return tab;
  IdMap<Items> itemsByKey;
  for (const auto& reward : orEmpty(rewards.rankingRewards))
    itemsByKey[reward->argi] = orEmpty(reward->screeningItems);

  const auto& ranks = orEmpty(rewards.rewardIdTable->indexes);
  const auto& keys = orEmpty(rewards.rewardIdTable->values);
  const size_t count = std::min(ranks.size(), keys.size());
  // Without records the player has rank 0, which lies in no range that starts at 1 or higher.
  const int32_t own = view.isEmptyTopRecords() ? 0 : view.rank();
  int32_t groups = 0;
  for (size_t i = 0; i < count; ++i) {
    // Two entries with one key are the ends of a range.
    const bool isRange = i + 1 < count && keys[i + 1] == keys[i];
    // With ranks 1, 2, 10 and keys 7, 8, 8 this gives rank 1 alone, then 2 to 10. from is read
    // before ++i steps over the end of the range.
    const int32_t from = ranks[i], to = ranks[isRange ? ++i : i];
    const Items& items = itemsByKey[static_cast<int32_t>(keys[i])];
    if (items.empty()) continue;
    const std::string title = uiText(isRange ? "common.unit.rank.range" : "common.unit.rank",
                                     withCommas(from), withCommas(to));
    const int32_t row = addGroup(tab, {groups++, title}, items);
    // A group added here has items, so its row is at least 1 and a target of 0 still means unset.
    // The first matching group wins.
    if (tab.target == 0 && from <= own && own <= to) tab.target = row;
  }
  return tab;
}

RankingTab pointRewardsTab(const RankingInfoWrapper& view) {
  RankingTab tab;
  bool allGot = true;
  for (const auto& step : orEmpty(view.rewards().pointRewards)) {
    if (orEmpty(step->screeningItems).empty()) continue;
    const bool isGot = view.myPoint() >= step->argi;
    // target moves along while all earlier steps are reached. With 250 points and steps at 100,
    // 200, 300 and 400 it stops at row 2, the 300; when all are reached it rests on the last row.
    if (allGot) tab.target = static_cast<int32_t>(tab.rows.size());
    allGot = allGot && isGot;
    tab.rows.push_back(PtsRewardInfo{withCommas(step->argi), step->screeningItems->front(), isGot});
  }
  return tab;
}

RankingTab levelRewardsTab(const RankingInfoWrapper& view) {
  RankingTab tab;
  const auto& steps = orEmpty(view.rewards().globalRewards);
  const auto count = static_cast<int32_t>(steps.size());
  for (int32_t i = count - 1; i >= 0; --i) {
    // The first step is labelled level 2, hence i + 2. A level without items keeps its ribbon.
    const int32_t row = addGroup(tab, {count - 1 - i, uiText("ranking.label.level", i + 2)},
                                 orEmpty(steps[i]->screeningItems));
    // Going down, each unreached step replaces the one before, so with ascending steps the lowest
    // unreached level remains.
    if (steps[i]->argi > view.totalPoint()) tab.target = row;
  }
  return tab;
}

}  // namespace yolkmote
