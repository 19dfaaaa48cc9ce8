/*
 * Drives the engine's scene stack with bare test screens: switches, pushes and pops, a switch that
 * overtakes another, a loading that times out, and windows resized under a closed transition. A
 * screen marked as never ready leaves its queue unfinished, which holds the engine in its loading
 * state for as long as a test needs it. The first fixture polls for a screen's arrival, while the
 * second looks for a colour in screenshots.
 */
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Quad.h"
#include "platform/runtime/Bitmap.h"
#include "scene/title/TitleScene.h"
#include "ui/dialogs/MessageDialog.h"
#include "vorel/text/ColorTextField.h"

namespace {

using yolkmote::BaseScene;
using yolkmote::Engine;
using yolkmote::TitleScene;
using yolkmote::TransitionEffect;

/// A screen with nothing but its ground and its name; the ground reaches over the side margins.
class Plain : public BaseScene {
 public:
  // The area is in the scene's own coordinates, and the name is centred in it: with x = -30 and a
  // width of 700, a title 500 wide starts at -30 + 200 / 2 = 70.
  Plain(const std::string& name, Type type, uint32_t color, const quorral::Rectangle& area)
      : BaseScene(type) {
    setName(name);
    const auto ground = addChild(std::make_shared<quorral::Quad>(area.width, area.height, color));
    ground->setX(area.x);
    ground->setY(area.y);
    const auto title = addChild(std::make_shared<vorel::ColorTextField>(500, 60, name));
    title->setX(area.x + (area.width - title->width()) / 2);
    title->setY(area.y + 40);
  }
  void setupProgress(runtime::Later<void(double)> onProgress) override {
    // This task does nothing, not even report itself done, so the queue can't reach its end. The
    // flag is read here once and has to be set before the engine gets the screen.
    if (neverReady) queue->addTask(runtime::always([] {}));
    queue->startTask(std::move(onProgress));
  }
  bool neverReady = false;
};

std::shared_ptr<Plain> screen(const std::string& name, uint32_t color = 0xFFF3E0) {
  return std::make_shared<Plain>(name, BaseScene::TYPE_COVER_ALL, color,
                                 quorral::Rectangle{-30, 0, 700, 1136});
}

class EngineJourney : public Journeys {
 protected:
  void arrive(const std::shared_ptr<Plain>& scene) {
    // Being on top isn't enough, as touches may still be locked by the transition; a tap would
    // then be lost.
    until(scene->name(),
          [&] { return Engine::isTopScene(scene.get()) && !Engine::isTouchInputLocked(); });
    run(1.5);
  }
  /// Long frames, for nothing moves.
  void wait(int32_t seconds) {
    for (int32_t i = 0; i < seconds; ++i) passTime(1);
  }
};
ON_DEVICES(EngineJourney, Device{}, Device{.width = 1080, .height = 2340},
           Device{.width = 1536, .height = 2048});

TEST_P(EngineJourney, ScreensComeAndGo) {
  startAtTitle();

  const auto first = screen("first screen");
  Engine::switchScene(first);
  run(0.2);
  glimpse("0-fading");
  arrive(first);
  look("1-screen");

  const auto dialog = std::make_shared<Plain>("modal dialog", BaseScene::TYPE_MODAL, 0xFFC93C,
                                              quorral::Rectangle{60, 300, 520, 400});
  Engine::pushScene(dialog);
  arrive(dialog);
  look("2-dialog");
  Engine::popScene(dialog);
  arrive(first);

  const auto again = std::make_shared<Plain>("another dialog", BaseScene::TYPE_MODAL, 0xFFC93C,
                                             quorral::Rectangle{60, 300, 520, 400});
  Engine::pushScene(again);
  arrive(again);
  const auto cover = std::make_shared<Plain>("captured cover", BaseScene::TYPE_CAPTURED_COVER,
                                             0x7CC8A0, quorral::Rectangle{120, 560, 400, 300});
  Engine::pushScene(cover);
  arrive(cover);
  look("3-captured-cover");

  const auto overtaken = screen("overtaken"), next = screen("next screen", 0xCDE8F6);
  // Since it can't finish loading, the next switch comes while this one is still pending. The
  // engine has to drop the overtaken screen, which isDisposed shows at the end.
  overtaken->neverReady = true;
  Engine::switchScene(overtaken);
  run(1);
  Engine::switchScene(next, TransitionEffect::TYPE_WIPE);
  run(1.45);
  glimpse("4-wiping");
  arrive(next);
  EXPECT_TRUE(overtaken->isDisposed());

  const auto stuck = screen("stuck");
  stuck->neverReady = true;
  Engine::switchScene(stuck);
  // The two waits enclose the time-out: no message after 54 seconds, but one after 56 and a half.
  wait(54);
  EXPECT_FALSE(yolkmote::MessageDialog::isShow());
  wait(2);
  run(0.5);
  EXPECT_TRUE(yolkmote::MessageDialog::isShow());
  look("5-time-out");
  tap("%dialog.button.totitle");
  arriveAt<TitleScene>();
  EXPECT_FALSE(Engine::isTouchInputLocked());
}

class Curtain : public Journey {
 protected:
  // Samples every tenth pixel each way, so a patch narrower than 10 may slip through. The mask
  // drops the top eight bits, and the colour must be given without them.
  static bool isSeen(uint32_t color) {
    const auto screen = quorral::Display::current().screenshot();
    for (int32_t y = 0; y < screen->height(); y += 10) {
      for (int32_t x = 0; x < screen->width(); x += 10) {
        if ((screen->pixel(x, y) & 0xFFFFFF) == color) return true;
      }
    }
    return false;
  }
};

TEST_F(Curtain, StaysClosedWhenTheWindowChanges) {
  constexpr uint32_t COLOR = 0x3366CC;
  device.width = 1136;
  startAtTitle();
  for (const int32_t transition : {TransitionEffect::TYPE_FADE, TransitionEffect::TYPE_WIPE}) {
    SCOPED_TRACE(transition);
    Engine::switchScene(screen("behind", COLOR));
    run(3);
    // Proves that the colour can be found at all; otherwise the checks below would pass for
    // nothing.
    EXPECT_TRUE(isSeen(COLOR));
    const auto loading = screen("loading");
    loading->neverReady = true;
    // Pushed and not switched to, so the coloured screen stays underneath and would show through
    // any gap.
    Engine::pushScene(loading, transition);
    run(2);
    for (const auto& [width, height] : {std::pair(1136, 640), {400, 1136}, {1136, 1136}}) {
      const std::string size = std::to_string(width) + "x" + std::to_string(height);
      resize(width, height);
      run(0.1);
      glimpse(std::to_string(transition) + "-" + size);
      EXPECT_FALSE(isSeen(COLOR)) << size;
    }
  }
}

}  // namespace
