#include "platform/quorral/display/Quad.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/quorral/text/TextField.h"
#include "support/DisplayTest.h"

namespace quorral {
namespace {

using runtime::InputEvent;

class DisplayFramesTest : public DisplayTest {};

TEST_F(DisplayFramesTest, InputReachesItsListenersInStagePoints) {
  display->setViewPort({20, 40, 160, 120});
  const auto quad = stage().addChild(std::make_shared<Quad>(100, 100));
  std::string log;
  quad->addEventListener(TouchEvent::TOUCH, [&](Event& event) {
    const Touch& touch = static_cast<TouchEvent&>(event).touches.front();
    log += "touch " + std::to_string(std::lround(touch.globalX)) + "," +
           std::to_string(std::lround(touch.globalY)) + ";";
  });
  for (const char* type : {WindowEvent::WHEEL, WindowEvent::TEXT, WindowEvent::OPENED_URL}) {
    display->windowEvents().addEventListener(type, [&](Event& event) {
      const InputEvent& input = static_cast<WindowEvent&>(event).input;
      log += event.type + " " + input.text + std::to_string(std::lround(input.x)) + ";";
    });
  }
  press(30, 60);
  window->push({.type = InputEvent::WHEEL, .x = 30, .wheel = 1});
  window->push({.type = InputEvent::TEXT, .text = "a"});
  window->push({.type = InputEvent::OPENED_URL, .text = "game://x"});
  frame();
  EXPECT_EQ(log, "touch 30,60;wheel 20;text a0;openedUrl game://x0;");
}

TEST_F(DisplayFramesTest, TheBackKeyLeavesUnlessPrevented) {
  const auto listener = display->windowEvents().addEventListener(
      WindowEvent::KEY_DOWN, [](Event& event) { event.preventDefault(); });
  key(runtime::keys::BACK);
  EXPECT_FALSE(display->hasQuit());
  display->windowEvents().removeEventListener(WindowEvent::KEY_DOWN, listener);
  key(runtime::keys::MENU);
  EXPECT_FALSE(display->hasQuit());
  key(runtime::keys::BACK);
  EXPECT_TRUE(display->hasQuit());
}

TEST_F(DisplayFramesTest, WhatIsHiddenMovesWithoutAPicture) {
  const auto group = stage().addChild(std::make_shared<Sprite>());
  const auto quad = group->addChild(std::make_shared<Quad>(100, 100));
  display->setSkipUnchangedFrames(true);
  frame(0.1);
  const auto isDrawnAfter = [&](const std::function<void()>& change) {
    const int32_t drawn = display->numFramesDrawn();
    change();
    frame(0.1);
    return display->numFramesDrawn() > drawn;
  };
  const std::function<void()> move = [&] { quad->setX(quad->x() + 1); };
  EXPECT_TRUE(isDrawnAfter(move));
  for (const auto& object : {Ptr<DisplayObject>(group), Ptr<DisplayObject>(quad)}) {
    EXPECT_TRUE(isDrawnAfter([&] { object->setVisible(false); }));
    EXPECT_FALSE(isDrawnAfter(move));
    EXPECT_TRUE(isDrawnAfter([&] { object->setVisible(true); }));
    EXPECT_TRUE(isDrawnAfter([&] { object->setAlpha(0); }));
    EXPECT_FALSE(isDrawnAfter(move));
    EXPECT_TRUE(isDrawnAfter([&] { object->setAlpha(1); }));
  }
  EXPECT_TRUE(isDrawnAfter([&] { group->removeFromParent(); }));
  EXPECT_FALSE(isDrawnAfter(move));
  EXPECT_TRUE(isDrawnAfter([&] { stage().addChild(group); }));
}

TEST_F(DisplayFramesTest, AChangedTextTakesOnePicture) {
  const auto field = stage().addChild(std::make_shared<TextField>(100, 30, "1"));
  display->setSkipUnchangedFrames(true);
  for (int32_t i = 0; i < 3; ++i) frame(0.1);
  const int32_t drawn = display->numFramesDrawn();
  field->setText("2");
  for (int32_t i = 0; i < 3; ++i) frame(0.1);
  EXPECT_EQ(display->numFramesDrawn(), drawn + 1);
}

TEST_F(DisplayFramesTest, WhileSuspendedOnlyTheFrameEventGoesOn) {
  int32_t frames = 0, calls = 0;
  double passed = 0;
  const auto quad = stage().addChild(std::make_shared<Quad>(100, 100));
  quad->setVisible(false);
  quad->addEventListener(Event::ENTER_FRAME, [&](Event& event) {
    ++frames;
    passed += event.data.asNumber();
  });
  display->juggler().repeatCall(runtime::always([&] { ++calls; }), 0.1);
  display->setTimeScale(2);
  frame(0.1);
  EXPECT_EQ(calls, 2);
  display->setSuspended(true);
  const int32_t drawn = display->numFramesDrawn();
  frame(0.1);
  EXPECT_EQ(calls, 2);
  EXPECT_EQ(frames, 2);
  EXPECT_EQ(display->numFramesDrawn(), drawn);
  // Another window lay over this one.
  window->push({InputEvent::RESIZED});
  frame(0);
  frame(0);
  EXPECT_EQ(display->numFramesDrawn(), drawn + 1);
  display->setSuspended(false);
  clock.advance(50'000);
  display->resetFrameTime();
  frame(0.1);
  EXPECT_EQ(calls, 4);
  // An absence that nobody announced counts as one second.
  frame(50);
  EXPECT_NEAR(passed, 1.3, 1e-9);
}

TEST_F(DisplayFramesTest, AnErrorInOneStepLeavesTheOthersAlone) {
  struct Broken : Quad {
    void render(Painter&) override { throw std::runtime_error("broken"); }
  };
  const auto masked = stage().addChild(std::make_shared<Sprite>());
  masked->setMask(std::make_shared<Quad>(10, 10));
  const auto broken = masked->addChild(std::make_shared<Broken>());
  EXPECT_THROW(frame(), std::runtime_error);
  std::string told;
  display->onError = [&](const std::exception& error) { told += error.what(); };
  stage().addEventListener(Event::ENTER_FRAME, [] { throw std::runtime_error("listener "); });
  frame();
  EXPECT_EQ(told, "listener broken");
  EXPECT_THROW(display->drawToBitmap(*masked, {0, 0, 9, 9}, 1), std::runtime_error);
  broken->removeFromParent();
  stage().addChild(std::make_shared<Quad>(100, 100));
  frame();
  EXPECT_EQ(display->screenshot()->pixel(50, 50), 0xFFFFFFFF);
}

}  // namespace
}  // namespace quorral
