/*
 * Puts controls on a 640 by 480 stage, drives them with frames and simulated touches, and checks
 * the values, events and screens that result. `make` adds a control at a fixed place, a frame lays
 * it out, and the taps then aim at stage coordinates, so a changed position or default size can
 * make a tap miss. Some tests take a picture while a list or an alert is open. The last one works
 * without touches and checks regions computed from fractions of a texture.
 */
#include "platform/runtime/Clock.h"
#include "platform/tolvane/controls/Alert.h"
#include "platform/tolvane/controls/AutoComplete.h"
#include "platform/tolvane/controls/DateTimeSpinner.h"
#include "platform/tolvane/controls/Drawers.h"
#include "platform/tolvane/controls/GroupedList.h"
#include "platform/tolvane/controls/NumericStepper.h"
#include "platform/tolvane/controls/PageIndicator.h"
#include "platform/tolvane/controls/Panel.h"
#include "platform/tolvane/controls/PickerList.h"
#include "platform/tolvane/controls/ProgressBar.h"
#include "platform/tolvane/controls/ScrollText.h"
#include "platform/tolvane/controls/StackScreenNavigator.h"
#include "platform/tolvane/controls/TabBar.h"
#include "platform/tolvane/controls/ToggleSwitch.h"
#include "platform/tolvane/core/Classes.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "platform/tolvane/textures/Scale3Textures.h"
#include "support/DisplayTest.h"

namespace tolvane {
namespace {

using quorral::Quad;
using quorral::Texture;

struct MoreControlsTest : DisplayTest {
  MoreControlsTest() : DisplayTest(640, 480) { stage().setColor(0xF4EEDC); }

  // A width or height of 0 means that the setter is not called, so the control is left to find
  // that size itself.
  template <class T>
  Ptr<T> make(double x, double y, double width = 0, double height = 0) {
    const auto control = stage().addChild(std::make_shared<T>());
    control->setX(x);
    control->setY(y);
    if (width > 0) control->setWidth(width);
    if (height > 0) control->setHeight(height);
    return control;
  }
};

Ptr<ListCollection> words(std::initializer_list<const char*> texts) {
  return std::make_shared<ListCollection>(Value::List(texts.begin(), texts.end()));
}

TEST_F(MoreControlsTest, LayoutsMayNameEveryControl) {
  registerClasses();
  for (const char* name :
       {"Alert",           "AutoComplete", "Button",          "ButtonGroup",
        "Callout",         "Check",        "DateTimeSpinner", "Drawers",
        "GroupedList",     "Header",       "ImageLoader",     "Label",
        "LayoutGroup",     "List",         "NumericStepper",  "PageIndicator",
        "Panel",           "PanelScreen",  "PickerList",      "ProgressBar",
        "Radio",           "Screen",       "ScreenNavigator", "ScrollBar",
        "ScrollContainer", "Scroller",     "ScrollScreen",    "ScrollText",
        "SimpleScrollBar", "Slider",       "SpinnerList",     "StackScreenNavigator",
        "TabBar",          "TextArea",     "TextInput",       "ToggleButton",
        "ToggleSwitch",    "WebView"}) {
    const auto* info = runtime::classes::find(std::string("tolvane.controls.") + name);
    ASSERT_TRUE(info) << name;
    const auto control = std::dynamic_pointer_cast<Control>(info->create());
    ASSERT_TRUE(control) << name;
    // The width is set by property name through the class description, not with `setWidth`, and
    // the integer 200 has to arrive as the control's width.
    control->classOf().find("width")->set(*control, 200);
    stage().addChild(control);
    frame();
    EXPECT_EQ(control->width(), 200) << name;
    control->dispose();
  }
  // These are neither cast to `Control` nor put on the stage: being found and created is all that
  // is asked of them.
  for (const char* name : {"controls.ScreenNavigatorItem", "controls.StackScreenNavigatorItem",
                           "layout.HorizontalLayout", "layout.VerticalLayout", "layout.FlowLayout",
                           "layout.TiledRowsLayout", "layout.TiledColumnsLayout",
                           "layout.VerticalSpinnerLayout", "layout.WaterfallLayout"}) {
    const auto* info = runtime::classes::find(std::string("tolvane.") + name);
    ASSERT_TRUE(info) << name;
    EXPECT_TRUE(info->create()) << name;
  }
}

TEST_F(MoreControlsTest, TheyShowAndChangeTheirValues) {
  const auto tabs = make<TabBar>(20, 20);
  tabs->setDataProvider(words({"One", "Two", "Three"}));
  const auto stepper = make<NumericStepper>(20, 80);
  // The progress bar, panel, scrolling text and grouped list have no expectation of their own;
  // they are there for the picture.
  const auto progress = make<ProgressBar>(20, 140);
  progress->setValue(0.3);
  const auto pages = make<PageIndicator>(20, 180);
  pages->setPageCount(5);
  const auto toggle = make<ToggleSwitch>(20, 220);
  const auto picker = make<PickerList>(20, 280);
  picker->setDataProvider(words({"Apple", "Pear", "Plum"}));
  const auto panel = make<Panel>(240, 80, 180, 180);
  panel->setTitle("Panel");
  panel->addChild(std::make_shared<Quad>(100, 400, 0xC0A060));
  const auto text = make<ScrollText>(440, 80, 180, 180);
  text->setText(
      "A long text that wraps in the width it has and scrolls where there is more of it.");
  const auto groups = make<GroupedList>(240, 280, 180, 180);
  groups->setGroups(std::make_shared<HierarchicalCollection>(
      Value::List{Value::Map{{"header", "Fruit"}, {"children", Value::List{"Apple", "Pear"}}},
                  Value::Map{{"header", "Nuts"}, {"children", Value::List{"Hazel"}}}}));
  const auto date = make<DateTimeSpinner>(430, 280);
  date->setValue(runtime::fromLocalTime({.year = 2024, .month = 1, .day = 31, .hours = 12}));
  frame();

  tap(180, 40);
  EXPECT_EQ(tabs->selectedIndex(), 1);
  tap(160, 100);
  tap(160, 100);
  EXPECT_EQ(stepper->value(), 2);
  tap(90, 190);
  EXPECT_EQ(pages->selectedIndex(), 1);
  tap(40, 235);
  EXPECT_TRUE(toggle->isSelected());
  // The first tap opens the list, the picture catches it open, and the tap at y 380 picks the
  // second entry. No pop-up may be left afterwards.
  tap(60, 300);
  picture("more-controls");
  tap(60, 380);
  EXPECT_EQ(picker->selectedItem(), Value("Pear"));
  EXPECT_TRUE(PopUpManager::popUps().empty());

  // The second wheel up by one row: from the last of January to the last of February.
  press(550, 390);
  // Twenty moves of 2 pixels make a drag of 40. The wheel gets time to settle, before and after
  // the release, until the date is read.
  for (int32_t y = 388; y >= 350; y -= 2) move(550, y);
  run(0.3);
  release(550, 350);
  run(0.6);
  const auto chosen = runtime::localTime(date->value());
  // 2024 is a leap year: 31 January with the month moved to 2 is cut back to 29 February, not
  // carried over into March.
  EXPECT_EQ(chosen.month, 2);
  EXPECT_EQ(chosen.day, 29);
}

TEST_F(MoreControlsTest, AnAlertTellsWhichButtonClosedIt) {
  Value answer;
  const auto alert = Alert::show("Do you want to leave?", "Question", {"Yes", "No"});
  // The event's data is the label of the button. The listener has to be in place before the tap,
  // since closing also disposes the alert.
  alert->addEventListener(Event::CLOSE, [&](Event& event) { answer = event.data; });
  frame();
  picture("alert");
  // A copy, taken while the alert is still up. The tap goes to the middle of its width, 30 above
  // the lower edge, where "No" lies.
  const Rectangle bounds = alert->bounds();
  tap(bounds.x + bounds.width / 2, bounds.bottom() - 30);
  EXPECT_EQ(answer, Value("No"));
  EXPECT_TRUE(alert->isDisposed());
}

TEST_F(MoreControlsTest, AnInputOffersWhatItKnows) {
  const auto input = make<AutoComplete>(20, 20, 200, 40);
  input->setSource(words({"egg", "eggplant", "rice"}));
  frame();
  // The tap comes first so that the input has the focus when the text event reaches the window.
  // "eg" fits "egg" and "eggplant" but not "rice"; the input ends at y 60, and y 120 lies on the
  // second suggestion.
  tap(100, 40);
  runtime::InputEvent typed{.type = runtime::InputEvent::TEXT};
  typed.text = "eg";
  window->push(typed);
  frame();
  picture("auto-complete");
  tap(100, 120);
  EXPECT_EQ(input->text(), "eggplant");
  EXPECT_TRUE(PopUpManager::popUps().empty());
}

TEST_F(MoreControlsTest, ScreensFollowEachOtherAndDrawersOpen) {
  const auto screens = make<StackScreenNavigator>(0, 0);
  // An item can hold a finished screen or a factory. The finished one comes back as the same
  // object, while the one from the factory is disposed when it is popped.
  const auto kept = std::make_shared<ScreenNavigatorItem>(),
             made = std::make_shared<ScreenNavigatorItem>();
  kept->screen = std::make_shared<Quad>(100, 100);
  made->factory = [] { return std::make_shared<Quad>(200, 200); };
  screens->addScreen("first", kept);
  screens->addScreen("second", made);
  screens->pushScreen("first");
  const auto second = screens->pushScreen("second");
  EXPECT_EQ(screens->popScreen(), kept->screen);
  EXPECT_TRUE(second->isDisposed());
  // Just "first" is left on the stack, so there is no screen to return to and the result is null.
  EXPECT_EQ(screens->popScreen(), nullptr);
  EXPECT_THROW(screens->showScreen("third"), std::invalid_argument);

  const auto drawers = make<Drawers>(0, 0);
  drawers->setContent(std::make_shared<Quad>(640, 480));
  drawers->setLeftDrawer(std::make_shared<Quad>(150, 480));
  drawers->toggleLeftDrawer();
  // The position is compared exactly, so the slide must be over within 0.3 seconds. The content
  // moves right by the drawer's width of 150.
  run(0.3);
  EXPECT_EQ(drawers->content()->x(), 150);
  drawers->toggleLeftDrawer();
  run(0.3);
  EXPECT_EQ(drawers->content()->x(), 0);
  EXPECT_FALSE(drawers->leftDrawer()->visible());
}

TEST_F(MoreControlsTest, TextureSetsKeepTheirEnds) {
  const auto texture = Texture::empty(90, 60);
  // Both numbers are fractions of the width of 90: 1/3 gives 30 and 2/3 gives 60. The second is a
  // size, not an end position.
  const Scale3Textures across(texture, Value::List{1 / 3.0, 2 / 3.0});
  EXPECT_DOUBLE_EQ(across.firstRegionSize, 30);
  EXPECT_DOUBLE_EQ(across.secondRegionSize, 60);
  // With "vertical" the fractions apply to the height of 60: the middle starts at 0.5 * 60 = 30
  // and is 0.25 * 60 = 15 high.
  const Scale3Textures down(texture, Value::List{0.5, 0.25, "vertical"});
  EXPECT_EQ(*down.createImage()->scale9Grid(), (Rectangle{0, 30, 90, 15}));
  // The order is x, y, width, height: 0.1 * 90 = 9, 0.5 * 60 = 30, 0.2 * 90 = 18 and 0.25 * 60 =
  // 15.
  const Scale9Textures both(texture, Value::List{0.1, 0.5, 0.2, 0.25});
  EXPECT_EQ(both.grid, (Rectangle{9, 30, 18, 15}));
}

}  // namespace
}  // namespace tolvane
