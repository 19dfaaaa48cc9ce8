#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"
#include "support/DisplayTest.h"

namespace quorral {
namespace {

using runtime::Bitmap;

class DrawingTest : public DisplayTest {
 protected:
  /// Red and green above blue and white.
  static Ptr<Texture> fourColors(int32_t size = 2) {
    auto bitmap = std::make_shared<Bitmap>(size, size);
    const int32_t half = size / 2;
    bitmap->fill({0, 0, half, half}, 0xFFFF0000);
    bitmap->fill({half, 0, half, half}, 0xFF00FF00);
    bitmap->fill({0, half, half, half}, 0xFF0000FF);
    bitmap->fill({half, half, half, half}, 0xFFFFFFFF);
    return Texture::fromBitmap(bitmap);
  }
};

TEST_F(DrawingTest, QuadsAndImagesLieWhereTheyShould) {
  stage().setColor(0x102030);
  place(std::make_shared<Quad>(40, 30, 0xFF8000), 20, 10);
  const auto image = place(std::make_shared<Image>(fourColors(40)), 100, 100);
  image->setAlpha(0.5);
  const auto group = place(std::make_shared<Sprite>(), 200, 100);
  group->setRotation(std::acos(-1.0) / 2);
  group->setScaleX(2);
  group->addChild(std::make_shared<Image>(fourColors(40)));
  frame();
  const auto shown = picture("quads-and-images");
  EXPECT_EQ(shown->pixel(0, 0), 0xFF102030);
  EXPECT_EQ(shown->pixel(20, 10), 0xFFFF8000);
  EXPECT_EQ(shown->pixel(59, 39), 0xFFFF8000);
  EXPECT_EQ(shown->pixel(60, 39), 0xFF102030);
  EXPECT_EQ(shown->pixel(105, 105), 0xFF881018);
  EXPECT_EQ(shown->pixel(130, 130), 0xFF889098);
  // Turned clockwise: the upper left corner comes to the upper right.
  EXPECT_EQ(shown->pixel(195, 105), 0xFFFF0000);
  EXPECT_EQ(shown->pixel(195, 175), 0xFF00FF00);
  EXPECT_EQ(shown->pixel(165, 105), 0xFF0000FF);
}

TEST_F(DrawingTest, WhatReachesBeyondTheStageEndsAtTheViewPort) {
  stage().setColor(0x102030);
  display->setViewPort({30, 20, 100, 150});
  const auto cover = place(std::make_shared<Quad>(20000, 20000, 0xFF8000), -10000, -10000);
  for (const bool masked : {false, true}) {
    if (masked) cover->setMask(std::make_shared<Quad>(20000, 20000));
    frame();
    const auto shown = display->screenshot();
    for (const auto& [x, y] : {std::pair{30, 20}, {129, 169}})
      EXPECT_EQ(shown->pixel(x, y), 0xFFFF8000) << x << ", " << y << ", masked " << masked;
    for (const auto& [x, y] : {std::pair{29, 20}, {30, 19}, {130, 169}, {129, 170}})
      EXPECT_EQ(shown->pixel(x, y), 0xFF102030) << x << ", " << y << ", masked " << masked;
  }
}

/// An opaque disc on a transparent ground.
Ptr<Texture> disc(int32_t size) {
  auto bitmap = std::make_shared<Bitmap>(size, size);
  for (int32_t y = 0; y < size; ++y) {
    for (int32_t x = 0; x < size; ++x) {
      if (std::hypot(x + 0.5 - size / 2.0, y + 0.5 - size / 2.0) < size / 2.0)
        bitmap->setPixel(x, y, 0xFFFFFFFF);
    }
  }
  return Texture::fromBitmap(bitmap);
}

Ptr<Image> discMask(int32_t size) {
  auto mask = std::make_shared<Image>(disc(size));
  auto style = std::make_shared<MeshStyle>();
  style->alphaThreshold = 0.5;
  mask->setStyle(style);
  return mask;
}

TEST_F(DrawingTest, MasksNestAndLookTheSameInATexture) {
  stage().setColor(0x203040);
  const auto scene = place(std::make_shared<Sprite>(), 0, 0);
  scene->addChild(std::make_shared<Quad>(320, 240, 0x203040));
  // A disc, of which a rectangle leaves the upper half, of which a turned square cuts a corner.
  const auto disc = scene->addChild(std::make_shared<Sprite>());
  disc->setX(60);
  disc->setY(20);
  disc->setMask(discMask(200));
  const auto half = disc->addChild(std::make_shared<Sprite>());
  half->setMask(std::make_shared<Quad>(200, 100));
  const auto corner = half->addChild(std::make_shared<Sprite>());
  const auto square = std::make_shared<Quad>(100, 100);
  square->setX(100);
  square->setRotation(std::acos(-1.0) / 4);
  corner->setMask(square);
  half->addChildAt(std::make_shared<Quad>(200, 200, 0x00FF00), 0);
  corner->addChild(std::make_shared<Quad>(200, 200, 0xFF0000));
  // What follows a mask is not masked.
  disc->addChild(std::make_shared<Quad>(20, 200, 0x0000FF))->setX(90);
  scene->addChild(std::make_shared<Quad>(10, 10, 0xFFFFFF));
  frame();
  const auto shown = picture("masks");
  const struct {
    int32_t x, y;
    uint32_t color;
  } expected[] = {
      {5, 5, 0xFFFFFFFF},     {65, 25, 0xFF203040},  {75, 100, 0xFF00FF00},
      {200, 70, 0xFFFF0000},  {75, 130, 0xFF203040}, {160, 130, 0xFF0000FF},
      {160, 215, 0xFF0000FF}, {250, 60, 0xFF203040}, {230, 100, 0xFF00FF00},
  };
  for (const auto& [x, y, color] : expected) EXPECT_EQ(shown->pixel(x, y), color) << x << ", " << y;

  const auto drawn = display->drawToBitmap(*scene, {0, 0, 320, 240}, 1);
  int32_t different = 0;
  for (int32_t i = 0; i < 320 * 240; ++i)
    different += shown->pixel(i % 320, i / 320) != drawn->pixel(i % 320, i / 320);
  // Edges may fall to the other side.
  EXPECT_LT(different, 50);
}

TEST_F(DrawingTest, AMaskMayStandElsewhereInTheTree) {
  const auto masked = place(std::make_shared<Quad>(100, 100, 0xFF0000), 50, 50);
  masked->setScaleX(2);
  const auto elsewhere = place(std::make_shared<Sprite>(), 100, 0);
  const auto mask = elsewhere->addChild(std::make_shared<Quad>(50, 240));
  masked->setMask(mask);
  frame();
  const auto shown = picture("mask-elsewhere");
  EXPECT_EQ(shown->pixel(99, 100), 0xFF000000);
  EXPECT_EQ(shown->pixel(100, 100), 0xFFFF0000);
  EXPECT_EQ(shown->pixel(149, 100), 0xFFFF0000);
  EXPECT_EQ(shown->pixel(150, 100), 0xFF000000);
  EXPECT_EQ(shown->pixel(120, 10), 0xFF000000);
}

TEST_F(DrawingTest, StylesOffsetAndExchangeColours) {
  const auto image = place(std::make_shared<Image>(fourColors(40)), 0, 0);
  auto style = std::make_shared<MeshStyle>();
  style->swapRedBlue = true;
  style->offset[1] = 0.2F;
  image->setStyle(style);
  const auto faint = place(std::make_shared<Quad>(40, 40, 0x000000), 40, 0);
  faint->setAlpha(0.5);
  faint->setStyle(style);
  frame();
  const auto shown = picture("styles");
  EXPECT_EQ(shown->pixel(5, 5), 0xFF0033FF);
  EXPECT_EQ(shown->pixel(5, 35), 0xFFFF3300);
  EXPECT_EQ(shown->pixel(50, 5), 0xFF001A00);
}

TEST_F(DrawingTest, EachBlendModeMixesAsNamed) {
  stage().setColor(0x804020);
  const struct {
    const char* mode;
    uint32_t result;
  } expected[] = {{"normal", 0xFF606050}, {"none", 0xFF204040}, {"add", 0xFFA08060}};
  int32_t x = 0;
  for (const auto& [mode, _] : expected) {
    const auto quad = place(std::make_shared<Quad>(10, 10, 0x408080), x, 0);
    quad->setAlpha(0.5);
    quad->setBlendMode(mode);
    x += 10;
  }
  frame();
  const auto shown = display->screenshot();
  x = 0;
  for (const auto& [mode, result] : expected) {
    EXPECT_EQ(shown->pixel(x + 5, 5), result) << mode;
    x += 10;
  }
}

TEST_F(DrawingTest, OneDrawCallForAllThatSharesTextureStyleAndMode) {
  const auto texture = fourColors(40);
  const auto region = Texture::region(texture, {0, 0, 20, 20});
  for (int32_t i = 0; i < 100; ++i) {
    const auto image = place(std::make_shared<Image>(i % 2 ? texture : region), i, i);
    image->setRotation(i);
    image->setAlpha(0.5);
  }
  frame();
  EXPECT_EQ(display->painter().drawCount(), 1);
  place(std::make_shared<Quad>(5, 5), 0, 0);
  place(std::make_shared<Image>(texture), 0, 0)->setBlendMode("add");
  frame();
  EXPECT_EQ(display->painter().drawCount(), 3);
}

TEST_F(DrawingTest, UnchangedFramesAreNotDrawnWhenAsked) {
  const auto quad = place(std::make_shared<Quad>(5, 5), 0, 0);
  display->setSkipUnchangedFrames(true);
  frame();
  const int32_t drawn = display->numFramesDrawn();
  frame();
  EXPECT_EQ(display->numFramesDrawn(), drawn);
  quad->setX(3);
  frame();
  EXPECT_EQ(display->numFramesDrawn(), drawn + 1);
}

TEST_F(DrawingTest, ALostContextBringsEverythingBack) {
  place(std::make_shared<Image>(fourColors(40)), 0, 0);
  const auto target = Texture::target(10, 10);
  const auto paint = [this, target] {
    Quad quad(10, 10, 0x00FFFF);
    display->painter().beginTarget(*target, {0, 0, 10, 10});
    quad.render(display->painter());
    display->painter().endTarget();
  };
  paint();
  target->setRestore(runtime::always(paint));
  place(std::make_shared<Image>(target), 100, 0);
  frame();
  const auto before = display->screenshot();
  window->renewContext();
  frame();
  const auto after = display->screenshot();
  EXPECT_EQ(before->pixel(105, 5), 0xFF00FFFF);
  EXPECT_TRUE(std::equal(before->data(), before->data() + before->size(), after->data()));
  target->setRestore(nullptr);
}

TEST_F(DrawingTest, SnapshotsLeaveOutWhatIsHidden) {
  const auto group = place(std::make_shared<Sprite>(), 100, 100);
  group->setScaleX(3);
  group->addChild(std::make_shared<Quad>(20, 10, 0xFF0000));
  const auto live = group->addChild(std::make_shared<Quad>(10, 10, 0x00FF00));
  const auto bitmap = display->drawToBitmap(*group, {-2, 0, 22.4, 10}, 2, {live});
  ASSERT_TRUE(bitmap);
  EXPECT_TRUE(live->visible());
  EXPECT_EQ(bitmap->width(), 44);
  EXPECT_EQ(bitmap->height(), 20);
  EXPECT_EQ(bitmap->pixel(3, 0), 0u);
  EXPECT_EQ(bitmap->pixel(4, 0), 0xFFFF0000);
  EXPECT_FALSE(display->drawToBitmap(*group, {0, 0, 0, 10}, 2));
  EXPECT_FALSE(display->drawToTexture(*group, {0, 0, 10, 0.1}, 2));
}

}  // namespace
}  // namespace quorral
