#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "vorel/display/ContainerButton.h"

using namespace vorel;
using quorral::Event;

namespace {

class Sounds : public SoundService {
 public:
  void playEffect(const std::string& name) override { played.push_back(name); }
  std::vector<std::string> played;
};

/// What moves everything that it holds.
class Scroller : public quorral::Sprite {
 public:
  bool scrolls() const override { return true; }
};

class ButtonsTest : public DisplayTest {
 protected:
  ButtonsTest() : DisplayTest(640, 480) {
    engine.mobile = false;
    engine.bind({.soundManager = &sounds});
  }

  /// A button of 200 x 80 at (100, 100) that counts its taps.
  Ptr<ContainerButton> makeButton(quorral::DisplayObjectContainer& holder) {
    const auto button = std::make_shared<ContainerButton>(Texture::empty(200, 80));
    button->setX(100);
    button->setY(100);
    button->setButtonType("OK");
    button->addEventListener(Event::TRIGGERED, [this] { ++taps; });
    holder.addChild(button);
    return button;
  }

  FakeEngine engine;
  Sounds sounds;
  int32_t taps = 0;
};

}  // namespace

TEST_F(ButtonsTest, GrowsAboutItsMiddleAndComesBack) {
  for (const double pivot : {0.0, 100.0}) {
    const auto button = makeButton(stage());
    button->setPivotX(pivot);
    button->setX(100 + pivot);
    press(150, 120);
    run(0.2);
    const Rectangle grown = button->getBounds(&stage());
    EXPECT_NEAR(grown.width, 216, 1e-6);
    EXPECT_NEAR(grown.height, 86.4, 1e-6);
    EXPECT_NEAR(grown.x, 92, 1e-6);
    EXPECT_NEAR(grown.y, 96.8, 1e-6);
    release(150, 120);
    run(0.2);
    EXPECT_EQ(button->getBounds(&stage()), (Rectangle{100, 100, 200, 80}));
    button->dispose();
  }
  EXPECT_EQ(taps, 2);
  EXPECT_EQ(sounds.played, std::vector<std::string>(2, "btn_ok"));
}
