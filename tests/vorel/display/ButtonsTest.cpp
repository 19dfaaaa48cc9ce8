/*
 * Drives push, image and toggle buttons with simulated touches and checks what a user would get:
 * the bounds and colours on screen, the taps reported and the sounds asked for. The fixture binds
 * recording fakes for the sound and tween services, then puts buttons of a known size on the stage
 * with a listener that counts taps. A press, some simulated time and a release follow, and the
 * outcome is compared with worked-out numbers. Where several buttons take touches at the same spot
 * one after another, the earlier one is disposed first.
 */
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/ImageButton.h"
#include "vorel/display/ToggleButton.h"

namespace vorel {
namespace {

using quorral::Event;
using quorral::Sprite;

struct Sounds : SoundService {
  void playEffect(const std::string& name) override { played.push_back(name); }
  std::vector<std::string> played;
};

/// Knows the tweens in `known`, and remembers which were started.
struct Tweens : TweenService {
  bool startItself(const Ptr<DisplayObject>&, const std::string&, bool, Callback) override {
    return false;
  }
  bool startItselfWithoutFinish(const Ptr<DisplayObject>&, const std::string& name, bool,
                                Callback) override {
    // The answer decides who animates: false leaves the button to its own growth or fade, true
    // takes that over, and the name is recorded.
    if (std::count(known.begin(), known.end(), name) == 0) return false;
    started.push_back(name);
    return true;
  }
  void startTween(const Ptr<DisplayObject>&, const std::string&, const Value&, Callback) override {}
  void shake(const Ptr<DisplayObject>&, int32_t, double, double, double) override {}
  void finishTween(const Ptr<DisplayObject>&) override {}
  double getTweenTime(const Ptr<DisplayObject>&, const std::string&, bool) override { return 0; }
  bool hasNamedTween(const Value&, const std::string&) override { return false; }
  std::vector<std::string> known, started;
};

// Differs from a plain Sprite just in saying that it scrolls, which is enough to make a button
// inside it let go sooner.
struct Scroller : Sprite {
  bool scrolls() const override { return true; }
};

class ButtonsTest : public DisplayTest {
 protected:
  ButtonsTest() : DisplayTest(640, 480) { beOn(false); }

  // Binds the addresses of the two fakes, so the constructor calls it from its body, when those
  // members already exist. A later call binds them again with the other setting of mobile.
  void beOn(bool phone) {
    engine.mobile = phone;
    engine.bind({.tweenAnimator = &tweens, .soundManager = &sounds});
  }

  /// A button of 200 x 80 at (100, 100) that counts its taps.
  template <class T = ContainerButton>
  Ptr<T> makeButton(const Ptr<quorral::DisplayObjectContainer>& holder) {
    const auto button = std::make_shared<T>(Texture::empty(200, 80));
    button->setX(100);
    button->setY(100);
    button->setButtonType("OK");
    button->addEventListener(Event::TRIGGERED, [this] { ++taps; });
    return holder->addChild(button);
  }
  template <class T = ContainerButton>
  Ptr<T> makeButton() {
    return makeButton<T>(display->sharedStage());
  }

  FakeEngine engine;
  Sounds sounds;
  Tweens tweens;
  int32_t taps = 0;
};

TEST_F(ButtonsTest, GrowAboutTheirMiddleAndComeBack) {
  // A pressed button grows by 8 percent about its middle: 200 x 80 becomes 216 x 86.4, so the left
  // edge moves by 16 / 2 = 8 to 92 and the top by 6.4 / 2 = 3.2 to 96.8.
  const auto check = [this](const Ptr<PressButton>& button) {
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
    // Clears the spot, as the next button stands at the same place and is pressed at the same
    // point.
    button->dispose();
  };
  check(makeButton());
  check(makeButton<SimpleImageButton>());
  check(makeButton<ImageButton>());
  const auto centered = makeButton();
  // Moving the pivot to 100 and x to 200 keeps the left edge at 200 - 100 = 100, so the same
  // bounds must come out although the button's origin is now in its middle.
  centered->setPivotX(100);
  centered->setX(200);
  check(centered);
  EXPECT_EQ(taps, 4);
  EXPECT_EQ(sounds.played, std::vector<std::string>(4, "btn_ok"));
}

TEST_F(ButtonsTest, LetGoOfAFingerThatLeaves) {
  // The right edge is at 300. Outside a scroller the finger may stray 51 beyond it but not 53, and
  // coming back to 340 presses the button again. Inside a scroller 25 is allowed and 27 is not,
  // and a press once lost stays lost.
  const struct {
    const char* name;
    bool scrolls;
    std::vector<double> path;  ///< x of the finger, beginning on the button, which ends at 300
    const char* state;         ///< before the finger is lifted
    int32_t taps;
  } cases[] = {
      {"near the edge", false, {290, 351}, "down", 1},
      {"too far", false, {290, 353}, "up", 0},
      {"too far and back", false, {290, 353, 340}, "down", 1},
      {"near the edge in a scroller", true, {290, 325}, "down", 1},
      {"too far in a scroller", true, {290, 327}, "up", 0},
      {"too far and back in a scroller", true, {290, 327, 290}, "up", 0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    taps = 0;
    sounds.played.clear();
    const auto holder =
        stage().addChild(c.scrolls ? std::make_shared<Scroller>() : std::make_shared<Sprite>());
    const auto button = makeButton(holder);
    press(c.path.front(), 120);
    // The path begins where the press was, so the first move changes nothing and the later ones do
    // the work.
    for (const double x : c.path) move(x, 120);
    EXPECT_EQ(button->state(), c.state);
    release(c.path.back(), 120);
    EXPECT_EQ(taps, c.taps);
    EXPECT_EQ(sounds.played.size(), static_cast<size_t>(c.taps));
    holder->dispose();
  }
}

TEST_F(ButtonsTest, LetGoWhenAScrollerCarriesThemAway) {
  const auto scroller = stage().addChild(std::make_shared<Scroller>());
  const auto content = scroller->addChild(std::make_shared<Sprite>());
  const auto button = makeButton(content);
  press(200, 120);
  // The finger stays well inside the button here. Its place within the content is also the same
  // both times, 119 + 13 = 132 and 118 + 14 = 132, so what ends the press is how far the button
  // itself was carried: 13 is tolerated, 14 is not.
  content->setY(-13);
  move(200, 119);
  EXPECT_EQ(button->state(), "down");
  content->setY(-14);
  move(200, 118);
  EXPECT_EQ(button->state(), "up");
  release(200, 118);
  EXPECT_EQ(taps, 0);
}

TEST_F(ButtonsTest, AQuickMoveCancelsTheTapButNotTheSound) {
  const auto button = makeButton();
  button->setTouchMovedCancel(true);
  // With this option a shift of 8 still counts as a tap and one of 10 does not, though both
  // releases play the sound.
  drag(150, 120, 158, 120, 2);
  EXPECT_EQ(taps, 1);
  drag(150, 120, 160, 120, 2);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(sounds.played.size(), 2u);
}

TEST_F(ButtonsTest, NamedTweensReplaceTheGrowth) {
  // There is no tween for the released state among these, so letting go has to restore the scale
  // without one.
  tweens.known = {"pressed", "disabled"};
  const auto button = makeButton();
  button->setAlphaWhenDisabled(0.5);
  press(150, 120);
  run(0.2);
  EXPECT_EQ(button->scaleX(), 1);
  button->setScaleX(1.5);  // As the tween may leave it.
  release(150, 120);
  run(0.2);
  EXPECT_EQ(button->scaleX(), 1);
  button->setEnabled(false);
  // The "disabled" tween stands in for the fade, so the alpha of 0.5 set above is not applied.
  EXPECT_EQ(button->alpha(), 1);
  EXPECT_EQ(tweens.started, (std::vector<std::string>{"pressed", "disabled"}));
}

TEST_F(ButtonsTest, DisabledOnesTakeNoTapsAndShowIt) {
  const auto container = makeButton();
  const auto image = makeButton<SimpleImageButton>();
  image->setY(300);
  image->setColor(0xFF0000);
  const auto content = std::static_pointer_cast<Sprite>(image->getChildAt(0));
  const auto color = [&] { return content->child<quorral::Image>("")->color(); };
  // An alpha below 1 fades the button and keeps its red. With an alpha of 1 a fade would not be
  // seen, so the image is tinted 0xBEBEBE instead, and enabling must bring back the red that was
  // set and not plain white.
  for (const double alpha : {0.5, 1.0}) {
    container->setAlphaWhenDisabled(alpha);
    image->setAlphaWhenDisabled(alpha);
    container->setEnabled(false);
    image->setEnabled(false);
    EXPECT_EQ(container->alpha(), alpha);
    // The image button fades its first child and the container button fades itself, hence the two
    // different objects.
    EXPECT_EQ(content->alpha(), alpha);
    EXPECT_EQ(color(), alpha < 1 ? 0xFF0000u : 0xBEBEBEu);
    tap(150, 120);
    tap(150, 320);
    container->setEnabled(true);
    image->setEnabled(true);
    EXPECT_EQ(container->alpha(), 1);
    EXPECT_EQ(content->alpha(), 1);
    EXPECT_EQ(color(), 0xFF0000u);
  }
  EXPECT_EQ(taps, 0);
  EXPECT_THROW(container->setState("pushed"), std::invalid_argument);
}

TEST_F(ButtonsTest, CanKeepTouchesToThemselves) {
  int32_t heard = 0;
  const auto holder = stage().addChild(std::make_shared<Sprite>());
  holder->addEventListener(quorral::TouchEvent::TOUCH, [&] { ++heard; });
  const auto button = makeButton(holder);
  tap(150, 120);
  // One tap reaches the holder twice, once for the finger going down and once for it lifting.
  EXPECT_EQ(heard, 2);
  button->setStopPropagation(true);
  tap(150, 120);
  // Disabling must not open the way again: the count stays at 2 for a disabled button that stops
  // propagation.
  button->setEnabled(false);
  tap(150, 120);
  EXPECT_EQ(heard, 2);
}

TEST_F(ButtonsTest, AreLargerOnPhones) {
  // Points are in the button's own coordinates, where it spans 0 to 200 and 0 to 80. On a phone
  // the touchable area reaches past that by more than 2 and less than 4 at the sides, and by more
  // than 9 and less than 11 above and below. Elsewhere just the point in the middle hits.
  const struct {
    double x, y;
    bool onPhone;
  } places[] = {{-2, 0, true},   {-4, 0, false}, {202, 0, true}, {204, 0, false}, {0, -9, true},
                {0, -11, false}, {0, 89, true},  {0, 91, false}, {100, 40, true}};
  for (const bool phone : {false, true}) {
    beOn(phone);
    const auto button = makeButton();
    for (const auto& place : places) {
      const bool inside = place.x == 100;
      EXPECT_EQ(button->hitTest({place.x, place.y}) != nullptr, phone ? place.onPhone : inside)
          << place.x << ", " << place.y;
    }
    // Negative margins shrink the area, so 4 from the left lies outside a margin of -5. Off the
    // phone the margin has no effect and the point still hits.
    button->setHitMargin(-5, -10);
    EXPECT_EQ(button->hitTest({4, 40}) == nullptr, phone);
  }
}

TEST_F(ButtonsTest, LeavingTheStageEndsThePress) {
  const auto button = makeButton();
  press(150, 120);
  // Stops short of the 0.2 seconds used elsewhere, so that the button leaves the stage while it is
  // still growing.
  run(0.05);
  EXPECT_GT(button->scaleX(), 1);
  button->removeFromParent();
  run(0.1);
  EXPECT_EQ(button->scaleX(), 1);
  EXPECT_EQ(button->x(), 100);
}

TEST_F(ButtonsTest, SizesOfNothingAreIgnored) {
  for (const Ptr<PressButton>& button :
       {Ptr<PressButton>(makeButton()), Ptr<PressButton>(makeButton<ImageButton>())}) {
    // Zero, negative sizes and an unknown type leave the former values in place rather than
    // throwing.
    button->setWidth(0);
    button->setHeight(-1);
    button->setButtonType("FOO");
    EXPECT_EQ(button->width(), 200);
    EXPECT_EQ(button->height(), 80);
    EXPECT_EQ(button->buttonType(), "OK");
    button->setWidth(300);
    EXPECT_EQ(button->width(), 300);
  }
}

/// One colour.
Ptr<Texture> plain(int32_t width, int32_t height, uint32_t color) {
  const auto bitmap = std::make_shared<runtime::Bitmap>(width, height);
  bitmap->fill(color);
  return Texture::fromBitmap(bitmap);
}

TEST_F(ButtonsTest, TheFirstTopImageCoversTheWholeFace) {
  const auto button = stage().addChild(std::make_shared<ImageButton>(plain(10, 10, 0xFFFF0000)));
  button->setWidth(100);
  button->setHeight(80);
  // The 5 x 5 picture is stretched to 100 x 80, so points close to two opposite corners are both
  // green.
  button->setTopImage(plain(5, 5, 0xFF00FF00));
  frame();
  const auto shown = display->screenshot();
  EXPECT_EQ(shown->pixel(2, 2), 0xFF00FF00);
  EXPECT_EQ(shown->pixel(97, 77), 0xFF00FF00);
}

TEST_F(ButtonsTest, AnImageButtonPutsAPictureInTheMiddleOfAnother) {
  const auto button = stage().addChild(std::make_shared<ImageButton>(plain(10, 10, 0xFFFF0000)));
  // The 100 x 60 picture is centred: (164 - 100) / 2 = 32 from the left, and (155 - 60) / 2 = 47.5
  // from the top, which lands on row 47. It therefore covers columns 32 to 131 and rows 47 to 106,
  // and the points checked lie just inside and just outside.
  button->setWidth(164);
  button->setHeight(155);
  button->placeTopImage(plain(100, 60, 0xFF0000FF));
  // Placing no picture must leave the former one where it is.
  button->placeTopImage(nullptr);
  const auto check = [&](uint32_t top) {
    frame();
    const auto shown = picture("image-button");
    EXPECT_EQ(shown->pixel(31, 47), 0xFFFF0000);
    EXPECT_EQ(shown->pixel(32, 46), 0xFFFF0000);
    EXPECT_EQ(shown->pixel(32, 47), top);
    EXPECT_EQ(shown->pixel(131, 106), top);
    EXPECT_EQ(shown->pixel(132, 106), 0xFFFF0000);
    EXPECT_EQ(shown->pixel(163, 154), 0xFFFF0000);
  };
  check(0xFF0000FF);
  // Once a picture has been placed, a new one takes over its rectangle, so even this 5 x 5 texture
  // fills the same 100 x 60.
  button->setTopImage(plain(5, 5, 0xFF00FF00));
  check(0xFF00FF00);
  // The picture has to look the same after the graphics context is replaced and the button is told
  // of it.
  window->renewContext();
  window->push({.type = runtime::InputEvent::CONTEXT_RENEWED});
  check(0xFF00FF00);
}

TEST_F(ButtonsTest, AToggleButtonShowsWhatIsSelectedAndIsLighterUnderTheFinger) {
  const auto button = std::make_shared<ToggleButton>();
  button->setDefaultTexture(plain(100, 40, 0xFF800000));
  button->setSelectedTexture(plain(100, 40, 0xFF000080));
  stage().addChild(button);
  std::vector<bool> before, after;
  // The tap event comes before the switch and the callback after it, so the two lists hold
  // opposite values for the same tap.
  button->addEventListener(Event::TRIGGERED, [&] { before.push_back(button->isSelected()); });
  button->setToggleChangeCallback(
      runtime::guard(button.get(), [&](bool selected) { after.push_back(selected); }));
  const auto color = [&] {
    frame();
    return picture("toggle-button")->pixel(2, 2);
  };
  EXPECT_EQ(color(), 0xFF800000);
  press(50, 20);
  // Under the finger each colour channel gains 0x26: 0x80 becomes 0xA6 and 0x00 becomes 0x26.
  EXPECT_EQ(color(), 0xFFA62626);
  release(50, 20);
  EXPECT_EQ(color(), 0xFF000080);
  press(50, 20);
  EXPECT_EQ(color(), 0xFF2626A6);
  release(50, 20);
  EXPECT_EQ(before, (std::vector<bool>{false, true}));
  EXPECT_EQ(after, (std::vector<bool>{true, false}));
  // Two taps have left the button unselected, so the default texture shows. Half of the range is
  // taken off each channel: 0x80 drops to 0.
  button->setDefaultColorOffset(-0.5);
  EXPECT_EQ(color(), 0xFF000000);
  // The offset outlives a change of texture: 255 - 127.5 rounds to 0x80.
  button->setDefaultTexture(plain(100, 40, 0xFFFF0000));
  EXPECT_EQ(color(), 0xFF800000);
}

}  // namespace
}  // namespace vorel
