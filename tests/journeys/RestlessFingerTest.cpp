#include "journeys/harness/RestlessFinger.h"

#include "journeys/Journey.h"

namespace {

using Restless = Journeys;
ON_BOTH_PHONES(Restless);

// bench/finger.cpp makes the long runs.
TEST_P(Restless, AFingerBreaksNothing) {
  RestlessFinger finger(*this, 2);
  device.phone == "ios" ? startAtTitle({{"step", 2}}) : startAtHome();
  for (int32_t step = 0; step < 120; ++step) finger.step();
  // He may have left a question open.
  restartAtTitle();
}

}  // namespace
