#include <gtest/gtest.h>

#include <numbers>

#include "data/RouletteRing.h"
#include "data/compati/YolkmoteDefs.h"
#include "scene/kitchen/roulette/Needle.h"

using namespace yolkmote;

namespace {

constexpr int8_t S = 0, H = 1, F = 2;
using Arcs = std::vector<RouletteRing::Arc>;

TEST(RouletteRing, IsTurnedAndBoosted) {
  const struct {
    const char* story;
    std::vector<std::pair<int8_t, int32_t>> outcomes;
    int32_t offset, success, happening;
    std::array<Arcs, 3> arcs;
  } cases[] = {
      {"a sector is split at the top",
       {{S, 50}, {F, 30}, {H, 20}},
       60,
       0,
       0,
       {{{{0, .1}, {.6, 1}}, {{.4, .6}}, {{.1, .4}}}}},
      {"one booster works on what the other left",
       {{S, 50}, {F, 30}, {H, 20}},
       60,
       25,
       10,
       {{{{0, .2}, {.5, 1}}, {{.2, .5}}, {{.2, .2}}}}},
      {"a missing outcome is appended",
       {{S, 70}, {F, 30}},
       0,
       0,
       20,
       {{{{0, .7}}, {{.8, 1}}, {{.7, .8}}}}},
      {"an end at the top splits nothing",
       {{S, 70}, {F, 30}},
       30,
       0,
       0,
       {{{{.3, 1}}, {}, {{0, .3}}}}},
      {"a whole turn is none", {{S, 70}, {F, 30}}, 100, 0, 0, {{{{0, .7}}, {}, {{.7, 1}}}}},
      {"only what is there is moved",
       {{S, 80}, {H, 15}, {F, 5}},
       0,
       50,
       0,
       {{{{0, 1}}, {{1, 1}}, {{1, 1}}}}},
      {"of equal sectors the wrapped one gives last",
       {{F, 10}, {S, 80}, {F, 10}},
       10,
       3,
       0,
       {{{{.17, 1}}, {}, {{0, .09}, {.09, .17}}}}},
  };
  for (const auto& each : cases) {
    std::vector<Ptr<PossibleRouletteParam>> outcomes;
    for (const auto& [type, percent] : each.outcomes) {
      outcomes.push_back(std::make_shared<PossibleRouletteParam>());
      outcomes.back()->type = type;
      outcomes.back()->percent = percent;
    }
    RouletteRing ring(outcomes, each.offset);
    ring.boost(each.success, each.happening);
    for (const int32_t result : {S, H, F}) {
      EXPECT_EQ(ring.arcsOf(result), each.arcs[result]) << each.story;
      for (const auto& [start, end] : each.arcs[result]) {
        if (start == end) continue;
        EXPECT_EQ(ring.resultAt(std::lround(start * 100) + 100), result) << each.story;
        EXPECT_EQ(ring.resultAt(std::lround(end * 100) - 1), result) << each.story;
      }
    }
  }
}

TEST(Needle, RunsOutWhereItIsSnappedTo) {
  constexpr double TURN = 2 * std::numbers::pi;
  for (const auto& [round, turns] : {std::pair{1000, 1}, {999, 2}, {500, 2}, {499, 3}}) {
    for (const int32_t frame : {16, 33, 250}) {
      Needle needle(round, 25, 40);
      while (needle.state() != Needle::STATE_RESULT) needle.advance(frame);
      EXPECT_EQ(needle.stopPercent(), 40);
      EXPECT_NEAR(needle.restAngle() / TURN, 0.65, 1e-9);
      EXPECT_NEAR(needle.angle() / TURN, 1.65 + turns, 0.005) << round << " " << frame;
    }
  }
}

TEST(Needle, IsSlowedAsFarAsTheRulesAllow) {
  EXPECT_EQ(Needle::timePerRound(1000, 30, 50), 1428);
  EXPECT_EQ(Needle::timePerRound(1000, 120, 50), 2000);
  EXPECT_EQ(Needle::timePerRound(1000, 120, 0), 100000);
  EXPECT_EQ(Needle::timePerRound(1000, -10, 50), 1000);
}

}  // namespace
