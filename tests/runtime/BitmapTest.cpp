/*
 * Checks the pixel buffer: how colors are stored, how areas are copied, blended and given a glow,
 * and how PNG and JPEG data is written and read. Colors go in and out as alpha, red, green and
 * blue in one number, while the memory holds red, green, blue and alpha bytes with the alpha
 * multiplied in. Decoding answers through the queue of deferred calls, so the tests run that queue
 * by hand, and the last test covers the queue itself.
 */
#include "platform/runtime/Bitmap.h"

#include <SDL2/SDL_image.h>
#include <gtest/gtest.h>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Deferred.h"

namespace runtime {
namespace {

constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, HALF_BLUE = 0x800000FF;

TEST(Bitmap, PixelsLieMultipliedAndComeBackPlain) {
  Bitmap bitmap(2, 1);
  // Alpha is 0x80, or 128 of 255, so red 255 is stored as 128 and green 64 as 32. Reading divides
  // again: 32 * 255 / 128 is 63.75, rounded to 64, which is 0x40.
  bitmap.setPixel(1, 0, 0x80FF4000);
  EXPECT_EQ(Bytes(bitmap.data(), bitmap.data() + 8), (Bytes{0, 0, 0, 0, 128, 32, 0, 128}));
  EXPECT_EQ(bitmap.pixel(1, 0), 0x80FF4000);
  // With a width of 2 the last column is 1. Writing beside the picture does nothing, and reading
  // there gives 0.
  bitmap.setPixel(2, 0, RED);
  EXPECT_EQ(bitmap.pixel(2, 0), 0);

  // Without an alpha channel the alpha of a color is replaced by 0xFF and its blue stays whole, so
  // even a fill with 0 gives solid black.
  Bitmap opaque(1, 1, false, HALF_BLUE);
  EXPECT_EQ(opaque.pixel(0, 0), 0xFF0000FF);
  opaque.fill(0);
  EXPECT_EQ(opaque.pixel(0, 0), 0xFF000000);
}

TEST(Bitmap, RefusesSizesThatNoPictureHas) {
  // The last pair is refused for its 67,108,864 pixels, although neither side reaches the 8193 of
  // the pair before it.
  const std::pair<int32_t, int32_t> sizes[] = {{0, 5}, {5, -1}, {8193, 1}, {8192, 8192}};
  for (const auto& [width, height] : sizes) {
    EXPECT_THROW(Bitmap(width, height), std::invalid_argument) << width << " x " << height;
  }
}

// Cutting the area at the source must shift the target by the same amount. For the area at -3, -3
// just the source pixel 0, 0 is left, and it lands at 3, 3 instead of 0, 0. The case with
// INT32_MIN and INT32_MAX makes sure that adding a size to a position doesn't overflow.
TEST(Bitmap, CopiesAreClippedAtBothPictures) {
  const Bitmap source(4, 4, true, RED);
  struct {
    PixelRect area;
    int32_t x, y;
    PixelRect ink;
  } const cases[] = {
      {{0, 0, 4, 4}, 3, 3, {3, 3, 4, 4}},
      {{0, 0, 4, 4}, -2, 6, {0, 6, 2, 2}},
      {{2, 1, 9, 1}, 1, 1, {1, 1, 2, 1}},
      {{-3, -3, 4, 4}, 0, 0, {3, 3, 1, 1}},
      {{-3, 0, 4, 4}, -3, 0, {0, 0, 1, 4}},
      {{0, 0, 4, 4}, 8, 0, {}},
      {{4, 0, 4, 4}, 0, 0, {}},
      {{0, 0, 4, 4}, INT32_MIN, INT32_MAX, {}},
  };
  for (const auto& c : cases) {
    Bitmap target(8, 8);
    target.copy(source, c.area, c.x, c.y);
    EXPECT_EQ(target.inkBox(), c.ink) << c.area.x << " to " << c.x << "," << c.y;
  }
}

TEST(Bitmap, CopyReplacesAndBlendDrawsOver) {
  const Bitmap blue(1, 1, true, HALF_BLUE);
  Bitmap target(2, 1, true, RED);
  target.copy(blue, blue.bounds(), 0, 0);
  target.blend(blue, blue.bounds(), 1, 0);
  EXPECT_EQ(target.pixel(0, 0), HALF_BLUE);
  // Half-transparent blue over solid red leaves 127 of the red and adds 128 of blue, which is 0x7F
  // and 0x80 under full alpha.
  EXPECT_EQ(target.pixel(1, 0), 0xFF7F0080);
}

TEST(Bitmap, CopiesWithinItself) {
  Bitmap bitmap(4, 1);
  for (int32_t x = 0; x < 4; x++) bitmap.setPixel(x, 0, 0xFF000000 | x);
  // Source and target overlap. Going pixel by pixel from the left would carry pixel 0 through the
  // whole row, and pixel 3 would end up as 0 instead of 2.
  bitmap.copy(bitmap, {0, 0, 3, 1}, 1, 0);
  EXPECT_EQ(bitmap.pixel(1, 0), 0xFF000000);
  EXPECT_EQ(bitmap.pixel(3, 0), 0xFF000002);
}

TEST(Bitmap, GlowSpreadsBehindTheShapeWithinItsArea) {
  Bitmap bitmap(11, 11);
  bitmap.setPixel(5, 5, GREEN);
  // A blur of 5 by 3 reaches two columns and one row to each side of the pixel at 5, 5. That is x
  // 3 to 7 and y 4 to 6. The high strength lifts the thin blur to full cover, so that alpha 0.5
  // gives 0x80 even at the corner.
  bitmap.glow({0, 0, 8, 11},
              {.color = 0xFF0000, .alpha = 0.5, .blurX = 5, .blurY = 3, .strength = 99});
  EXPECT_EQ(bitmap.inkBox(), (PixelRect{3, 4, 5, 3}));
  EXPECT_EQ(bitmap.pixel(5, 5), GREEN);
  EXPECT_EQ(bitmap.pixel(3, 4), 0x80FF0000);

  Bitmap soft(5, 1);
  soft.setPixel(2, 0, GREEN);
  // An even width of 4 is spread over five pixels, the two outer ones counting half: 255 / 4 is
  // about 64, and half of it 32.
  soft.glow(soft.bounds(), {.color = 0xFF0000, .blurX = 4, .blurY = 1, .strength = 1});
  EXPECT_EQ(soft.pixel(1, 0) >> 24, 64);
  EXPECT_EQ(soft.pixel(0, 0) >> 24, 32);
}

TEST(Bitmap, PngKeepsPictureAndAlpha) {
  Bitmap bitmap(3, 2, true, HALF_BLUE);
  bitmap.setPixel(2, 1, RED);
  bitmap.setPixel(0, 0, 0);
  const auto decoded = Bitmap::decodeNow(bitmap.encodePng());
  EXPECT_EQ(decoded->bounds(), bitmap.bounds());
  EXPECT_EQ(Bytes(decoded->data(), decoded->data() + decoded->size()),
            Bytes(bitmap.data(), bitmap.data() + bitmap.size()));
}

// The surface borrows the bitmap's memory without copying it, so the bitmap has to live until the
// surface is freed. The const_cast is needed for SDL's signature; saving only reads the pixels.
Bytes jpeg(const Bitmap& bitmap) {
  Bytes file(10'000);
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<uint8_t*>(bitmap.data()), bitmap.width(), bitmap.height(), 32, bitmap.width() * 4,
      SDL_PIXELFORMAT_RGBA32);
  SDL_RWops* output = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
  // The 0 keeps the stream open after saving, because its position is needed next as the length of
  // the file.
  EXPECT_EQ(IMG_SaveJPG_RW(surface, output, 0, 90), 0);
  file.resize(SDL_RWtell(output));
  SDL_RWclose(output);
  SDL_FreeSurface(surface);
  return file;
}

TEST(Bitmap, AnswersADecodedPictureOrNullLater) {
  const Bytes png = Bitmap(20, 10, true, RED).encodePng();
  const Bytes photo = jpeg(Bitmap(20, 10, true, RED));
  const Bytes halfPng(png.begin(), png.begin() + png.size() / 2);
  const Bytes photoHead(photo.begin(), photo.begin() + 30);
  Bytes huge = png;
  // Byte 16 of a PNG is the highest byte of its width, so 20 becomes 2,130,706,452.
  huge[16] = 0x7F;
  struct {
    const char* name;
    Bytes bytes;
    bool decodes;
  } const cases[] = {{"png", png, true},        {"jpeg", photo, true},
                     {"empty", {}, false},      {"text", {'h', 'i'}, false},
                     {"half", halfPng, false},  {"head", photoHead, false},
                     {"too large", huge, false}};
  for (const auto& c : cases) {
    int answers = 0;
    Ptr<Bitmap> answer;
    // The callback refers to variables of this turn of the loop, so the queue has to be run before
    // the turn ends.
    Bitmap::decode(c.bytes, always([&](Ptr<Bitmap> bitmap) {
                     answers++;
                     answer = bitmap;
                   }));
    EXPECT_EQ(answers, 0) << c.name;
    runDeferred();
    EXPECT_EQ(answers, 1) << c.name;
    ASSERT_EQ(answer != nullptr, c.decodes) << c.name;
    if (answer) {
      EXPECT_EQ(answer->width(), 20) << c.name;
      // JPEG doesn't keep colors exactly, so full alpha with a red of at least 0xF0 is enough.
      EXPECT_GT(answer->pixel(10, 5), 0xFFF00000) << c.name;
    }
  }
}

// The first run stops at the exception. The call that threw is gone from the queue, but c is still
// there, and d, deferred while a ran, comes after it.
TEST(Deferred, RunsWhatWasThereAndKeepsTheRestWhenACallThrows) {
  std::string order;
  defer(always([&] {
    order += "a";
    defer(always([&] { order += "d"; }));
  }));
  defer(always([&] { throw std::runtime_error("b"); }));
  defer(always([&] { order += "c"; }));
  EXPECT_THROW(runDeferred(), std::runtime_error);
  EXPECT_EQ(order, "a");
  runDeferred();
  EXPECT_EQ(order, "acd");
}

}  // namespace
}  // namespace runtime
