/*
 * Drives a display by hand: each input is pushed to the window and followed by one frame, which
 * moves the clock and lets the display take it in. The clock has to be installed before the window
 * and display are made, and is removed after both are gone.
 */
#include "support/DisplayTest.h"

#include "platform/quorral/textures/Texture.h"
#include "support/Input.h"

using runtime::InputEvent;

DisplayTest::DisplayTest(int32_t width, int32_t height) {
  runtime::installClock(&clock);
  window = std::make_unique<runtime::Window>(
      runtime::Window::Settings{.title = "test", .width = width, .height = height});
  display = std::make_unique<quorral::Display>(*window, width, height);
}

DisplayTest::~DisplayTest() {
  // Textures can be counted only once the display has let go of its own, and while the window is
  // still there.
  display.reset();
  EXPECT_EQ(quorral::Texture::liveCount(), 0) << quorral::Texture::liveList();
  window.reset();
  runtime::installClock(nullptr);
}

void DisplayTest::frame(double seconds) {
  // The clock counts whole milliseconds, so a sixtieth of a second becomes 17.
  clock.advance(std::llround(seconds * 1000));
  display->nextFrame();
}

void DisplayTest::run(double seconds) {
  // Whole milliseconds, as the clock counts them.
  for (int64_t left = std::llround(seconds * 1000); left > 0; left -= 17)
    frame(static_cast<double>(std::min<int64_t>(left, 17)) / 1000);
}

void DisplayTest::input(InputEvent::Type type, double x, double y) {
  sendPointer(type, x, y);
  frame();
}

void DisplayTest::press(double x, double y) {
  input(InputEvent::POINTER_DOWN, x, y);
}
void DisplayTest::move(double x, double y) {
  input(InputEvent::POINTER_MOVE, x, y);
}
void DisplayTest::release(double x, double y) {
  input(InputEvent::POINTER_UP, x, y);
}

void DisplayTest::tap(double x, double y) {
  press(x, y);
  release(x, y);
}

void DisplayTest::drag(double fromX, double fromY, double toX, double toY, int32_t steps) {
  press(fromX, fromY);
  // Begins at 1, so the last move is already at the end and the release adds no way.
  for (int32_t i = 1; i <= steps; ++i)
    move(fromX + (toX - fromX) * i / steps, fromY + (toY - fromY) * i / steps);
  release(toX, toY);
}

void DisplayTest::key(uint32_t key) {
  window->push({.type = InputEvent::KEY_DOWN, .key = key});
  window->push({.type = InputEvent::KEY_UP, .key = key});
  frame();
}
