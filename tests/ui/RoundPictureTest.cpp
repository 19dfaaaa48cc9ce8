#include <gtest/gtest.h>

#include "platform/runtime/Bitmap.h"
#include "ui/kit/RoundPicture.h"

namespace {

TEST(RoundPicture, KeepsTheMiddleOfAWidePictureInsideALine) {
  const auto wide = std::make_shared<runtime::Bitmap>(300, 100, false, 0xFFFF0000);
  wide->fill({100, 0, 100, 100}, 0xFF00FF00);
  const auto round = yolkmote::roundPicture(quorral::Texture::fromBitmap(wide))->bitmap();
  EXPECT_EQ(round->bounds(), (runtime::PixelRect{0, 0, 100, 100}));
  EXPECT_EQ(round->pixel(10, 50), 0xFF00FF00);
  EXPECT_EQ(round->pixel(5, 50), 0xFF4A3328);
  EXPECT_EQ(round->pixel(10, 10), 0u);
}

}  // namespace
