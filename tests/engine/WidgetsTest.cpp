/*
 * Builds widgets from layout data as well as by hand and checks their states, their draw cache and
 * how groups of buttons are switched. Small helpers put together the nested maps that describe a
 * widget, and build() hands them to the engine, waits for the result and puts it on the popup
 * container. From there widgets are fetched by name, changed, and judged by a picture, by single
 * pixels or by their own state. Time has to pass between a change and the look at it, since
 * drawing happens in frames.
 */
#include "platform/quorral/display/Button.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "support/EngineTest.h"
#include "support/Pictures.h"
#include "support/SystemFaces.h"
#include "vorel/display/CircleGauge.h"
#include "vorel/display/CircleImage.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/GeneralGauge.h"
#include "vorel/display/ImageButton.h"
#include "vorel/display/ToggleButton.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {
namespace {

using quorral::Sprite;
using runtime::Value;

Value texture(const char* name) {
  return Value::Map{{"cls", "quorral.textures.Texture"}, {"textureName", name}};
}
Value rectangle(double x, double y, double width, double height) {
  return Value::Map{
      {"cls", "lumex.geom.Rectangle"},
      {"params", Value::Map{{"x", x}, {"y", y}, {"width", width}, {"height", height}}}};
}
// The texture is the constructor's sole argument, while params are properties set on the object;
// children are layout nodes of the same form.
Value node(const char* cls, const char* textureName, Value::Map params, Value::List children = {}) {
  return Value::Map{{"cls", cls},
                    {"constructorParams", Value::List{texture(textureName)}},
                    {"params", std::move(params)},
                    {"children", std::move(children)}};
}

/// Widgets as layouts make them, with everything that the engine gives them.
struct WidgetsTest : EngineTest {
  WidgetsTest() {
    useSystemFaces();
    run(1);  // Until the first scene has opened and touches count.
  }

  // The result arrives through a callback that writes to a local variable, so this waits for it,
  // for at most 100 frames, and throws instead of returning null. The sprite is put on the popup
  // container, and the test that asked for it disposes it.
  Ptr<Sprite> build(const Value::List& widgets) {
    Ptr<Sprite> built;
    Engine::setupLayout(
        Value::Map{
            {"version", "2.0"},
            {"layout", Value::Map{{"cls", "quorral.display.Sprite"}, {"children", widgets}}}},
        runtime::always([&](const Engine::BuildResult& result) { built = result.sprite(); }));
    for (int i = 0; i < 100 && !built; ++i) frame();
    if (!built) throw std::runtime_error("the layout was not built");
    return Engine::getPopupContainer()->addChild(built);
  }
};

// Makes a list with one text field, ready to be a button's children. The field sits at (10, 4)
// inside the given size: for 190 by 100 it is 170 by 82, which leaves 10 free at either side, 4
// above and 14 below.
Value::List texts(const char* text, double width, double height, uint32_t color = 0xFFFDF6) {
  return {Value::Map{
      {"cls", "vorel.text.ColorTextField"},
      {"params",
       Value::Map{{"name", "text"},
                  {"text", text},
                  {"basefont", "capie_bold"},
                  {"format", Value::Map{{"cls", "quorral.text.TextFormat"},
                                        {"params", Value::Map{{"font", "capie_bold"},
                                                              {"size", 30},
                                                              {"color", color},
                                                              {"horizontalAlign", "center"},
                                                              {"verticalAlign", "center"}}}}},
                  {"x", 10},
                  {"y", 4},
                  {"width", width - 20},
                  {"height", height - 18},
                  {"autoScale", true}}}}};
}

Value button(const char* name, double x, double y) {
  return node("vorel.display.ContainerButton", "common1@btn_orange",
              {{"name", name},
               {"buttonType", "OK"},
               {"x", x},
               {"y", y},
               {"width", 190},
               {"height", 100},
               {"scale9Grid", rectangle(47, 44, 6, 6)}},
              texts("けってい", 190, 100));
}
Value imageButton(const char* cls, const char* textureName, const char* name, double x, double y,
                  Value::Map more = {}) {
  more.insert({{"name", name}, {"x", x}, {"y", y}});
  return node(cls, textureName, more);
}

// Puts one widget of many kinds and states on a single screen and takes a picture of it; the state
// of the pressed toggle is also checked in code. A widget's name is its kind and state joined,
// such as "image-down", and the second half of the test finds it by that name.
TEST_F(WidgetsTest, ShowTheirStates) {
  Value::List widgets = {Value::Map{
      {"cls", "quorral.display.Quad"},
      {"constructorParams", Value::List{Value::Map{{"value", 640}}, Value::Map{{"value", 1136}}}},
      {"params", Value::Map{{"color", 0xFCE7C3}}}}};
  const char* states[] = {"up", "down", "disabled"};
  // Three columns, one for each state, at x 15, 225 and 435; each kind of button has its own row.
  double x = 15;
  for (const std::string state : states) {
    widgets.push_back(button(("container-" + state).c_str(), x, 20));
    widgets.push_back(button(("cached-" + state).c_str(), x, 140));
    widgets.push_back(imageButton("vorel.display.SimpleImageButton", "common1@close",
                                  ("simple-" + state).c_str(), x + 50, 260));
    widgets.push_back(imageButton("vorel.display.ImageButton", "common1@btn_milk",
                                  ("image-" + state).c_str(), x, 370,
                                  {{"width", 190},
                                   {"height", 110},
                                   {"scale9Grid", rectangle(47, 44, 6, 6)},
                                   {"topImage", texture("menu0@metal")}}));
    widgets.push_back(imageButton("quorral.display.Button", "common1@btn_green",
                                  ("plain-" + state).c_str(), x + 20, 500, {{"text", "OK"}}));
    x += 210;
  }
  x = 15;
  // The third gauge never gets a percentage below, so the picture also shows one as it is after
  // building.
  for (const char* name : {"gauge-0", "gauge-1", "gauge-2"}) {
    widgets.push_back(node("vorel.display.GeneralGauge", "menu0@pill",
                           {{"name", name}, {"fromLeft", false}, {"x", x}, {"y", 620}}));
    x += 210;
  }
  widgets.push_back(node("vorel.display.CircleGauge", "menu0@money",
                         {{"name", "circle"}, {"x", 40}, {"y", 720}}));
  widgets.push_back(node("vorel.display.CircleImage", "menu0@money",
                         {{"name", "slices"}, {"x", 240}, {"y", 720}, {"color", 0x96C9FF}}));
  widgets.push_back(
      node("quorral.display.Image", "assets-mat1",
           {{"x", 3}, {"y", 830}, {"height", 280}, {"scale9Grid", rectangle(0, 30, 634, 2)}}));
  // Lies exactly over the image before it: same place, and an area of 128 by 96 scaled by 634 /
  // 128 and 280 / 96 comes to 634 by 280. The mask uses that image's texture and grid, so the
  // pattern keeps to its outline.
  widgets.push_back(node("vorel.display.MaskedImage", "assets-pat0",
                         {{"name", "pat"},
                          {"alpha", 0.3},
                          {"maskScale9Grid", rectangle(0, 30, 634, 2)},
                          {"maskTexture", texture("assets-mat1")},
                          {"tileGrid", rectangle(0, 0, 128, 96)},
                          {"x", 3},
                          {"y", 830},
                          {"scaleX", 634 / 128.0},
                          {"scaleY", 280 / 96.0}}));
  // The toggles stand at x 330, 435 and 540; the press further down relies on the last of these.
  x = 330;
  for (const char* name : {"toggle-default", "toggle-selected", "toggle-pressed"}) {
    widgets.push_back(
        Value::Map{{"cls", "vorel.display.ToggleButton"},
                   {"params", Value::Map{{"name", name},
                                         {"defaultTexture", texture("common1@btn_mint")},
                                         {"selectedTexture", texture("common1@btn_red")},
                                         {"x", x},
                                         {"y", 710}}}});
    x += 105;
  }
  const auto screen = build(widgets);
  for (const std::string kind : {"container-", "cached-", "simple-", "image-"}) {
    screen->child<vorel::PressButton>(kind + "down")->setState("down");
    const auto disabled = screen->child<vorel::PressButton>(kind + "disabled");
    if (kind == "container-") disabled->setAlphaWhenDisabled(0.5);
    // The cached buttons are left out because they are disabled through setEnableWithDrawCache,
    // which is the way to be shown for them.
    if (kind != "cached-") disabled->setEnabled(false);
  }
  screen->child<vorel::ContainerButton>("cached-up")->enableDrawCache();
  // Called without enableDrawCache before it, unlike the button above, so both ways into the cache
  // are in the picture.
  screen->child<vorel::ContainerButton>("cached-disabled")->setEnableWithDrawCache(false);
  screen->child<quorral::Button>("plain-disabled")->setEnabled(false);
  screen->child<vorel::GeneralGauge>("gauge-0")->setPercent(0.1);
  screen->child<vorel::GeneralGauge>("gauge-1")->setPercent(0.6);
  screen->child<vorel::CircleGauge>("circle")->setPercent(0.7);
  const auto slices = screen->child<vorel::CircleImage>("slices");
  slices->init();
  slices->setup({{0, 0.2}, {0.4, 0.8}});
  screen->child<vorel::ToggleButton>("toggle-selected")->setIsSelected(true);
  frame();  // Controls are laid out just before they are first seen.
  // Lands 50 to the right of and 40 below the corner of "toggle-pressed" at (540, 710). No release
  // follows, so the toggle is still down when the picture is taken and its state is read.
  window->push({.type = runtime::InputEvent::POINTER_DOWN, .x = 590, .y = 750});
  run(0.3);
  takePicture("widgets");
  EXPECT_EQ(screen->child<vorel::ToggleButton>("toggle-pressed")->currentState(), "down");
  screen->dispose();
}

// Follows single pixels to tell what comes from the cache and what is drawn anew. The icon covers
// x 0 to 20 and is static; the live quad sits in a half transparent sprite at x 50 and covers 50
// to 70. A change to the icon must stay unseen until the cache is made again, while the live quad
// shows its changes at once.
TEST_F(WidgetsTest, ADrawCacheHoldsWhatIsStaticAndDrawsTheRestLive) {
  const auto place = [](const Ptr<Sprite>& holder, const Ptr<quorral::DisplayObject>& object,
                        double x) {
    object->setX(x);
    holder->addChild(object);
  };
  const auto button = Engine::getPopupContainer()->addChild(
      std::make_shared<vorel::ContainerButton>(quorral::Texture::empty(200, 80)));
  const auto icon = std::make_shared<quorral::Quad>(20, 80, 0xFF0000);
  // Hides the fixture's frame() for the rest of this test, so time is moved on with run().
  const auto frame = std::make_shared<Sprite>();
  const auto live = std::make_shared<quorral::Quad>(20, 80, 0x00FF00);
  live->setDynamic(true);
  frame->setAlpha(0.5);
  place(button, icon, 0);
  place(button, frame, 50);
  place(frame, live, 0);
  // The cache must not take over this zero, or the button would stay invisible once its alpha is 1
  // again.
  button->setAlpha(0);  // As before a tween that shows it.
  button->enableDrawCache();
  button->setAlpha(1);
  // Lets some time pass so that the change is drawn, then reads the pixel at half the height of
  // the button.
  const auto shown = [&](int32_t x) {
    run(0.05);
    return takePicture("draw-cache")->pixel(x, 40);
  };
  // At 150 the button has no child and its own texture is empty, so this is the colour of what
  // lies behind it.
  const uint32_t background = shown(150);

  icon->setColor(0x0000FF);
  // The icon is blue by now, but the cache still holds the red one.
  EXPECT_EQ(shown(10), 0xFFFF0000) << "static";
  const uint32_t half = shown(60);
  // Looks at the green channel: half of the background plus half of 255, about 128. Were the
  // sprite's alpha applied twice, a quarter of 255, about 64, would be added instead. The division
  // by 2.0 makes the sum a floating-point one, so the unsigned values cannot wrap around.
  EXPECT_NEAR((half >> 8 & 0xFF) - (background >> 8 & 0xFF) / 2.0, 128, 2) << "faded once";
  // Moves the quad to 50 + 30 = 80, so it covers 80 to 100: the pixel at 90 takes on its colour
  // and the one at 60 falls back to the background.
  live->setX(30);
  EXPECT_EQ(shown(90), half);
  EXPECT_EQ(shown(60), background);
  live->removeFromParent();
  EXPECT_EQ(shown(90), background);

  button->setEnableWithDrawCache(false);
  // The new cache has picked up the blue set earlier, and darkens it from 0xFF to 0xBE for the
  // disabled look.
  EXPECT_EQ(shown(10), 0xFF0000BE);
  button->setDisableColor(0x808080);
  // A new disable colour alone does not touch the cache that is already there.
  EXPECT_EQ(shown(10), 0xFF0000BE);
  button->setEnableWithDrawCache(true);
  EXPECT_EQ(shown(10), 0xFF0000FF);
  button->enableDrawCache(true, false, true);
  // Here the disable colour counts: 0xFF multiplied by 0x80 / 0xFF is 0x80. It is the look alone
  // that changes, for the button is still enabled.
  EXPECT_EQ(shown(10), 0xFF000080);
  EXPECT_TRUE(button->enabled());
  button->disable(false);
  EXPECT_EQ(shown(10), 0xFF0000FF);
  button->dispose();
}

// The flag reaches buttons at any depth tried here, one directly in the holder and two inside a
// list. With false the chosen button ends up enabled and the others disabled, with true it is the
// reverse. The list can be enabled or disabled too but is no button, so it must stay enabled both
// times.
TEST_F(WidgetsTest, OnlyButtonsAreSwitchedAndTheChosenOnesToTheContrary) {
  const auto face = quorral::Texture::empty(10, 10);
  const auto holder = std::make_shared<Sprite>();
  const auto plain = holder->addChild(std::make_shared<quorral::Button>(face));
  const auto list = holder->addChild(std::make_shared<tolvane::ScrollContainer>());
  const auto inner = list->addChild(std::make_shared<vorel::ContainerButton>(face)),
             chosen = list->addChild(std::make_shared<vorel::ContainerButton>(face));
  for (const bool flag : {false, true}) {
    Engine::setDisabledExceptSpecificButton(*holder, flag, {chosen.get()});
    EXPECT_EQ(plain->enabled(), flag);
    EXPECT_EQ(inner->enabled(), flag);
    EXPECT_EQ(chosen->enabled(), !flag);
    EXPECT_TRUE(list->enabled());
  }
  holder->dispose();
}

}  // namespace
}  // namespace yolkmote
