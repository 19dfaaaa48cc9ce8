/*
 * Fades a list through two entries, one step per INTERVAL; a list of fewer than two stays as it
 * is.
 */
#include "scene/home/ui/Ticker.h"

#include "engine/Engine.h"

namespace yolkmote {

void Ticker::advanceTime() {
  if (Engine::hasCome(nextTime_)) next();
}

void Ticker::next() {
  if (count() < 2) return;
  // At step 4 of a list of three, entry 1 fades out and entry 0 gets index 1.
  play(entryAt(step_ + 1), "fadeOut");
  const Later<void()> shown = fill(entryAt(step_), step_ % count());
  play(entryAt(step_++), "fadeIn", shown);
  nextTime_ = Engine::now() + INTERVAL;
}

}  // namespace yolkmote
