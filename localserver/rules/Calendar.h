#pragma once

#include "localserver/Call.h"

/// Days and events follow from the clock alone. Time is cut into rounds of seven days, without a
/// gap; every event begins anew with each round.
namespace yolkmote::server {

constexpr int32_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR, ROUND = 7 * DAY;

/// Game-clock seconds, as are all times of the server.
int32_t now();
/// A wait that ends at that moment, and lasts no longer than it should though the clock was put
/// back.
inline void keepWithin(int32_t& moment, int32_t secs) {
  moment = std::min(moment, now() + secs);
}
inline int32_t today() {
  return now() / DAY;
}
inline int32_t endOfDay() {
  return (today() + 1) * DAY;
}
inline int32_t thisRound() {
  return now() / ROUND;
}
inline int32_t endOfRound() {
  return (thisRound() + 1) * ROUND;
}

constexpr int32_t FESTIVAL = 1, FAIR = 2;
constexpr int32_t rankingEventOf(int32_t round) {
  return 1000 + round;
}
/// Teams in even rounds, single players in odd ones.
constexpr int32_t rankingOf(int32_t round) {
  return 1 + round % 2;
}

/// What the order "event" has made of all events.
struct Season {
  enum State { NORMAL, TALLY_CLOSED, NOTHING_RUNS } state = NORMAL;
  KEPT(Season, state)
};

/// No event runs for a player who is still in the tutorial. An id of 0 or less is no event, and
/// always runs and counts.
bool eventRuns(Call& call, int32_t id);
/// It runs, and its tally is open.
bool eventCounts(Call& call, int32_t id);
/// This round's ranking runs, and the player has the feature for it.
bool canAttendRanking(Call& call);

}  // namespace yolkmote::server
