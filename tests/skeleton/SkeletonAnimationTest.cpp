/*
 * Shows skeletons on a real stage and checks the pixels, the bounds and the life of the display
 * object. A fixture paints a small atlas, and show sends a description through the writer and the
 * reader, then puts the result on the stage and into the juggler. From there on, run drives the
 * animation, while frame merely draws; a manual time needs neither.
 */
#include "platform/skeleton/SkeletonAnimation.h"

#include "Model.h"
#include "platform/quorral/textures/Texture.h"
#include "support/DisplayTest.h"

namespace {

constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF, GROUND = 0xFF202020;

class SkeletonAnimationTest : public DisplayTest {
 protected:
  SkeletonAnimationTest() {
    // A flag, red above blue, and the same again lying on its side; a green square beside them.
    auto bitmap = std::make_shared<runtime::Bitmap>(64, 64);
    bitmap->fill({0, 0, 20, 10}, RED);
    bitmap->fill({0, 10, 20, 10}, BLUE);
    bitmap->fill({24, 0, 10, 20}, RED);
    bitmap->fill({34, 0, 10, 20}, BLUE);
    bitmap->fill({0, 30, 10, 10}, GREEN);
    const auto atlas = std::make_shared<Atlas>(
        "page.png\nsize: 64,64\n"
        "flag\n  rotate: false\n  xy: 0, 0\n  size: 20, 20\n"
        "lying\n  rotate: true\n  xy: 24, 0\n  size: 20, 20\n"
        "green\n  xy: 0, 30\n  size: 10, 10\n");
    // The atlas text only names its page; the picture is attached here by hand.
    atlas->pages()[0]->texture = quorral::Texture::fromBitmap(bitmap);
    loader_ = std::make_shared<AtlasAttachmentLoader>(atlas);
    stage().setColor(GROUND);
  }
  ~SkeletonAnimationTest() override { loader_ = nullptr; }

  Ptr<SkeletonAnimation> show(const std::string& description) {
    const Ptr<SkeletonData> data = SkeletonBinary(loader_).readSkeletonData(
        writeSkeleton(runtime::parseJson(description), [](const std::string&) {
          // The size holds for every name, so "green", only 10 wide on the page, is drawn 20 by
          // 20.
          return Size{20, 20};
        }));
    auto shown =
        std::make_shared<SkeletonAnimation>(data, std::make_shared<AnimationStateData>(data));
    // The skeleton's origin lies at (100, 100) on the stage, to which the pixel checks below add
    // their places.
    shown->setX(100);
    shown->setY(100);
    stage().addChild(shown);
    display->juggler().add(shown);
    return shown;
  }

 private:
  Ptr<AttachmentLoader> loader_;
};

TEST_F(SkeletonAnimationTest, DrawsWhatItPlays) {
  const auto shown = show(R"({"bones": [{"name": "root"},
      {"name": "stick", "parent": "root"}, {"name": "tip", "parent": "stick", "x": 80}],
    "slots": [
      {"name": "flag", "bone": "stick", "attachments": {"flag": {"x": 40, "scaleX": 4, "type": "mesh",
       "bones": ["stick", "tip"], "columns": 12}}},
      {"name": "lying", "bone": "root", "attachments": {"lying": {"y": 60}}},
      {"name": "green", "bone": "root", "blend": "additive", "attachments": {"green": {"y": 70}}}],
    "animations": {"wave": {"bones": {"tip": {"translate": [[0, 0, 0], [1, 0, -40]]}}}}})");
  frame();
  auto picture = this->picture("skeleton-still");
  // The flag is stretched to 80 by 20 and covers x from 100 to 180 and y from 90 to 110, red above
  // 100 and blue below.
  EXPECT_EQ(picture->pixel(105, 95), RED);
  EXPECT_EQ(picture->pixel(175, 105), BLUE);
  EXPECT_EQ(picture->pixel(185, 105), GROUND);
  EXPECT_EQ(picture->pixel(100, 155), RED);
  // "lying" reaches from 150 to 170 with blue from 160 on, and "green" from 160 to 180, so they
  // overlap here.
  EXPECT_EQ(picture->pixel(100, 162), 0xFF00FFFF);  // The green is added to the blue.
  EXPECT_NEAR(shown->bounds().right(), 180, 0.01);
  EXPECT_NEAR(shown->bounds().bottom(), 180, 0.01);

  shown->state().setAnimation(0, "wave", false);
  // A little longer than the animation, so the last key is reached and held.
  run(1.1);
  picture = this->picture("skeleton-waving");
  // The mesh hangs on both bones: the end at the stick stays, while the end at the tip has gone up
  // by 40.
  EXPECT_EQ(picture->pixel(105, 95), RED);
  EXPECT_EQ(picture->pixel(175, 55), RED);
  EXPECT_EQ(picture->pixel(175, 105), GROUND);
}

TEST_F(SkeletonAnimationTest, MayBeDisposedByItsOwnAnimation) {
  const auto shown =
      show(R"({"bones": [{"name": "root"}], "slots": [{"name": "flag", "bone": "root"}],
    "animations": {"vanish": {"bones": {"root": {"rotate": [[0, 0], [0.1, 90]]}}}}})");
  // The object is disposed while the juggler is still advancing it. The pointer held by the test
  // keeps it alive, so it can be asked afterwards.
  shown->state().setAnimation(0, "vanish", false)->onComplete([&] { shown->dispose(); });
  run(0.5);
  EXPECT_TRUE(shown->isDisposed());
  EXPECT_EQ(stage().numChildren(), 0);
}

TEST_F(SkeletonAnimationTest, ShowsTheManualPoseAtOnce) {
  const auto shown = show(R"({"bones": [{"name": "root"}],
    "animations": {"turn": {"bones": {"root": {"translate": [[0, 0, 0], [2, 100, 0]]}}}}})");
  shown->state().setManualAnimation(shown->skeleton().data().findAnimation("turn"));
  // Half of two seconds. No frame is run, so setting the time must itself update the world places.
  // These are in the skeleton's own space, without the 100 of the stage.
  shown->setManualTime(1);
  EXPECT_PLACE(*shown->skeleton().findBone("root"), 50, 0);
}

}  // namespace
