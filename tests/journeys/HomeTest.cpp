#include "journeys/Journey.h"
#include "support/Pictures.h"
#include "vorel/display/ManuallySpineButton.h"

namespace {

class HomeTest : public Journey {};

TEST_F(HomeTest, TheCreatureLikesToBeTouched) {
  goHome();
  const auto creature =
      std::dynamic_pointer_cast<vorel::ManuallySpineButton>(see("yolkmoteButton"));
  ASSERT_TRUE(creature);
  int32_t taps = 0, rubs = 0;
  creature->addEventListener(quorral::Event::TRIGGERED, [&] { ++taps; });
  creature->setRubCallback([&] { ++rubs; });

  press(creature);
  run(0.15);
  takePicture("home-pressed");
  release();
  run(0.1);
  takePicture("home-released");
  EXPECT_EQ(taps, 1);
  run(1);

  press(creature);
  run(0.3);
  move(90);
  takePicture("home-turned");
  for (const double stroke : {-180, 180, -180}) move(stroke);
  takePicture("home-rubbed");
  release();
  EXPECT_GE(rubs, 2);
}

}  // namespace
