/*
 * Puts text inputs, a text area, buttons, sliders and lists into the popup container and checks
 * the look the styles give them. The controls get their sizes, texts and scene marks first, then
 * frames run so that styles and thumb pictures can arrive. A picture is taken before the
 * expectations on size, skin and text. At the end the test uses the keyboard focus left on one
 * input to see where the back key goes.
 */
#include "engine/ControlStyles.h"

#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/Slider.h"
#include "platform/tolvane/controls/TextArea.h"
#include "support/EngineTest.h"
#include "support/Pictures.h"
#include "ui/kit/Lists.h"

namespace yolkmote {
namespace {

using quorral::Quad;

struct ControlStylesTest : EngineTest {
  // A width or height of 0 means "not given": the setter is skipped and the style decides. The
  // input made at 40, 40 ends as 180 x 50, the one given 300 x 60 keeps it.
  template <class T>
  Ptr<T> make(double x, double y, double width = 0, double height = 0) {
    const auto control = std::make_shared<T>();
    control->setX(x);
    control->setY(y);
    if (width > 0) control->setWidth(width);
    if (height > 0) control->setHeight(height);
    return Engine::getPopupContainer()->addChild(control);
  }
};

TEST_F(ControlStylesTest, ControlsHaveTheLookOfTheGame) {
  Engine::getPopupContainer()->addChild(std::make_shared<Quad>(640, 1136, 0xE8D8B0));
  const auto input = make<tolvane::TextInput>(40, 40);
  const auto wide = make<tolvane::TextInput>(260, 40, 300, 60);
  const auto area = make<tolvane::TextArea>(40, 120, 520, 120);
  area->setText("とても長い文章をいくつもの行に分けて書くことができます。");
  const auto unsized = make<tolvane::Button>(40, 260);
  unsized->setLabel("Label");
  const auto sized = make<tolvane::Button>(260, 260, 120, 40);
  sized->setLabel("Label");
  const auto volume = make<tolvane::Slider>(40, 340, 500);
  volume->setValue(0.6);
  const auto light = make<tolvane::Slider>(40, 420, 500);
  light->userObject()[controlStyles::SCENE] = controlStyles::AR_SCENE;
  light->setValue(0.3);
  const auto upright = make<tolvane::Slider>(580, 320, 0, 160);
  upright->setDirection(tolvane::Slider::VERTICAL);

  tolvane::Value::List records;
  for (int32_t i = 0; i < 40; ++i) records.push_back("Row " + std::to_string(i));
  for (const bool isAr : {false, true}) {
    const auto list = make<tolvane::List>(isAr ? 340 : 40, 520, 260, 400);
    list->setDataProvider(std::make_shared<tolvane::ListCollection>(records));
    setupScroller(*list, isAr ? controlStyles::AR_SCENE : "");
  }
  const auto isDressed = [](const tolvane::Slider& slider) {
    return std::dynamic_pointer_cast<quorral::Image>(slider.thumb()->defaultSkin()) != nullptr;
  };
  run(0.1);
  // Thumb pictures may come late. The bound of 500 frames makes a missing one fail below instead
  // of hanging the test.
  for (int32_t i = 0; i < 500 && !(isDressed(*volume) && isDressed(*light)); ++i) frame();
  input->setText("たまご");
  wide->setFocus();
  runtime::InputEvent typed{.type = runtime::InputEvent::TEXT};
  typed.text = "なまえ";
  window->push(typed);
  run(0.1);
  takePicture("control-styles");

  EXPECT_EQ(input->size(), (tolvane::Size{180, 50}));
  EXPECT_EQ(wide->size(), (tolvane::Size{300, 60}));
  EXPECT_EQ(wide->text(), "なまえ");
  EXPECT_FALSE(unsized->defaultSkin());
  EXPECT_EQ(unsized->scaleWhenDown(), 1.1);
  EXPECT_TRUE(sized->defaultSkin());
  EXPECT_TRUE(isDressed(*volume) && isDressed(*light));
  EXPECT_FALSE(isDressed(*upright));

  // The back key closes the keyboard and nothing else.
  int32_t backs = 0;
  Engine::setHardwareBackKeyFunction(always([&] { ++backs; }));
  // The first press takes the focus and leaves backs at 0. The second finds no focus to take, so
  // it reaches the function and backs is 1.
  for (int32_t time = 0; time < 2; ++time) {
    window->push({.type = runtime::InputEvent::KEY_DOWN, .key = runtime::keys::BACK});
    frame();
    EXPECT_FALSE(wide->hasFocus());
    EXPECT_EQ(backs, time);
  }
}

}  // namespace
}  // namespace yolkmote
