/*
 * Checks how a ranking is shown: the player's own row among the top records, the level reached by
 * a total, and the row at which the reward tabs open. The fixture defines the rewards and logs the
 * player in. viewOf() then builds the others' records, and setStanding() has to supply the
 * player's points, place and total before the answers are read.
 */
#include "data/PlayerTest.h"
#include "data/RankingInfoWrapper.h"
#include "scene/ranking/RankingTabs.h"

namespace yolkmote {
namespace {

class RankingView : public PlayerTest {
 protected:
  static constexpr int32_t ME = 7;

  RankingView() {
    define(R"({"rankingRewardMap": {"1": {
      "rewardIdTable": {"indexes": [1, 4, 10, 11], "values": [1, 2, 2, 2]},
      "rankingRewards": [{"argi": 1, "screeningItems": [{}, {}]}, {"argi": 2, "screeningItems": [{}]}],
      "globalRewards": [{"sortedIndex": 0, "argi": 100, "screeningItems": [{}]},
                        {"sortedIndex": 1, "argi": 300, "screeningItems": [{}]},
                        {"sortedIndex": 2, "argi": 600, "screeningItems": [{}]}]}}})");
    login().encodedUid = ME;
  }

  /// A list that has room for three.
  static RankingInfoWrapper viewOf(const Ints& points) {
    const auto info = record<RankingInfo>(R"({"topRecordSizeMax": 3, "topRecords": []})");
    for (const int32_t each : points)
      info->topRecords->emplace_back(std::make_shared<RankingRecord>())->point = each;
    return {info, 1, record<RankingContentDef>(R"({"rewardId": 1})")};
  }
};

TEST_F(RankingView, TheOwnRowEntersWhereItBelongs) {
  constexpr int32_t SERVERS_PLACE = 40;
  // Equal points share a place, so 50 after 90 is second. In a full list 39 below 40 stays out,
  // and 0 points do not enter even where there is room; the rank is then the server's place.
  const struct {
    Ints others;
    int32_t own;
    Ints places;
    int32_t rank;
  } cases[] = {{{90, 50, 50}, 50, {1, 2, 2}, 2},
               {{90, 50, 40}, 39, {1, 2, 3}, SERVERS_PLACE},
               {{90, 90, 40}, 95, {1, 2, 2}, 1},
               {{90, 50}, 1, {1, 2, 3}, 3},
               {{90}, 0, {1}, SERVERS_PLACE}};
  for (const auto& each : cases) {
    RankingInfoWrapper view = viewOf(each.others);
    view.setStanding(each.own, SERVERS_PLACE, 0);
    // The second call must find the own row already there and add no other.
    for (int32_t times = 0; times < 2; ++times) view.checkTopRecordsIn();
    EXPECT_EQ(view.places(), each.places) << each.own;
    EXPECT_EQ(view.rank(), each.rank) << each.own;
  }
}

TEST_F(RankingView, LevelsFollowTheTotal) {
  RankingInfoWrapper view = viewOf({});
  // total; level, start and width of its span, the row at which the rewards open
  for (const Ints& row : {Ints{0, 1, 0, 100, 5}, Ints{100, 2, 100, 200, 3},
                          Ints{599, 3, 300, 300, 1}, Ints{600, 4, 300, 300, 0}}) {
    // A threshold counts once it is reached: 100 is level 2, whose span runs to 300. Past the last
    // one, 600, the span stays at 300 to 600.
    view.setStanding(0, 0, row[0]);
    EXPECT_EQ((Ints{row[0], view.currentLevel(), view.lastMaxPoint(), view.restMaxPoint(),
                    levelRewardsTab(view).target}),
              row);
  }
}

TEST_F(RankingView, PlaceRewardsOpenAtTheOwnGroupAndOnlyPairsMerge) {
  RankingInfoWrapper view = viewOf({90});
  for (const auto& [place, row] : {std::pair{0, 0}, {1, 1}, {2, 0}, {7, 4}, {10, 4}, {11, 6}}) {
    view.setStanding(5, place, 0);
    EXPECT_EQ(rankRewardsTab(view).rows.size(), 7u);
    EXPECT_EQ(rankRewardsTab(view).target, row) << place;
  }
}

}  // namespace
}  // namespace yolkmote
