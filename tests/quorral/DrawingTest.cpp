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
  template <class T>
  Ptr<T> place(Ptr<T> object, double x, double y) {
    object->setX(x);
    object->setY(y);
    return stage().addChild(object);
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

}  // namespace
}  // namespace quorral
