#include "localserver/rules/Points.h"

#include "data/compati/ItemParam.h"
#include "data/compati/RankingDefs.h"
#include "data/player/DeliverPoints.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Residents.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

/// In the order of their table. Together they stay just below the first level.
constexpr std::array<int32_t, std::tuple_size_v<decltype(RESIDENTS)>> RESIDENT_POINTS = {
    90, 420, 700, 40, 420, 150, 15, 210, 900, 120, 330, 760, 240, 505};

constexpr size_t ROUNDS_KEPT = 5;

/// The points of the round that runs, and of those before it: the clock may be put back.
struct Tally {
  int32_t round = 0;
  IdMap<int32_t> byPlayer;  ///< by public id
  IdMap<IdMap<int32_t>> others;
  KEPT(Tally, round, byPlayer, others)
};

/// A round in which the player has had points.
struct Entry {
  bool isOpen = false;  ///< he has not been rewarded for his place yet
  int32_t round = 0;
  int32_t rewardedTotal = 0;      ///< the levels up to here have been mailed
  Standing atEnd;                 ///< once the round is over
  Ptr<RankingRewardDef> rewards;  ///< as they were when he last got points
  KEPT(Entry, isOpen, round, rewardedTotal, atEnd, rewards)
};

struct Entries {
  std::vector<Entry> all;  ///< the latest last
  KEPT(Entries, all)
};

std::vector<Entry>& entriesOf(Call& call) {
  std::vector<Entry>& all = call.kept<Entries>().all;
  // An earlier server kept one alone.
  if (Entry& only = call.kept<Entry>(); only.isOpen) all.push_back(std::exchange(only, {}));
  return all;
}

Entry& entryIn(Call& call, int32_t round) {
  std::vector<Entry>& all = entriesOf(call);
  const auto known = std::ranges::find(all, round, &Entry::round);
  if (known != all.end()) return *known;
  if (all.size() == ROUNDS_KEPT) all.erase(all.begin());
  return all.emplace_back(Entry{.isOpen = true, .round = round});
}

using Steps = MaybeList<Ptr<RankingRewardItemDef>>;

int32_t plus(int64_t a, int64_t b) {
  return static_cast<int32_t>(std::min<int64_t>(a + b, INT32_MAX));
}

Standing standingAmong(const IdMap<int32_t>& players, int32_t uid) {
  Standing standing;
  if (const auto own = players.find(uid); own != players.end())
    standing = {.points = own->second, .place = 1};
  const auto compare = [&](int32_t points) {
    standing.total = plus(standing.total, points);
    if (standing.place > 0 && points > standing.points) ++standing.place;
  };
  std::ranges::for_each(RESIDENT_POINTS, compare);
  for (const auto& [other, points] : players) compare(points);
  return standing;
}

/// Of this round. The first call after a round leaves each of its players his final standing, for
/// whenever he comes back.
IdMap<int32_t>& pointsIn(World& world) {
  Tally& tally = world.kept<Tally>();
  if (tally.round == thisRound()) return tally.byPlayer;
  for (const auto& [uid, points] : tally.byPlayer) {
    if (Call* player = world.find(uid))
      entryIn(*player, tally.round).atEnd = standingAmong(tally.byPlayer, uid);
  }
  if (!tally.byPlayer.empty()) tally.others[tally.round] = std::exchange(tally.byPlayer, {});
  tally.round = thisRound();
  if (auto again = tally.others.extract(tally.round)) tally.byPlayer = std::move(again.mapped());
  if (tally.others.size() > ROUNDS_KEPT) tally.others.erase(tally.others.begin());
  return tally.byPlayer;
}

Ptr<RankingRewardDef> rewardsOf(Call& call, const Contest& contest) {
  return call.master.rankingRewardMap.at(contest.content->rewardId);
}

void mail(Call& call, const RankingRewardItemDef& reward, const std::string& message) {
  for (const auto& item : orEmpty(reward.screeningItems)) {
    // Such an item is an honour: it is shown, and nobody can hold it.
    if (item->kind != ItemParam::KIND_ONLY_SHOW) postPresent(call, *item, message);
  }
}

/// Mails the steps above `from` up to `to`, and answers their thresholds.
Value::List mailPassed(Call& call, const Steps& steps, int32_t from, int32_t to,
                       const std::string& message) {
  Value::List thresholds;
  for (const auto& step : orEmpty(steps)) {
    if (step->argi <= from || step->argi > to) continue;
    mail(call, *step, message);
    thresholds.push_back(step->argi);
  }
  return thresholds;
}

void mailPlace(Call& call, const RankingRewardDef& rewards, int32_t place) {
  const auto& places = orEmpty(rewards.rewardIdTable->indexes);
  const auto entry = std::ranges::lower_bound(places, place);
  if (place == 0 || entry == places.end()) return;
  const auto key = static_cast<int32_t>(rewards.rewardIdTable->values->at(entry - places.begin()));
  const std::string message = StringUtil::format(call.inHisLanguage("server.present.place"), place);
  for (const auto& reward : orEmpty(rewards.rankingRewards)) {
    if (reward->argi == key) mail(call, *reward, message);
  }
}

}  // namespace

bool rankingCounts(Call& call) {
  return canAttendRanking(call) && eventCounts(call, rankingEventOf(thisRound()));
}

std::optional<Contest> contestOf(Call& call, int32_t round) {
  const auto ranking = valueAt(call.master.rankingMap, rankingOf(round));
  const auto content =
      ranking ? rankingContent(call.data().area, *ranking, RankingDef::TYPE_DELIVER) : nullptr;
  if (!content) return std::nullopt;
  const auto& contents = *ranking->content;
  return Contest{ranking, content,
                 static_cast<int32_t>(std::ranges::find(contents, content) - contents.begin())};
}

Standing standingOf(Call& call) {
  return standingAmong(pointsIn(call.world), call.data().encodedUid);
}

std::vector<Score> bestScores(World& world, size_t atMost) {
  std::vector<std::pair<int32_t, int32_t>> all;
  for (size_t i = 0; i < RESIDENT_POINTS.size(); ++i)
    all.emplace_back(resident(world, i).data().encodedUid, RESIDENT_POINTS[i]);
  const IdMap<int32_t>& players = pointsIn(world);
  all.insert(all.end(), players.begin(), players.end());
  std::ranges::stable_sort(all, [](const auto& a, const auto& b) { return a.second > b.second; });

  std::vector<Score> best;
  for (const auto& [uid, points] : all) {
    if (best.size() == atMost) break;
    if (Call* player = world.find(uid)) best.push_back({player, points});
  }
  return best;
}

void addPoints(Call& call, int32_t points, bool shows) {
  if (points <= 0) return;
  const Contest contest = contestOf(call, thisRound()).value();
  const auto rewards = entryIn(call, thisRound()).rewards = rewardsOf(call, contest);
  int32_t& own = pointsIn(call.world)[call.data().encodedUid];
  const int32_t before = std::exchange(own, plus(own, points));
  const Value::List passed = mailPassed(call, rewards->pointRewards, before, own,
                                        call.inHisLanguage("server.present.points"));
  if (passed.empty() && shows) return;
  const int32_t id = contest.ranking->id;
  call.tellExtra(passed.empty() ? Value::List{Words::RESPONSE_EXTRA_RANKING_POINT_ADD, id, points}
                                : Value::List{Words::RESPONSE_EXTRA_RANKING_POINT_REWARD, id,
                                              points, passed, contest.contentIndex});
}

void mailRankingRewards(Call& call) {
  const Standing current = standingOf(call);
  for (Entry& entry : entriesOf(call)) {
    if (!entry.isOpen || entry.round > thisRound()) continue;
    const auto contest = contestOf(call, entry.round);
    // An earlier server kept no rewards.
    if (!entry.rewards && contest) entry.rewards = rewardsOf(call, *contest);
    if (!entry.rewards) continue;
    const bool isOver = entry.round < thisRound();
    const Standing& standing = isOver ? entry.atEnd : current;
    const Value::List levels =
        mailPassed(call, entry.rewards->globalRewards, entry.rewardedTotal, standing.total,
                   call.inHisLanguage("server.present.total"));
    entry.rewardedTotal = standing.total;
    if (!levels.empty() && contest) {
      call.tellExtra(Value::List{Words::RESPONSE_EXTRA_RANKING_GLOBAL_POINT_REWARD,
                                 contest->ranking->id, levels, contest->contentIndex});
    }
    if (!isOver) continue;
    mailPlace(call, *std::exchange(entry.rewards, nullptr), standing.place);
    entry.isOpen = false;
  }
}

}  // namespace yolkmote::server
