#pragma once

#include "data/compati/ProgressData.h"
#include "localserver/Call.h"

/// What the creature does at which touch. The game counts touches from 0 again whenever it has
/// reported some, so each report makes the schedule stale.
namespace yolkmote::server {

Ptr<TouchEventParam> touchEvent(int32_t touchNum, int32_t event, int32_t voice = 0,
                                int32_t items = 0);

/// Draws a schedule for an answer to carry. In the tutorial it is empty.
Ptr<TouchInfo> drawSchedule(Call& call);
/// One with just that event.
Ptr<TouchInfo> scheduleOnly(Call& call, const Ptr<TouchEventParam>& event);
/// Every schedule begins with this event until the creature has been touched.
void promiseNextTouch(Call& call, int32_t event, int32_t voice, int32_t items);
/// The next touch brings them, and again until he has picked something up. Those of several
/// showers come together.
void promiseShower(Call& call, int32_t gifts);

void touchesReported(Call& call, int32_t ofTheCreature, int32_t ofAShower);
/// Once it is known whether it rains in his room.
void followShower(Call& call);
/// A new one goes with this answer, unless the answer is one itself.
void makeScheduleStale(Call& call);
void renewStaleSchedule(Call& call);

}  // namespace yolkmote::server
