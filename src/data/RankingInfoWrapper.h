#pragma once

#include "data/compati/RankingDefs.h"
#include "data/compati/Rankings.h"

namespace yolkmote {

/// One content of a ranking as the server last reported it, joined with its definition. The scene
/// and its dialogs share it, and a delivery changes it in place.
class RankingInfoWrapper {
 public:
  using Records = std::vector<Ptr<RankingRecord>>;

  RankingInfoWrapper(Ptr<RankingInfo> record, int32_t rankingId, Ptr<RankingContentDef> content)
      : rankingId(rankingId), content(std::move(content)), record_(std::move(record)) {}

  int32_t rank() const { return record_->myRoughPlace; }  ///< 0 or less: none
  int32_t myPoint() const { return record_->myPoint; }
  int32_t totalPoint() const { return record_->totalPoint; }
  bool showOnly() const { return record_->showOnly; }
  const Records& topRecords() const { return orEmpty(record_->topRecords); }
  bool isEmptyTopRecords() const { return topRecords().empty(); }
  void setStanding(int32_t myPoint, int32_t rank, int32_t totalPoint);
  /// Puts the player into the top list if he belongs there, and then takes his place from it.
  void checkTopRecordsIn();
  /// One for each of the top records; equal points share a place.
  std::vector<int32_t> places() const;
  std::string getMyRankText() const;

  bool isDeliverRanking() const { return content->type == RankingDef::TYPE_DELIVER; }
  bool isTeamRanking() const;
  /// Also when the event is over: there is nothing left to wait for.
  bool isAttendable() const;

  /// An empty one stands in when the master data has none.
  const RankingRewardDef& rewards() const;
  // The levels that all players reach together. Past the last, the span stays the last one's.
  /// The step that is to be reached next; null when there is none.
  Ptr<RankingRewardItemDef> currentRankingGlobalReward() const;
  int32_t lastMaxPoint() const;  ///< where the span of the present level begins
  int32_t restMaxPoint() const;  ///< how wide it is
  int32_t maxLevel() const;
  int32_t currentLevel() const;

  const int32_t rankingId;
  const Ptr<RankingContentDef> content;

 private:
  std::pair<int32_t, int32_t> levelSpan() const;

  const Ptr<RankingInfo> record_;
};

}  // namespace yolkmote
