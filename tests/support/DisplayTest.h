#pragma once

#include <gtest/gtest.h>

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Window.h"
#include "support/Pictures.h"

/// A test with a window, a display and a clock that only the test moves. Positions are stage
/// points; a point is a pixel unless the test sets another view port. At the end, no texture may be
/// left.
class DisplayTest : public testing::Test {
 protected:
  explicit DisplayTest(int32_t width = 320, int32_t height = 240);
  ~DisplayTest() override;

  quorral::Stage& stage() { return display->stage(); }
  template <class T>
  runtime::Ptr<T> place(runtime::Ptr<T> object, double x, double y) {
    object->setX(x);
    object->setY(y);
    return stage().addChild(object);
  }

  /// Moves the clock and makes one frame.
  void frame(double seconds = 1.0 / 60);
  /// Frames of a sixtieth of a second for so long.
  void run(double seconds);

  /// Each a real input event in the window, followed by a frame.
  void press(double x, double y);
  void move(double x, double y);
  void release(double x, double y);
  void tap(double x, double y);
  void drag(double fromX, double fromY, double toX, double toY, int32_t steps = 8);
  void key(uint32_t key);

  runtime::Ptr<runtime::Bitmap> picture(const std::string& name) { return takePicture(name); }

  runtime::ManualClock clock;
  std::unique_ptr<runtime::Window> window;
  std::unique_ptr<quorral::Display> display;

 private:
  void input(runtime::InputEvent::Type type, double x, double y);
};
