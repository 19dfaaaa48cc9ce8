#include "journeys/Journey.h"
#include "vorel/display/ManuallySpineButton.h"

namespace {

using Home = Journey;

TEST_F(Home, TheCreatureLikesToBeTouched) {
  startAtHome();
  const auto creature = see<vorel::ManuallySpineButton>("yolkmoteButton");
  int32_t taps = 0, rubs = 0;
  creature->addEventListener(quorral::Event::TRIGGERED, [&] { ++taps; });
  creature->setRubCallback([&] { ++rubs; });

  press(creature);
  run(0.15);
  glimpse("pressed");
  release();
  run(0.1);
  glimpse("released");
  EXPECT_EQ(taps, 1);
  run(1);

  press(creature);
  run(0.3);
  move(90);
  glimpse("turned");
  for (const double stroke : {-180, 180, -180}) move(stroke);
  glimpse("rubbed");
  release();
  EXPECT_GE(rubs, 2);
}

}  // namespace
