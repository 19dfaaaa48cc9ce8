/*
 * Checks the pixels and children that ImageUtil makes from sprites and bitmaps. One test flattens
 * a sprite while its dynamic children stay live objects, the other draws a two-coloured outline
 * around a small dot.
 */
#include "engine/ImageUtil.h"

#include "platform/quorral/display/Quad.h"
#include "support/DisplayTest.h"

namespace yolkmote {
namespace {

using quorral::Quad;
using quorral::Sprite;

struct ImageUtilTest : DisplayTest {
  Ptr<Quad> add(const Ptr<Sprite>& parent, double x, uint32_t color) {
    const auto quad = parent->addChild(std::make_shared<Quad>(20, 20, color));
    quad->setX(x);
    return quad;
  }
  Ptr<Sprite> sprite = std::make_shared<Sprite>();
};

TEST_F(ImageUtilTest, LiveObjectsMoveOntoThePicture) {
  stage().addChild(sprite);
  sprite->setX(10);
  add(sprite, 0, 0xFF0000);
  const auto group = sprite->addChild(std::make_shared<Sprite>());
  group->setX(30);
  const auto live = add(group, 5, 0x00FF00), hidden = add(group, 50, 0x0000FF);
  live->setDynamic(true);
  hidden->setDynamic(true);
  hidden->setVisible(false);
  const auto picture = ImageUtil::convertToTexture(sprite);
  EXPECT_EQ(picture->getChildAt(0)->width(), 320);
  EXPECT_EQ(picture->getChildAt(1), live);
  // The live quad keeps its place on the stage under its new parent: 10 + 30 + 5 = 45.
  EXPECT_EQ(live->x(), 45);
  EXPECT_FALSE(hidden->visible());

  // With the sprite off the stage, the second round shows that the picture can be restored after
  // its textures were lost. Red covers 10 to 30 and green 45 to 65; the hidden quad would have
  // begun at 90, so 100 is empty.
  sprite->removeFromParent();
  for (const bool contextWasLost : {false, true}) {
    if (contextWasLost) quorral::Texture::restoreAll();
    const auto pixels = ImageUtil::copyAsBitmapData(*picture);
    EXPECT_EQ(pixels->pixel(15, 5), 0xFFFF0000) << contextWasLost;
    EXPECT_EQ(pixels->pixel(50, 5), 0xFF00FF00);
    EXPECT_EQ(pixels->pixel(100, 5), 0u);
  }
}

TEST_F(ImageUtilTest, OutlinesHaveAnInnerAndAnOuterRim) {
  runtime::Bitmap dot(61, 61);
  dot.fill({28, 28, 5, 5}, 0xFF000000);
  const auto outlined = ImageUtil::makeOutlineFilterBitmapData(dot, 0xFF0000, 1, 8, 10);
  EXPECT_EQ(outlined->width(), 61);
  EXPECT_EQ(outlined->pixel(30, 30), 0xFF000000);
  // The dot begins at 28, so 25 lies three pixels outside it, in the white inner rim, and 22 lies
  // six outside, in the red one. The mask there leaves the alpha open.
  EXPECT_EQ(outlined->pixel(30, 25), 0xFFFFFFFF);
  EXPECT_EQ(outlined->pixel(30, 22) & 0xFFFFFF, 0xFF0000u);
  EXPECT_EQ(outlined->pixel(0, 0), 0u);
}

}  // namespace
}  // namespace yolkmote
