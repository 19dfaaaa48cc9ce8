/*
 * Joins a ranking record from the server with its definition and works out what is shown: the
 * player's place, the top list, and the level that all players reach together. The record is
 * shared and changed in place, so a new standing shows at once in whatever else holds it. The
 * level methods all walk the same reward steps and rely on these being sorted by ascending points.
 */
#include "data/RankingInfoWrapper.h"

#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "data/compati/UserData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "util/StringUtil.h"

namespace yolkmote {

// ---- places --------------------------------------------------------------------------------

void RankingInfoWrapper::setStanding(int32_t myPoint, int32_t rank, int32_t totalPoint) {
  // Leaves the top list alone. checkTopRecordsIn works with the points set here and may replace
  // this rank, so it has to run afterwards.
  record_->myPoint = myPoint;
  record_->myRoughPlace = rank;
  record_->totalPoint = totalPoint;
}

void RankingInfoWrapper::checkTopRecordsIn() {
  if (showOnly() || myPoint() == 0 || isEmptyTopRecords()) return;
  Records& records = *record_->topRecords;
  const int32_t uid = UserDataWrapper::data()->encodedUid;
  // Searched anew at each use, since adding, removing and sorting records all make an earlier
  // iterator useless.
  const auto findOwn = [&] { return std::ranges::find(records, uid, &RankingRecord::encodeUid); };
  if (findOwn() == records.end()) {
    if (std::ssize(records) >= record_->topRecordSizeMax) {
      // In a full list the last record gives way even on equal points; only a higher last one
      // keeps the player out.
      if (records.back()->point > myPoint()) return;
      records.pop_back();
    }
    records.emplace_back(std::make_shared<RankingRecord>())->encodeUid = uid;
  }
  // Refers to the record itself and not to its slot in the list, so it would stay valid through
  // the sort.
  RankingRecord& own = **findOwn();
  own.playerName = player().getPlayerName();
  own.point = myPoint();
  // Being stable, the sort leaves a newly added player behind others with the same points.
  std::ranges::stable_sort(records, std::greater(), &RankingRecord::point);
  record_->myRoughPlace = places()[findOwn() - records.begin()];
}

std::vector<int32_t> RankingInfoWrapper::places() const {
  const Records& records = topRecords();
  std::vector<int32_t> places;
  // Points of 50, 40, 40 and 30 give the places 1, 2, 2 and 4.
  for (int32_t i = 0; i < std::ssize(records); ++i)
    places.push_back(i > 0 && records[i]->point == records[i - 1]->point ? places.back() : i + 1);
  return places;
}

std::string RankingInfoWrapper::getMyRankText() const {
  // A rank alone is not enough: while the top list is empty, the text for no rank is shown too.
  if (rank() <= 0 || isEmptyTopRecords()) return GameSetting::getUIText("ranking.no.rank");
  return StringUtil::format(GameSetting::getUIText("common.unit.rank"),
                            StringUtil::getNumStringCommas(rank()));
}

// ---- the event -----------------------------------------------------------------------------

bool RankingInfoWrapper::isTeamRanking() const {
  const auto ranking = GameSetting::getRanking(rankingId);
  return ranking && ranking->groupType == RankingDef::GROUP_AREA;
}

bool RankingInfoWrapper::isAttendable() const {
  const auto event = UserDataWrapper::eventPart().getEventDataByRankingId(rankingId);
  return !event || event->attendable;
}

// ---- levels --------------------------------------------------------------------------------

const RankingRewardDef& RankingInfoWrapper::rewards() const {
  // Static, because the method returns a reference that must outlive the call.
  static const RankingRewardDef none;
  const auto rewards = GameSetting::getRankingReward(content->rewardId);
  return rewards ? *rewards : none;
}

Ptr<RankingRewardItemDef> RankingInfoWrapper::currentRankingGlobalReward() const {
  for (const auto& step : orEmpty(rewards().globalRewards)) {
    // A step counts as reached when the total equals its points, hence the strict comparison.
    if (step->argi > totalPoint()) return step;
  }
  return nullptr;
}

std::pair<int32_t, int32_t> RankingInfoWrapper::levelSpan() const {
  std::pair<int32_t, int32_t> span;
  for (const auto& step : orEmpty(rewards().globalRewards)) {
    // With steps at 100 and 300 and a total of 150, the span goes from {0, 100} to {100, 300} and
    // stops there. Without steps it stays {0, 0}, so restMaxPoint can be 0.
    span = {span.second, step->argi};
    if (step->argi > totalPoint()) break;
  }
  return span;
}

int32_t RankingInfoWrapper::lastMaxPoint() const {
  return levelSpan().first;
}

int32_t RankingInfoWrapper::restMaxPoint() const {
  const auto [from, to] = levelSpan();
  return to - from;
}

int32_t RankingInfoWrapper::maxLevel() const {
  int32_t highest = 0;
  for (const auto& step : orEmpty(rewards().globalRewards))
    highest = std::max(highest, step->sortedIndex);
  return highest;
}

int32_t RankingInfoWrapper::currentLevel() const {
  const auto step = currentRankingGlobalReward();
  // With indexes 0 to 2 the levels on the way to each step are 1 to 3, and 4 once the last is
  // reached.
  return step ? step->sortedIndex + 1 : maxLevel() + 2;
}

}  // namespace yolkmote
