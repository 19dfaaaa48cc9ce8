/*
 * Answers which events run for a player at this moment, from the clock, his progress and the
 * season that is set for the whole world. Whether an event counts, and whether a ranking can be
 * attended, both build on eventRuns.
 */
#include "localserver/rules/Calendar.h"

#include "data/TimeZoneUtil.h"
#include "localserver/World.h"
#include "localserver/rules/Points.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

int32_t now() {
  return TimeZoneUtil::epochMillisToOffsetSecs();
}

bool eventRuns(Call& call, int32_t id) {
  if (id <= 0) return true;
  if (!hasFinishedTutorial(call)) return false;
  // The festival and the fair need no more than this. A ranking must also be that of the present
  // round, so in round 7 only 1007 will do, and the player needs a contest in it.
  if (call.world.kept<Season>().state == Season::NOTHING_RUNS) return false;
  return id == FESTIVAL || id == FAIR ||
         (id == rankingEventOf(thisRound()) && contestOf(call, thisRound()));
}

bool eventCounts(Call& call, int32_t id) {
  return id <= 0 || (eventRuns(call, id) && call.world.kept<Season>().state == Season::NORMAL);
}

bool canAttendRanking(Call& call) {
  return eventRuns(call, rankingEventOf(thisRound())) && hasFeature(call, FeatureDef::TYPE_FRIEND);
}

}  // namespace yolkmote::server
