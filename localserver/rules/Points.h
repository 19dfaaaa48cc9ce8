#pragma once

#include "localserver/Call.h"

/// The points of the ranking events and their rewards. Each round begins at 0, but for the
/// residents, who have the same points in all of them.
namespace yolkmote::server {

/// The player can attend this round's ranking, and its tally is open.
bool rankingCounts(Call& call);

/// The part of a round's ranking in which the player takes part.
struct Contest {
  Ptr<RankingDef> ranking;
  Ptr<RankingContentDef> content;
  int32_t contentIndex;
};
/// None where the ranking has nothing for his area, or nothing to deliver to.
std::optional<Contest> contestOf(Call& call, int32_t round);

struct Standing {
  int32_t points = 0;
  int32_t place = 0;  ///< shared by equal points; 0 without any
  int32_t total = 0;  ///< of all players
  KEPT(Standing, points, place, total)
};
/// In this round.
Standing standingOf(Call& call);

struct Score {
  Call* player;
  int32_t points;
};
/// Of this round, the best first.
std::vector<Score> bestScores(World& world, size_t atMost);

/// Adds to the player's points in this round's ranking, with all that follows from them. An answer
/// that `shows` them itself needs no message: that would cover what it shows.
void addPoints(Call& call, int32_t points, bool shows = false);
/// Mails what the player is owed: the levels that anybody's points have reached, and when his round
/// is over, the reward of his place.
void mailRankingRewards(Call& call);

}  // namespace yolkmote::server
