// Deliveries and places.
#include "data/compati/RankingDefs.h"
#include "data/compati/Rankings.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Points.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

constexpr int32_t TOP_LIST_SIZE = 10;

Ptr<RankingRecord> describe(const Score& score) {
  const UserData& data = score.player->data();
  const auto record = std::make_shared<RankingRecord>();
  record->point = score.points;
  record->encodeUid = data.encodedUid;
  record->playerName = data.playerName;
  record->avatar = data.avatar;
  record->snsProfileImage = shownPicture(*score.player);
  if (record->snsProfileImage) record->snsType = data.snsInterlockType;
  return record;
}

Value rankingInfo(Call& call) {
  const int32_t id = rankingOf(thisRound());
  if (!eventRuns(call, rankingEventOf(thisRound())) || std::ranges::count(call.numbers(), id) == 0)
    return {};
  const Contest contest = contestOf(call, thisRound()).value();
  const Standing standing = standingOf(call);
  const auto info = std::make_shared<RankingInfo>();
  info->contentIndex = contest.contentIndex;
  info->type = contest.content->type;
  info->rewardId = contest.content->rewardId;
  info->myPoint = standing.points;
  info->myRoughPlace = standing.place;
  info->totalPoint = standing.total;
  info->topRecordSizeMax = TOP_LIST_SIZE;
  info->topRecords.emplace();
  for (const Score& score : bestScores(call.world, TOP_LIST_SIZE))
    info->topRecords->push_back(describe(score));
  return Value::IntMap{{id, Value::List(1, info)}};
}

bool takesDeliveries(Call& call) {
  return call.number(0) == rankingOf(thisRound()) && rankingCounts(call);
}

/// Creature to [points, display order].
const IdMap<std::vector<int32_t>>& deliverTable(Call& call) {
  const int32_t id = contestOf(call, thisRound())->content->deliverTableId;
  return call.master.deliverPointTableMap.at(id)->yolkoPointMap;
}

Value handIn(Call& call, const std::vector<ItemParam>& creatures) {
  if (creatures.empty()) return Words::FAIL_RANKING_NOT_FOUND;
  int64_t points = 0;
  for (const ItemParam& each : creatures) {
    pay(call, each);
    points += int64_t{deliverTable(call).at(each.id).at(0)} * each.num;
    count(call, Deed::DELIVERED, each.num);
  }
  addPoints(call, static_cast<int32_t>(std::min<int64_t>(points, INT32_MAX)));
  const Standing standing = standingOf(call);
  return Value::List{standing.points, standing.place, standing.total};
}

Value deliver(Call& call) {
  if (!takesDeliveries(call)) return Words::FAIL_RANKING_INVALID;
  const ItemParam offered = creature(call.number(1), call.number(2));
  if (!deliverTable(call).contains(offered.id) || offered.num < 1 || !canPay(call, offered))
    return Words::FAIL_RANKING_NOT_FOUND;
  return handIn(call, {offered});
}

Value deliverAll(Call& call) {
  if (!takesDeliveries(call)) return Words::FAIL_RANKING_INVALID;
  std::vector<ItemParam> creatures;
  for (const auto& [id, worth] : deliverTable(call)) {
    if (const int32_t num = held(call, ItemParam::KIND_YOLKMOTE, id); num > 0)
      creatures.push_back(creature(id, num));
  }
  // The game takes those of its open list, which may be older than the master data.
  for (const auto& [id, record] : call.data().yolkmoteMap) changed(call, Part::CREATURE, id);
  return handIn(call, creatures);
}

}  // namespace

void rankingTopic(Topic& topic) {
  topic.answer(Words::GENERAL_RANKING_INFO, rankingInfo);
  topic.answer(Words::RANKING_DELIVER, deliver);
  topic.answer(Words::RANKING_DELIVER_ALL, deliverAll);
  // Before, so that the box holds them when it is what he asks for.
  topic.beforeEach(mailRankingRewards);
  topic.afterEach(mailRankingRewards);
}

}  // namespace yolkmote::server
