/*
 * Checks a picture cut to a circle with a line around it, and the loading of such pictures from
 * encoded bytes, where equal bytes share one texture.
 */
#include "ui/kit/RoundPicture.h"

#include "platform/runtime/Bitmap.h"
#include "support/EngineTest.h"

namespace {

TEST(RoundPicture, KeepsTheMiddleOfAWidePictureInsideALine) {
  const auto wide = std::make_shared<runtime::Bitmap>(300, 100, false, 0xFFFF0000);
  wide->fill({100, 0, 100, 100}, 0xFF00FF00);
  const auto round = yolkmote::roundPicture(quorral::Texture::fromBitmap(wide))->bitmap();
  EXPECT_EQ(round->bounds(), (runtime::PixelRect{0, 0, 100, 100}));
  EXPECT_EQ(round->pixel(10, 50), 0xFF00FF00);
  // Measured from the centre at (50, 50), this pixel is 45 away and on the line, (10, 50) is 40
  // away and inside, and (10, 10) is about 57 away and transparent.
  EXPECT_EQ(round->pixel(5, 50), 0xFF4A3328);
  EXPECT_EQ(round->pixel(10, 10), 0u);
}

using RoundPictures = EngineTest;

TEST_F(RoundPictures, AFileIsDecodedOnceForAllWhoShowIt) {
  const runtime::Bytes file = runtime::Bitmap(4, 4).encodePng(),
                       other = runtime::Bitmap(6, 6).encodePng();
  std::vector<runtime::Ptr<quorral::Texture>> shown;
  const auto load = [&](const runtime::Bytes& picture) {
    yolkmote::loadRoundPicture(
        picture, runtime::always([&](const auto& texture) { shown.push_back(texture); }));
  };
  load(file);
  // This request comes before the first is delivered, the third one after it. Both must get the
  // same texture.
  load(file);
  run(0.1);
  load(file);
  load(other);
  run(0.1);
  ASSERT_EQ(shown.size(), 4u);
  EXPECT_TRUE(shown[0] && shown[0] == shown[1] && shown[1] == shown[2]);
  EXPECT_EQ(shown[3]->width(), 6);
}

}  // namespace
