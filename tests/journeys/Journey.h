#pragma once

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "journeys/PatientHttp.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Window.h"
#include "support/LocalServer.h"
#include "support/TestFolder.h"

/// Plays the whole program like a player: finds what is on screen by its name, taps it, and looks.
/// The program runs against a game server of its own, on a clock that waits for every answer.
class Journey : public testing::Test {
 protected:
  struct Device {
    std::string phone = "none";  ///< "android" and "ios", too
    std::string language = "ja_JP.UTF-8";
    int32_t width = 640, height = 1136;
    bool hasPlayer = true;  ///< new players have done the first login and the tutorial
  };
  explicit Journey(const Device& device);
  Journey() : Journey(Device()) {}
  ~Journey() override;

  /// Starts the program, also anew with what it has stored.
  void launch();
  void quit();
  /// The first start of the program up to the title, or on to the home screen.
  void goToTitle();
  void goHome();

  void frame();
  void run(double seconds);
  /// Runs until the condition holds; fails the test when that takes more than half a minute of the
  /// game.
  void until(const std::string& what, const std::function<bool()>& condition);
  // Both wait until it is on screen and touches are free.
  runtime::Ptr<quorral::DisplayObject> see(const std::string& name);
  runtime::Ptr<quorral::DisplayObject> read(const std::string& text);
  /// Whether it is on screen now.
  static bool shows(const std::string& name);
  void tap(const runtime::Ptr<quorral::DisplayObject>& object);
  void tap(const std::string& name) { tap(see(name)); }
  // A finger that stays for a while.
  void press(const runtime::Ptr<quorral::DisplayObject>& object);
  void move(double dx, double dy = 0);
  void release() { touch(runtime::InputEvent::POINTER_UP); }
  void pressBack();
  /// Whether a touch would reach the scene.
  static bool canTouch();
  template <class Scene>
  void arriveAt() {
    until(typeid(Scene).name(),
          [] { return yolkmote::Engine::containsSceneStack<Scene>() && canTouch(); });
  }

  Device device;
  TestFolder folder;
  LocalServer server;
  runtime::ManualClock clock;
  PatientHttp http;

 private:
  runtime::Ptr<quorral::DisplayObject> wait(
      const std::string& what, const std::function<bool(quorral::DisplayObject&)>& fits);
  void touch(runtime::InputEvent::Type type);

  std::unique_ptr<runtime::Window> window_;
  quorral::Point finger_;
};
