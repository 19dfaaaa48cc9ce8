#pragma once

#include <deque>

#include "platform/quorral/display/Sprite.h"
#include "vorel/core/VorelGlobal.h"

/// Binds an engine to the framework for the time of a test. Without one, widgets take themselves to
/// be in the layout editor and skip what is tested.
class FakeEngine : public vorel::EngineService {
 public:
  FakeEngine() { bind({}); }
  ~FakeEngine() override { vorel::VorelGlobal::bind({}); }

  /// Binds further services beside this engine.
  void bind(vorel::VorelGlobal::Services services) {
    services.engine = this;
    vorel::VorelGlobal::bind(services);
  }

  void addSequentialCallback(runtime::Later<void()> callback) override {
    callbacks.push_back(std::move(callback));
  }
  uint32_t now() const override { return time; }
  bool isMobilePlatform() const override { return mobile; }
  quorral::Rectangle getSceneBounds() const override { return {0, 0, 640, 1136}; }
  std::string getLocale() const override { return locale; }
  runtime::Ptr<quorral::DisplayObject> getSceneContainer() const override { return scenes; }

  /// What the end of a frame does.
  void runCallbacks() {
    while (!callbacks.empty()) {
      const auto callback = callbacks.front();
      callbacks.pop_front();
      callback();
    }
  }

  std::deque<runtime::Later<void()>> callbacks;
  uint32_t time = 0;
  bool mobile = true;
  std::string locale = "ja";
  runtime::Ptr<quorral::Sprite> scenes = std::make_shared<quorral::Sprite>();
};
