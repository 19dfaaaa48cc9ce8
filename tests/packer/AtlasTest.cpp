/*
 * Lets packer::makePage lay out plainly filled frames and reads the page back at the places it
 * wrote into them, to check borders, wasted room and the trimming of transparent edges.
 */
#include "packer/Atlas.h"

#include <gmock/gmock.h>

using namespace testing;
using packer::Frame;
using packer::Picture;

namespace {

Frame filled(int32_t width, int32_t height, uint32_t colour) {
  Frame frame;
  frame.picture = Picture(width, height);
  frame.picture.pixels.assign(frame.picture.pixels.size(), colour);
  return frame;
}

TEST(AtlasTest, keepsFramesApartAndTheirEdgesTheirOwn) {
  std::vector<Frame> frames;
  for (int32_t i = 0; i < 60; i++) {
    // Widths run from 5 to 44 and heights from 3 to 52, and each frame has its own colour, so an
    // overlap shows as a wrong pixel.
    frames.push_back(filled(5 + i * 7 % 40, 3 + i * 11 % 50, 0xff000000u + i + 1));
  }
  const Picture page = packer::makePage(frames);

  int64_t area = 0;
  for (const Frame& frame : frames) {
    // The pixel around a filled frame repeats it, so no other frame comes nearer than two pixels.
    for (int32_t y = -1; y <= frame.height; y++) {
      for (int32_t x = -1; x <= frame.width; x++) {
        ASSERT_EQ(page.at(frame.x + x, frame.y + y), frame.picture.pixels[0]);
      }
    }
    area += (frame.width + 2) * (frame.height + 2);
  }
  EXPECT_LT(static_cast<int64_t>(page.width) * page.height, area * 5 / 4);
}

TEST(AtlasTest, trimsWhatCannotBeSeen) {
  std::vector<Frame> frames = {filled(10, 10, 0), filled(10, 10, 0)};
  // One visible pixel remains, so the frame shrinks to 1 by 1 and its trim tells where it was.
  frames[0].picture.at(4, 7) = 0x80400000;
  const Picture page = packer::makePage(frames);
  EXPECT_THAT((std::vector{frames[0].trimX, frames[0].trimY, frames[0].width, frames[0].height}),
              ElementsAre(4, 7, 1, 1));
  EXPECT_EQ(page.at(frames[0].x, frames[0].y), 0x80400000);
  EXPECT_EQ(page.at(frames[0].x + 1, frames[0].y), 0u);
  EXPECT_EQ(frames[1].width, 1);
}

}  // namespace
