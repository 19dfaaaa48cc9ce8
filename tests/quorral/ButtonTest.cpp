#include "platform/quorral/display/Button.h"

#include "support/DisplayTest.h"

namespace quorral {
namespace {

struct ButtonTest : DisplayTest {
  ButtonTest() {
    button->setX(50);
    button->setY(50);
    button->addEventListener(Event::TRIGGERED, [this] { ++taps; });
    stage().addChild(button);
  }
  Ptr<Button> button = std::make_shared<Button>(Texture::empty(100, 40));
  int taps = 0;
};

TEST_F(ButtonTest, TriggersWhenTheFingerIsLiftedNearIt) {
  press(60, 60);
  EXPECT_NEAR(button->bounds().width, 90, 1e-9);
  EXPECT_NEAR(button->bounds().x, 55, 1e-9);
  move(160, 60);
  EXPECT_NEAR(button->bounds().width, 90, 1e-9);
  move(210, 60);
  EXPECT_EQ(button->bounds().width, 100);
  release(210, 60);
  EXPECT_EQ(taps, 0);
  drag(60, 60, 160, 60);
  EXPECT_EQ(taps, 1);
  button->setEnabled(false);
  tap(60, 60);
  EXPECT_EQ(taps, 1);
}

TEST_F(ButtonTest, MayGoInItsOwnCallback) {
  button->addEventListener(Event::TRIGGERED, [this] { std::exchange(button, nullptr)->dispose(); });
  tap(60, 60);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(stage().numChildren(), 0);
}

}  // namespace
}  // namespace quorral
