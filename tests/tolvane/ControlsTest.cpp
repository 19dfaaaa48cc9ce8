#include "platform/runtime/Window.h"
#include "platform/tolvane/controls/Check.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/Radio.h"
#include "platform/tolvane/controls/Slider.h"
#include "platform/tolvane/controls/TextArea.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "platform/tolvane/core/ToggleGroup.h"
#include "support/DisplayTest.h"

namespace tolvane {
namespace {

using quorral::Quad;
using runtime::InputEvent;

class ControlsTest : public DisplayTest {
 protected:
  template <class T>
  Ptr<T> make(double x, double y, double width, double height) {
    const auto control = place(std::make_shared<T>(), x, y);
    control->setWidth(width);
    control->setHeight(height);
    return control;
  }
  void type(const std::string& text) {
    window->push({.type = InputEvent::TEXT, .text = text});
    frame();
  }
};

TEST_F(ControlsTest, AButtonShowsItsStateAndTellsOfATap) {
  const auto button = make<Button>(20, 20, 100, 40);
  button->setDefaultSkin(std::make_shared<Quad>(10, 10, 0x3060C0));
  button->setSkinForState(Button::DOWN, std::make_shared<Quad>(10, 10, 0xC06030));
  button->setSkinForState(Button::DISABLED, std::make_shared<Quad>(10, 10, 0x808080));
  button->setLabel("押す");
  button->labelFormat()->setColor(0xFFFFFF);
  button->setScaleWhenDown(1.2);
  int32_t taps = 0;
  stage().addEventListener(Event::TRIGGERED, [&] { ++taps; });
  frame();
  EXPECT_EQ(picture("button-up")->pixel(25, 25), 0xFF3060C0);
  press(60, 40);
  EXPECT_EQ(picture("button-down")->pixel(12, 18), 0xFFC06030);
  move(60, 160);
  EXPECT_EQ(button->currentState(), Button::UP);
  move(60, 50);
  release(60, 50);
  EXPECT_EQ(taps, 1);
  drag(60, 40, 60, 200);
  EXPECT_EQ(taps, 1);
  button->setEnabled(false);
  tap(60, 40);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(picture("button-disabled")->pixel(25, 25), 0xFF808080);
}

TEST_F(ControlsTest, OfAGroupExactlyOneIsSelected) {
  const auto group = std::make_shared<ToggleGroup>();
  std::vector<Ptr<Radio>> radios;
  for (int32_t i = 0; i < 3; ++i) {
    radios.push_back(place(std::make_shared<Radio>(), 20, 20 + 40 * i));
    radios.back()->setLabel("Radio " + std::to_string(i));
    radios.back()->labelFormat()->setColor(0xFFFFFF);
    group->addItem(radios.back());
  }
  EXPECT_EQ(group->selectedIndex(), 0);
  frame();
  picture("radios");

  std::vector<std::string> told;
  radios[1]->addEventListener(Event::TRIGGERED, [&] {
    told.push_back("triggered while " + std::to_string(group->selectedIndex()));
  });
  group->addEventListener(Event::CHANGE,
                          [&] { told.push_back("now " + std::to_string(group->selectedIndex())); });
  tap(30, 70);
  tap(30, 70);
  EXPECT_EQ(told, (std::vector<std::string>{"triggered while 0", "now 1", "triggered while 1"}));
  radios[1]->setIsSelected(false);
  EXPECT_EQ(group->selectedIndex(), 1);
  radios[1]->dispose();
  EXPECT_EQ(group->selectedItem(), radios[2]);
}

TEST_F(ControlsTest, ASliderFollowsTheFingerAndHoldsTheListAroundIt) {
  const auto slider = make<Slider>(20, 20, 224, 30);
  slider->setTrackLayoutMode("split");
  slider->setMaximum(10);
  slider->setStep(1);
  frame();
  tap(132, 35);
  EXPECT_EQ(slider->value(), 5);
  press(132, 35);
  move(190, 100);
  EXPECT_EQ(slider->value(), 8);
  picture("slider");
  release(400, 35);
  EXPECT_EQ(slider->value(), 10);
}

TEST_F(ControlsTest, AScrollBarShowsAndMovesTheList) {
  stage().setColor(0xF0E8D8);
  const auto list = make<List>(20, 20, 200, 200);
  list->setVerticalScrollBarFactory([] {
    auto bar = std::make_shared<ScrollBar>();
    bar->setWidth(10);
    return bar;
  });
  list->setScrollBarDisplayMode("fixed");
  list->setInteractionMode("touchAndScrollBars");
  Value::List records;
  for (int32_t i = 0; i < 100; ++i) records.push_back("Row " + std::to_string(i));
  list->setDataProvider(std::make_shared<ListCollection>(records));
  frame();
  picture("scroll-bar");
  EXPECT_EQ(list->rows().front()->width(), 190);
  drag(215, 25, 215, 300);
  run(0.5);
  EXPECT_EQ(list->verticalScrollPosition(), list->maxVerticalScrollPosition());
  EXPECT_EQ(list->rows().back()->data().asText(), "Row 99");
}

TEST_F(ControlsTest, TextIsTypedWithTheSystemsEntry) {
  const auto input = make<TextInput>(20, 20, 200, 50);
  input->setBackgroundSkin(std::make_shared<Quad>(10, 10, 0xFFFFFF));
  input->editor()->format()->setSize(24);
  input->setMaxChars(8);
  std::vector<std::string> told;
  for (const char* event :
       {TextEditor::SOFT_KEYBOARD_ACTIVATE, TextEditor::SOFT_KEYBOARD_DEACTIVATE})
    input->addEventListener(event, [&, event] { told.push_back(event); });
  int32_t changes = 0;
  input->addEventListener(Event::CHANGE, [&] { ++changes; });
  type("unheard");
  EXPECT_EQ(input->text(), "");

  tap(100, 40);
  ASSERT_TRUE(input->hasFocus());
  window->push({.type = InputEvent::TEXT_EDIT, .text = "たま"});
  frame();
  EXPECT_EQ(input->text(), "たま");
  type("卵たまご");
  key(runtime::keys::LEFT);
  key(runtime::keys::BACKSPACE);
  type("𠮷x");
  picture("text-input");
  EXPECT_EQ(input->text(), "卵た𠮷xご");
  type("123456");
  EXPECT_EQ(input->text(), "卵た𠮷x12ご");
  EXPECT_EQ(changes, 5);

  tap(100, 200);
  EXPECT_FALSE(input->hasFocus());
  EXPECT_EQ(told.size(), 2);

  input->setText("");
  input->setRestrictTo("0-9");
  input->setDisplayAsPassword(true);
  input->setFocus();
  type("a1b2");
  EXPECT_EQ(input->text(), "12");
  picture("text-input-password");
  input->dispose();
  EXPECT_EQ(TextEditor::focused(), nullptr);
}

TEST_F(ControlsTest, WhatIsStillComposedBelongsToTheText) {
  const auto input = make<TextInput>(20, 20, 200, 50);
  input->setMaxChars(5);
  int32_t changes = 0;
  input->addEventListener(Event::CHANGE, [&] { ++changes; });
  const struct {
    const char *allowed, *composed, *meanwhile, *taken;
  } cases[] = {{"", "たま", "aたまb", "aたまb"},
               {"", "たまごやき", "aたまごやきb", "aたまごb"},
               {"", "ｅｇｇ", "aｅｇｇb", "aｅｇｇb"},
               {"a-z", "ｅｇｇ", "aeggb", "aeggb"},
               {"a-z", "egたま", "aegたまb", "ab"}};
  for (const auto& [allowed, composed, meanwhile, taken] : cases) {
    for (const auto leave : {InputEvent::POINTER_DOWN, InputEvent::DEACTIVATED}) {
      input->setText("ab");
      input->setRestrictTo(allowed);
      input->setFocus();
      key(runtime::keys::END);
      key(runtime::keys::LEFT);
      changes = 0;
      window->push({.type = InputEvent::TEXT_EDIT, .text = composed});
      frame();
      EXPECT_EQ(input->text(), meanwhile);
      window->push({.type = leave, .x = 100, .y = 200});
      // Some input methods deliver it then.
      type(composed);
      EXPECT_FALSE(input->hasFocus());
      EXPECT_EQ(input->text(), taken);
      EXPECT_EQ(changes, input->text() == meanwhile ? 1 : 2) << composed;
      release(100, 200);
    }
  }
}

TEST_F(ControlsTest, ATextThatIsTooLongStaysInItsField) {
  const auto input = make<TextInput>(100, 20, 200, 50);
  input->editor()->format()->setColor(0xFFFFFF);
  input->setFocus();
  window->push({.type = InputEvent::TEXT_EDIT, .text = "たまごかけごはんがだいすき"});
  frame();
  const auto screen = quorral::Display::current().screenshot();
  for (int32_t x = 0; x < 100; ++x) EXPECT_EQ(screen->pixel(x, 45), screen->pixel(0, 0)) << x;
}

TEST_F(ControlsTest, APopupGoesAndComesAgain) {
  const auto popup = std::make_shared<Button>();
  popup->setDefaultSkin(std::make_shared<Quad>(100, 60, 0x30A060));
  popup->validate();
  int32_t below = 0, taps = 0;
  const auto under = place(std::make_shared<Quad>(320, 240, 0x202020), 0, 0);
  under->addEventListener(quorral::TouchEvent::TOUCH, [&] { ++below; });
  popup->addEventListener(Event::TRIGGERED, [&] { ++taps; });
  for (int32_t time = 1; time <= 2; ++time) {
    PopUpManager::addPopUp(popup);
    frame();
    EXPECT_EQ(popup->x(), 110);
    tap(10, 10);
    tap(160, 120);
    EXPECT_EQ(below, 0);
    EXPECT_EQ(taps, time);
    PopUpManager::removePopUp(popup);
    EXPECT_FALSE(popup->isDisposed());
  }
  tap(10, 10);
  EXPECT_GT(below, 0);
  popup->dispose();
}

TEST_F(ControlsTest, TheHigherPopupStaysOnTopWhateverComesAndWhereverTheStageEnds) {
  std::string answered;
  const auto add = [&](const std::string& name, PopUpManner::Level level, double size) {
    const auto popup = std::make_shared<quorral::Sprite>();
    popup->addChild(std::make_shared<Quad>(size, size, 0x30A060));
    popup->addEventListener(quorral::TouchEvent::TOUCH, [&answered, name] { answered = name; });
    PopUpManager::addPopUp(popup, {.level = level});
    return popup;
  };
  const auto cover = add("cover", PopUpManner::COVER, 300);
  EXPECT_FALSE(PopUpManager::awaitsAnswer());
  const auto message = add("message", PopUpManner::MESSAGE, 40),
             page = add("page", PopUpManner::USUAL, 80);
  PopUpManager::addPopUp(cover, {.level = PopUpManner::COVER});
  EXPECT_EQ(PopUpManager::popUps(), std::vector<Ptr<DisplayObject>>({cover, page, message}));
  EXPECT_TRUE(PopUpManager::awaitsAnswer());

  stage().setStageSize(600, 200);
  PopUpManager::fitStage();
  EXPECT_EQ(message->x(), 280);
  EXPECT_EQ(message->y(), 80);
  display->setViewPort({0, 0, 600, 200});
  tap(265, 100);
  EXPECT_EQ(answered, "") << "its blocker has the new size";
  tap(300, 100);
  EXPECT_EQ(answered, "message");
  message->dispose();
  tap(300, 100);
  EXPECT_EQ(answered, "page");
  for (const auto& popup : {page, cover}) popup->dispose();
}

}  // namespace
}  // namespace tolvane
