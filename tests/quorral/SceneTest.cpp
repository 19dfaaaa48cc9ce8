#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/display/Canvas.h"
#include "platform/quorral/display/Image.h"
#include "platform/quorral/text/TextField.h"
#include "platform/runtime/Files.h"
#include "platform/skeleton/SkeletonAnimation.h"
#include "platform/skeleton/SkeletonBinary.h"
#include "platform/tolvane/controls/List.h"
#include "support/DisplayTest.h"
#include "support/SystemFaces.h"

namespace quorral {
namespace {

constexpr uint32_t GROUND = 0xFFF6E3, INK = 0x4A3328;

runtime::Bytes packed(const std::string& name) {
  return runtime::Folder("build/package", runtime::Folder::Access::ReadOnly).read(name).value();
}

Ptr<Texture> texture(const std::string& name) {
  return Texture::fromBitmap(runtime::Bitmap::decodeNow(packed(name)));
}

Ptr<TextField> label(double width, double height, const std::string& text, double size) {
  return std::make_shared<TextField>(width, height, text,
                                     std::make_shared<TextFormat>("round", size, INK));
}

template <class T>
Ptr<T> at(double x, double y, Ptr<T> object) {
  object->setX(x);
  object->setY(y);
  return object;
}

class UtensilRow : public tolvane::ListItemRenderer {
 protected:
  void initialize() override {
    addChild(std::make_shared<Quad>(280, 56, 0xFFE2A8));
    picture_ = addChild(at(5, 5, std::make_shared<Image>()));
    name_ = addChild(at(65, 9, label(210, 40, "", 20)));
  }
  void commitData() override {
    picture_->setTexture(data()["picture"].as<Texture>());
    picture_->setWidth(48);
    picture_->setHeight(48);
    name_->setText(data()["name"].asText());
  }

 private:
  Ptr<Image> picture_;
  Ptr<TextField> name_;
};

/// All that a screen is made of, at once and on the game's own pictures.
class SceneTest : public DisplayTest {
 protected:
  SceneTest() : DisplayTest(640, 480) { useSystemFaces(); }

  /// A round window onto a room, over it a turned banner, and on that a patterned disc.
  Ptr<Sprite> roomWindow() {
    auto room = std::make_shared<Sprite>();
    room->addChild(std::make_shared<Image>(texture("rsrc/room/1/room-1-bg.png")))->setWidth(260);
    room->getChildAt(0)->setHeight(420);
    room->setMask(circle(130, 130, 130));
    const auto banner = room->addChild(std::make_shared<Sprite>());
    banner->addChild(std::make_shared<Quad>(260, 260, 0xF0705A));
    const auto strip = at(0, 60, std::make_shared<Quad>(400, 70));
    strip->setRotation(0.4);
    banner->setMask(strip);
    const auto disc = banner->addChild(std::make_shared<Sprite>());
    disc->addChild(std::make_shared<Quad>(260, 260, 0xFFFFFF));
    disc->setMask(circle(130, 145, 50));
    return room;
  }
  static Ptr<Canvas> circle(double x, double y, double radius) {
    auto circle = std::make_shared<Canvas>();
    circle->beginFill(0xFFFFFF);
    circle->drawCircle(x, y, radius);
    return circle;
  }

  Ptr<tolvane::List> utensils() {
    const auto records = std::make_shared<tolvane::ListCollection>();
    const char* names[] = {"レシピ本", "おたま", "時計", "電子レンジ", "タイマー"};
    for (int32_t i = 0; i < 20; ++i) {
      const int32_t kind = i % 5;
      records->data().push_back(Value::Map{
          {"name", std::to_string(i + 1) + " " + names[kind]},
          {"picture", texture("rsrc/utensil/utensil-" + std::to_string(kind + 1) + ".png")}});
    }
    auto list = std::make_shared<tolvane::List>();
    list->setWidth(280);
    list->setHeight(200);
    list->setItemRendererFactory([] { return std::make_shared<UtensilRow>(); });
    list->setDataProvider(records);
    return list;
  }

  Ptr<skeleton::SkeletonAnimation> creature() {
    const std::string name = "rsrc/yolkmote/3/yolkmote-3-manually_spine";
    const runtime::Bytes text = packed(name + ".atlas");
    const auto atlas = std::make_shared<skeleton::Atlas>(std::string(text.begin(), text.end()));
    atlas->pages()[0]->texture = texture(name + ".png");
    const auto data =
        skeleton::SkeletonBinary(std::make_shared<skeleton::AtlasAttachmentLoader>(atlas))
            .readSkeletonData(packed(name + ".skel"));
    auto creature = std::make_shared<skeleton::SkeletonAnimation>(
        data, std::make_shared<skeleton::AnimationStateData>(data));
    creature->state().setAnimation(0, data->animations.at(0)->name(), true);
    display->juggler().add(creature);
    return creature;
  }
};

TEST_F(SceneTest, MasksTextListSkeletonAndTweenTogether) {
  stage().setColor(GROUND);
  stage().addChild(at(20, 20, roomWindow()));

  const auto sign = stage().addChild(at(310, 20, std::make_shared<Image>()));
  sign->setTexture(texture("assets/assets-mat1.png"));
  sign->setScale9Grid(Rectangle{31, 30, 572, 2});
  sign->setWidth(310);
  sign->setHeight(110);
  stage().addChild(
      at(330, 35, label(270, 80, "たまご焼きができました！\n卵が「こんにちは」。", 20)));

  const auto list = stage().addChild(at(325, 150, utensils()));
  const auto shown = stage().addChild(at(150, 440, creature()));
  shown->setScaleX(0.5);
  shown->setScaleY(0.5);

  const auto book = stage().addChild(
      at(330, 400, std::make_shared<Image>(texture("rsrc/utensil/utensil-1.png"))));
  book->alignPivot();
  const auto tween = std::make_shared<Tween>(book, 2, "linear");
  tween->moveTo(600, 420);
  tween->animate("rotation", 2);
  display->juggler().add(tween);
  frame();
  const auto before = display->screenshot();
  drag(450, 330, 450, 190);
  run(1 - 10.0 / 60);

  const auto after = picture("scene");
  const struct {
    const char* what;
    int32_t x, y;
    uint32_t color;
  } expected[] = {{"beside the window", 30, 30, GROUND},
                  {"the banner", 60, 130, 0xF0705A},
                  {"the disc on it", 150, 165, 0xFFFFFF},
                  {"beside the sign's corner", 312, 22, GROUND},
                  {"below the list", 460, 352, GROUND}};
  for (const auto& [what, x, y, color] : expected)
    EXPECT_EQ(after->pixel(x, y), 0xFF000000 | color) << what;
  EXPECT_GT(list->verticalScrollPosition(), 100);
  EXPECT_NEAR(book->x(), 465, 5);
  int32_t moved = 0;
  for (int32_t i = 0; i < 200 * 150; ++i)
    moved +=
        before->pixel(50 + i % 200, 310 + i / 200) != after->pixel(50 + i % 200, 310 + i / 200);
  EXPECT_GT(moved, 500) << "the creature";
}

}  // namespace
}  // namespace quorral
