/*
 * Draws objects on the test stage and compares single pixels with colors worked out by hand, so
 * that a wrong scale, offset or blend shows up as a wrong color. A drawing test places its
 * objects, calls frame() and only then takes the picture it reads. The images share one texture of
 * nested rings, whose color tells how far from the texture's edge a pixel was taken. Triangulation
 * and clips are checked by numbers instead, the clips being advanced by hand without a frame.
 */
#include <numbers>

#include "platform/quorral/display/Canvas.h"
#include "platform/quorral/display/FrameClip.h"
#include "platform/quorral/display/Sprite3D.h"
#include "platform/quorral/filters/FragmentFilter.h"
#include "support/DisplayTest.h"

namespace quorral {
namespace {

using runtime::Bitmap;

/// Rings of 10 pixels from the edge inwards: red, green, and blue in the middle.
Ptr<Texture> rings(int32_t width, int32_t height) {
  // Both sides have to exceed 40, or no blue is left. With 60 x 60, red reaches to 10, green to 20
  // and blue to 40.
  auto bitmap = std::make_shared<Bitmap>(width, height);
  bitmap->fill(0xFFFF0000);
  bitmap->fill({10, 10, width - 20, height - 20}, 0xFF00FF00);
  bitmap->fill({20, 20, width - 40, height - 40}, 0xFF0000FF);
  return Texture::fromBitmap(bitmap);
}

using ShapesTest = DisplayTest;

TEST_F(ShapesTest, NineSlicedCornersKeepTheirSizeHoweverScaled) {
  const auto image = place(std::make_shared<Image>(rings(60, 60)), 0, 0);
  // The grid leaves margins of 20, which hold the red and green rings. Only the blue centre
  // stretches: at a width of 300 it runs from 20 to 280.
  image->setScale9Grid(Rectangle{20, 20, 20, 20});
  image->setWidth(300);
  // The height becomes 3 * 60 = 180, so row 179 is the last one of the image.
  image->setScaleY(3);
  const auto narrow = place(std::make_shared<Image>(rings(60, 60)), 0, 190);
  narrow->setScale9Grid(Rectangle{20, 20, 20, 20});
  // Two margins of 20 do not fit into 20, so both shrink by half: red to 5, green to 15 and red
  // again to 20, with no centre between them.
  narrow->setWidth(20);
  narrow->setHeight(50);
  frame();
  const auto shown = picture("nine-slice");
  EXPECT_EQ(image->width(), 300);
  const struct {
    int32_t x, y;
    uint32_t color;
  } expected[] = {{9, 90, 0xFFFF0000},   {10, 90, 0xFF00FF00},  {30, 90, 0xFF0000FF},
                  {270, 90, 0xFF0000FF}, {280, 90, 0xFF00FF00}, {290, 90, 0xFFFF0000},
                  {150, 9, 0xFFFF0000},  {150, 10, 0xFF00FF00}, {150, 179, 0xFFFF0000},
                  {4, 215, 0xFFFF0000},  {7, 215, 0xFF00FF00},  {15, 215, 0xFFFF0000}};
  for (const auto& [x, y, color] : expected) EXPECT_EQ(shown->pixel(x, y), color) << x << ", " << y;
}

TEST_F(ShapesTest, TilesRepeatFromTheirStartWhateverTheScale) {
  const auto image = place(std::make_shared<Image>(rings(60, 60)), 0, 0);
  // One tile starts at x = 30 and the pattern goes on to its left as well. The width of 0 leaves
  // the texture's own 60, while the height of 30 squeezes it to half. Column 0 thus shows texture
  // column 30, which is blue, and column 29 shows column 59, which is red.
  image->setTileGrid(Rectangle{30, 0, 0, 30});
  image->setWidth(300);
  image->setHeight(100);
  frame();
  const auto shown = picture("tile-grid");
  EXPECT_EQ(shown->pixel(0, 15), 0xFF0000FF);
  EXPECT_EQ(shown->pixel(29, 15), 0xFFFF0000);
  EXPECT_EQ(shown->pixel(60, 15), 0xFF0000FF);
  EXPECT_EQ(shown->pixel(60, 31), 0xFFFF0000);
  EXPECT_EQ(shown->pixel(299, 15), 0xFF0000FF);
  // A height of 100 is three tiles and 10 rows of a fourth. Row 99 shows about texture row 19,
  // still green, and row 100 lies below the image.
  EXPECT_EQ(shown->pixel(60, 99), 0xFF00FF00);
  EXPECT_EQ(shown->pixel(60, 100), 0xFF000000);
}

TEST_F(ShapesTest, PolygonsAreTriangulatedInEitherWinding) {
  const Polygon star = {{50, 0},   {65, 35}, {100, 50}, {65, 65},
                        {50, 100}, {35, 65}, {0, 50},   {35, 35}};
  Polygon backwards(star.rbegin(), star.rend());
  // Each triangle counts as positive, so one that overlaps another or leaves the outline makes the
  // sum too large instead of cancelling out.
  const auto area = [](const Polygon& polygon) {
    double sum = 0;
    const auto indices = triangulate(polygon);
    for (size_t i = 0; i < indices.size(); i += 3) {
      const Point &a = polygon[indices[i]], &b = polygon[indices[i + 1]],
                  &c = polygon[indices[i + 2]];
      sum += std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
    }
    return sum;
  };
  // The inner square of 30 x 30 has 900, and the four points, 30 wide and 35 high, add 525 each.
  EXPECT_DOUBLE_EQ(area(star), 3000);
  EXPECT_DOUBLE_EQ(area(backwards), 3000);
  // Corners on a straight line and corners told twice cost nothing.
  EXPECT_DOUBLE_EQ(area({{0, 0}, {5, 0}, {10, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 5}}), 100);
  EXPECT_TRUE(triangulate({{0, 0}, {10, 10}}).empty());
  EXPECT_TRUE(triangulate({{0, 0}, {5, 5}, {10, 10}}).empty());

  const auto canvas = place(std::make_shared<Canvas>(), 10, 10);
  canvas->beginFill(0xFFCC00);
  canvas->drawPolygon(star);
  canvas->beginFill(0x00CCFF, 0.5);
  canvas->drawCircle(160, 50, 50);
  canvas->drawEllipse(220, 30, 60, 40);
  canvas->beginFill();
  canvas->drawRectangle(0, 120, 300, 10);
  frame();
  // Shapes of different color and opacity still share one draw call.
  EXPECT_EQ(display->painter().drawCount(), 1);
  const auto shown = picture("canvas");
  // The canvas stands at (10, 10), so this is the star's middle. The next pixel lies within the
  // star's box but outside its outline.
  EXPECT_EQ(shown->pixel(60, 60), 0xFFFFCC00);
  EXPECT_EQ(shown->pixel(15, 15), 0xFF000000);
  // Half of 0x00CCFF over black: 0xCC becomes 0x66 and 0xFF becomes 0x80.
  EXPECT_EQ(shown->pixel(170, 12), 0xFF006680);
  EXPECT_EQ(shown->pixel(122, 12), 0xFF000000);
  canvas->clear();
  EXPECT_EQ(canvas->numChildren(), 0);
}

TEST_F(ShapesTest, ClipsPlayTheirFramesInTime) {
  std::vector<Ptr<Texture>> textures;
  for (int32_t i = 0; i < 3; ++i) textures.push_back(Texture::empty(10, 10));
  const auto clip = std::make_shared<FrameClip>(textures, 10);
  int32_t ends = 0;
  clip->addEventListener(Event::COMPLETE, [&] { ++ends; });
  // 25 steps of one frame each make eight rounds of three, and one frame more.
  for (int32_t i = 0; i < 25; ++i) clip->advanceTime(0.1);
  EXPECT_EQ(clip->currentFrame(), 1);
  EXPECT_EQ(clip->texture(), textures[1]);
  EXPECT_EQ(ends, 8);
  // The clip is 0.1 s into its round of 0.3 s. Another 0.65 s passes two ends in a single step,
  // and both have to be reported.
  clip->advanceTime(0.65);
  EXPECT_EQ(ends, 10);
  clip->setLoop(false);
  clip->rewind();
  // The first step runs past the end and reports it. The second must stay on the last frame and
  // report nothing.
  clip->advanceTime(10);
  clip->advanceTime(10);
  EXPECT_TRUE(clip->isComplete());
  EXPECT_EQ(clip->currentFrame(), 2);
  EXPECT_EQ(ends, 11);
  clip->stop();
  clip->advanceTime(10);
  EXPECT_EQ(clip->currentFrame(), 0);
  clip->play();
  clip->setFps(0);
  clip->advanceTime(10);
  EXPECT_EQ(clip->currentFrame(), 0);
  FrameClip().advanceTime(1);
}

TEST_F(ShapesTest, Sprites3DAreSeenInPerspectiveAndTouchedWhereTheyAreSeen) {
  const auto card = place(std::make_shared<Sprite3D>(), 160, 120);
  card->addChild(std::make_shared<Image>(rings(100, 100)));
  card->setPivotX(50);
  card->setPivotY(50);
  card->setRotationX(std::numbers::pi / 3);
  frame();
  const auto shown = picture("sprite-3d");
  const Rectangle seen = card->bounds();
  // Turned backwards at its lower edge, it is wide above and narrow below.
  EXPECT_LT(seen.height, 60);
  EXPECT_GT(seen.width, 105);
  // A miss is answered by the card's parent, so any other answer counts as a touch.
  const auto touched = [&](double x, double y) {
    return stage().hitTest({x, y}) != card->parent()->self();
  };
  for (int32_t y = 0; y < 240; y += 7) {
    // Adding a half aims at the middle of the pixel, where its color is decided too, so both agree
    // along the slanted edges.
    for (int32_t x = 0; x < 320; x += 7)
      EXPECT_EQ(touched(x + 0.5, y + 0.5), shown->pixel(x, y) != 0xFF000000) << x << ", " << y;
  }
  card->setRotationX(0);
  EXPECT_EQ(card->bounds(), (Rectangle{110, 70, 100, 100}));
}

TEST_F(ShapesTest, FiltersChangeWhatIsUnderThem) {
  stage().setColor(0xFFFFFF);
  const auto add = [&](double x, Ptr<FragmentFilter> filter) {
    const auto image = place(std::make_shared<Image>(rings(60, 60)), x, 40);
    image->setFilter(std::move(filter));
    return image;
  };
  add(10, std::make_shared<BlurFilter>(4, 4));
  add(90, std::make_shared<GlowFilter>(0xFF00FF, 1, 4));
  add(170, std::make_shared<DropShadowFilter>(10));
  const auto colors = std::make_shared<ColorMatrixFilter>();
  const auto last = add(250, colors);
  // Changed after the image was given the filter, the matrix still has to take effect in the next
  // frame.
  colors->adjustSaturation(-1);
  last->setAlpha(0.5);
  frame();
  const int32_t drawn = display->painter().drawCount();
  const auto shown = picture("filters");
  // Three pixels left of the image, where only the blur can have put color.
  EXPECT_NE(shown->pixel(7, 70), 0xFFFFFFFF);
  EXPECT_EQ(shown->pixel(120, 70), 0xFF0000FF);
  // Two rows below the image there is only its shadow, which takes white down to about half.
  EXPECT_NEAR(shown->pixel(220, 102) & 0xFF, 0x80, 1);
  EXPECT_EQ(shown->pixel(171, 41), 0xFFFF0000);
  const uint32_t grey = shown->pixel(255, 70);
  EXPECT_EQ(grey & 0xFF, grey >> 8 & 0xFF);
  // Red turns into a grey of 76, and an alpha of 0.5 mixes it with the white stage to 165.
  EXPECT_EQ(grey & 0xFF, (255 + 76) / 2);
  frame();
  EXPECT_EQ(display->painter().drawCount(), drawn);

  colors->reset();
  // Each row holds four factors and an offset. Here a color channel c becomes 255 - c, so red
  // turns into cyan, and the adjustments by 0 that follow must not alter that.
  colors->concat({-1, 0, 0, 0, 255, 0, -1, 0, 0, 255, 0, 0, -1, 0, 255, 0, 0, 0, 1, 0});
  colors->adjustHue(0);
  colors->adjustContrast(0);
  colors->adjustBrightness(0);
  last->setAlpha(1);
  frame();
  EXPECT_EQ(display->screenshot()->pixel(255, 70), 0xFF00FFFF);
}

}  // namespace
}  // namespace quorral
