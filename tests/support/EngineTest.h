/*
 * Starts the whole engine in a window of its own and steps it by a clock that stands still between
 * frames. The constructor sets up clock, folders and window before the engine, then makes frames
 * until the first scene is there, so a test body begins with a running scene. Each touch is one
 * event and one frame.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Window.h"
#include "support/Input.h"
#include "support/Pictures.h"
#include "support/TestFolder.h"

/// A test of the running engine: the packed assets, a clock that only the test moves, an empty
/// first scene. At the end nothing may be left on the graphics card.
class EngineTest : public testing::Test {
 protected:
  explicit EngineTest(int32_t width = 640, int32_t height = 1136, int32_t platform = 3) {
    runtime::installClock(&clock);
    // The engine must find its folders when it starts. The assets are read-only, and what it
    // stores goes to this test's own folder, so no test sees another's files.
    runtime::folders().package =
        runtime::Folder("build/package", runtime::Folder::Access::ReadOnly);
    runtime::folders().storage = runtime::Folder(folder.place() + "/storage");
    runtime::folders().cache = runtime::Folder(folder.place() + "/cache");
    window = std::make_unique<runtime::Window>(
        runtime::Window::Settings{.title = "test", .width = width, .height = height});
    yolkmote::Engine::Settings settings;
    settings.platform = platform;
    settings.initialScene = [] {
      return std::make_shared<yolkmote::BaseScene>(yolkmote::BaseScene::TYPE_COVER_ALL);
    };
    yolkmote::Engine::init(*window, settings);
    // Starting takes several frames. Each turn is 0.1 seconds of the test's clock, and after 500
    // the wait ends even without a scene.
    for (int i = 0; i < 500 && yolkmote::Engine::sceneStack().empty(); ++i) run(0.1);
  }
  ~EngineTest() override {
    // The engine goes first, so that textures still alive are leaks, and the window after the
    // count.
    yolkmote::Engine::shutdown();
    EXPECT_EQ(quorral::Texture::liveCount(), 0) << quorral::Texture::liveList();
    window.reset();
    runtime::installClock(nullptr);
  }

  void frame(double seconds = 1.0 / 60) {
    clock.advance(std::llround(seconds * 1000));
    yolkmote::Engine::nextFrame();
  }
  void run(double seconds) {
    // A remainder below 17 milliseconds gets a shorter frame, so the clock moves by exactly the
    // time asked for.
    for (int64_t left = std::llround(seconds * 1000); left > 0; left -= 17) {
      frame(static_cast<double>(std::min<int64_t>(left, 17)) / 1000);
    }
  }

  /// A real input event on the stage, followed by a frame.
  void touch(runtime::InputEvent::Type type, double x, double y) {
    sendPointer(type, x, y);
    frame();
  }
  void press(double x, double y) { touch(runtime::InputEvent::POINTER_DOWN, x, y); }
  void move(double x, double y) { touch(runtime::InputEvent::POINTER_MOVE, x, y); }
  void release(double x, double y) { touch(runtime::InputEvent::POINTER_UP, x, y); }
  void tap(double x, double y) {
    press(x, y);
    release(x, y);
  }

  TestFolder folder;
  runtime::ManualClock clock;
  std::unique_ptr<runtime::Window> window;
};
