/*
 * Checks gauges and masked images by what reaches the screen. A picture with a different colour in
 * each quarter is drawn at the stage's origin, and the pixel at the middle of each quarter tells
 * whether that quarter is shown. As the colours differ, a picture that was squeezed or shifted
 * instead of cut would also be noticed.
 */
#include "support/DisplayTest.h"
#include "vorel/display/CircleGauge.h"
#include "vorel/display/CircleImage.h"
#include "vorel/display/GeneralGauge.h"
#include "vorel/display/MaskedImage.h"

namespace vorel {
namespace {

constexpr uint32_t NOTHING = 0xFF000000, RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF,
                   WHITE = 0xFFFFFFFF;

/// 100 x 100: red and green above blue and white.
Ptr<Texture> quarters() {
  const auto bitmap = std::make_shared<runtime::Bitmap>(100, 100);
  bitmap->fill({0, 0, 50, 50}, RED);
  bitmap->fill({50, 0, 50, 50}, GREEN);
  bitmap->fill({0, 50, 50, 50}, BLUE);
  bitmap->fill({50, 50, 50, 50}, WHITE);
  return Texture::fromBitmap(bitmap);
}

struct GaugesTest : DisplayTest {
  /// The colours at the middles of the four quarters, from the upper left.
  std::vector<uint32_t> shown(const std::string& name = "gauge") {
    // The frame has to be drawn first, or the picture would show the state before the latest
    // change.
    frame();
    const auto screen = picture(name);
    return {screen->pixel(25, 25), screen->pixel(75, 25), screen->pixel(25, 75),
            screen->pixel(75, 75)};
  }
};

using Colors = std::vector<uint32_t>;

TEST_F(GaugesTest, ABarIsCutOffAndNeverSqueezed) {
  const auto gauge = stage().addChild(std::make_shared<GeneralGauge>(quarters()));
  // The samples lie at 25 and 75, so 0.24 from the left ends just short of the first one, while
  // 0.8 from the other side starts at 20 and takes in both. With the flag set, the right or lower
  // part remains. A percent that is not a number counts as empty and 1.5 as full.
  const struct {
    bool horizontal, fromStart;  ///< from the left or the top
    double percent;
    Colors colors;
  } cases[] = {
      {true, false, 1, {RED, GREEN, BLUE, WHITE}},
      {true, false, 0.5, {RED, NOTHING, BLUE, NOTHING}},
      {true, false, 0.24, {NOTHING, NOTHING, NOTHING, NOTHING}},
      {true, true, 0.5, {NOTHING, GREEN, NOTHING, WHITE}},
      {true, true, 0.8, {RED, GREEN, BLUE, WHITE}},
      {false, true, 0.5, {NOTHING, NOTHING, BLUE, WHITE}},
      {false, false, 0.5, {RED, GREEN, NOTHING, NOTHING}},
      {false, false, 0, {NOTHING, NOTHING, NOTHING, NOTHING}},
      {true, true, 0.0 / 0.0, {NOTHING, NOTHING, NOTHING, NOTHING}},
      {true, false, 1.5, {RED, GREEN, BLUE, WHITE}},
  };
  for (const auto& c : cases) {
    gauge->setHorizontal(c.horizontal);
    // Both flags get the same value, since each matters for one direction.
    gauge->setFromLeft(c.fromStart);
    gauge->setFromUp(c.fromStart);
    gauge->setPercent(c.percent);
    EXPECT_EQ(shown(), c.colors) << c.horizontal << c.fromStart << c.percent;
  }
}

TEST_F(GaugesTest, ACircleRunsOverItsCycleTime) {
  const auto gauge = stage().addChild(std::make_shared<CircleGauge>(quarters()));
  EXPECT_EQ(shown(), (Colors{RED, GREEN, BLUE, WHITE}));
  gauge->setCycleTime(2);
  gauge->start();
  EXPECT_EQ(shown(), (Colors{NOTHING, NOTHING, NOTHING, NOTHING}));
  // Half a second of a cycle of 2 is a quarter, which is filled clockwise from the top: the upper
  // right.
  run(0.5);
  EXPECT_EQ(shown(), (Colors{NOTHING, GREEN, NOTHING, NOTHING}));
  gauge->stop();
  // The second spent stopped does not count, so after play another 0.5 seconds lead to one half.
  run(1);
  gauge->play();
  run(0.5);
  EXPECT_EQ(shown(), (Colors{NOTHING, GREEN, NOTHING, WHITE}));
  run(5);
  EXPECT_EQ(gauge->percent(), 1);
  gauge->finish();
  // In reverse the half is filled the other way round and covers the left side.
  gauge->setReverse(true);
  gauge->setPercent(0.5);
  EXPECT_EQ(shown(), (Colors{RED, NOTHING, BLUE, NOTHING}));
  gauge->setReverse(false);
  // Inverted, 0.25 leaves three quarters, again clockwise from the top, so the upper left is
  // missing.
  gauge->setInvert(true);
  gauge->setPercent(0.25);
  EXPECT_EQ(shown(), (Colors{NOTHING, GREEN, BLUE, WHITE}));
}

TEST_F(GaugesTest, ACircleImageShowsItsSlices) {
  const auto image = stage().addChild(std::make_shared<CircleImage>(quarters()));
  image->init();
  // Slices run clockwise from the top as parts of a turn, and the sampled points lie at 0.125,
  // 0.375, 0.625 and 0.875. The slice from 0.7 therefore misses the lower left and takes in the
  // upper left.
  image->setup({{0.25, 0.5}, {0.7, 1}});
  EXPECT_EQ(shown(), (Colors{RED, NOTHING, NOTHING, WHITE}));
  // A slice that ends where it begins draws nothing and does not disturb the next one.
  image->setup({{0.1, 0.1}, {0.01, 0.24}});
  EXPECT_EQ(shown(), (Colors{NOTHING, GREEN, NOTHING, NOTHING}));
  image->setup({});
  EXPECT_EQ(shown(), (Colors{NOTHING, NOTHING, NOTHING, NOTHING}));
}

TEST_F(GaugesTest, AMaskKeepsItsEdgesWhileTheImageIsStretched) {
  // A transparent band of 30 above what is opaque.
  const auto shape = std::make_shared<runtime::Bitmap>(50, 40);
  shape->fill(0x30FFFFFF);
  shape->fill({0, 30, 50, 10}, WHITE);
  const auto image = stage().addChild(std::make_shared<MaskedImage>(quarters()));
  // The 32 rows above the grid keep their height although the image is 200 high, so the border
  // between faint and opaque stays at row 30. Stretched evenly, it would lie at 30 * 200 / 40 =
  // 150.
  image->setMaskScale9Grid(quorral::Rectangle{0, 32, 50, 2});
  image->setMaskTexture(Texture::fromBitmap(shape));
  image->setScaleX(3);
  image->setScaleY(2);
  frame();
  auto screen = picture("masked-image");
  EXPECT_EQ(screen->pixel(10, 28), NOTHING);
  EXPECT_EQ(screen->pixel(10, 31), RED);
  EXPECT_EQ(screen->pixel(290, 31), GREEN);
  EXPECT_EQ(screen->pixel(290, 199), WHITE);
  // The faint rows have an alpha of 0x30 / 0xFF, about 0.19: under the threshold in force until
  // now, but over 0.1.
  image->setMaskAlphaThreshold(0.1);
  frame();
  EXPECT_EQ(picture("masked-image")->pixel(10, 28), RED);
  image->setMaskAlphaThreshold(0.5);
  // Without a mask the threshold no longer matters and the whole image shows.
  image->setMaskTexture(nullptr);
  frame();
  EXPECT_EQ(picture("masked-image")->pixel(10, 28), RED);
}

}  // namespace
}  // namespace vorel
