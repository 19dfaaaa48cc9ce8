/*
 * Keeps a single overlay sprite and hands it to the PopUpManager to hold touches back during
 * loading. create() must come before show() and setLoadingMode(), which use the overlay directly;
 * hide(), isShown() and advanceTime() do nothing without it. The circle and the clip are added by
 * the first show() that finds their assets loaded. After that, advanceTime() turns the circle
 * while the juggler plays the clip.
 */
#include "engine/LoadingDialog.h"

#include <numbers>

#include "engine/Engine.h"
#include "platform/quorral/display/FrameClip.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/core/PopUpManager.h"

namespace yolkmote {

using quorral::Display;
using tolvane::PopUpManager;

namespace {

constexpr double ROTATE_TIME = 5;  ///< seconds for a turn of the circle

struct Overlay {
  Ptr<quorral::Sprite> sprite = std::make_shared<quorral::Sprite>();
  Ptr<quorral::Image> circle;
  Ptr<quorral::FrameClip> clip;
  double passedTime = 0;
  bool loadingMode = false;
};

// Null before create() and after destroy().
std::unique_ptr<Overlay> overlay;

/// The pictures come with the first assets, after the overlay itself.
void makeIndicator() {
  const auto atlas = Engine::assetManager().getTextureAtlas("Loading3");
  const auto circle = Engine::assetManager().getTexture("Circle");
  // Tried again at each show() until both assets are there; a clip that is set marks the work as
  // done.
  if (overlay->clip || !atlas || !circle) return;
  const double x = Engine::sceneWidth() / 2.0, y = Engine::sceneHeight() / 2.0;
  overlay->circle = overlay->sprite->addChild(std::make_shared<quorral::Image>(circle));
  overlay->clip = overlay->sprite->addChild(
      std::make_shared<quorral::FrameClip>(atlas->getTextures("loading_"), 3));
  for (const Ptr<quorral::Image>& image : {overlay->circle, Ptr<quorral::Image>(overlay->clip)}) {
    image->alignPivot();
    image->setX(x);
    image->setY(y);
  }
  // Only the clip needs the juggler, since the circle is turned by advanceTime().
  Display::current().juggler().add(overlay->clip);
}

void showIndicator(bool visible) {
  if (!overlay->clip) return;
  overlay->circle->setVisible(visible);
  overlay->clip->setVisible(visible);
  if (visible) {
    overlay->clip->play();
  } else {
    overlay->clip->stop();
  }
}

}  // namespace

void LoadingDialog::create() {
  if (overlay) return;
  overlay = std::make_unique<Overlay>();
  // Has the sprite disposed at shutdown instead of leaving it to the destruction of globals.
  runtime::atShutdown(destroy);
  // Gives the overlay the size of the canvas, which centring puts over the scenes.
  const auto area = std::make_shared<quorral::Quad>(Engine::sceneWidth(), Engine::sceneHeight(), 0);
  area->setAlpha(0);
  overlay->sprite->addChild(area);
}

void LoadingDialog::destroy() {
  if (!overlay) return;
  overlay->sprite->dispose();
  overlay = nullptr;
}

void LoadingDialog::show(bool blocks) {
  makeIndicator();
  // An overlay that lets touches through is taken down first, so that it can be added again as
  // modal. The reverse doesn't happen: show(false) leaves a blocking overlay blocking.
  if (blocks && !overlay->sprite->touchable()) hide();
  if (!isShown()) {
    overlay->sprite->setTouchable(blocks);
    PopUpManager::addPopUp(overlay->sprite,
                           {.isModal = blocks, .level = tolvane::PopUpManner::COVER});
  }
  showIndicator(!overlay->loadingMode);
}

void LoadingDialog::hide() {
  if (!overlay) return;
  showIndicator(false);
  PopUpManager::removePopUp(overlay->sprite);
}

bool LoadingDialog::isShown() {
  return overlay && PopUpManager::isPopUp(overlay->sprite.get());
}

void LoadingDialog::advanceTime(double seconds) {
  if (!overlay) return;
  overlay->passedTime += seconds;
  if (isShown() && !overlay->loadingMode && overlay->circle) {
    // A quarter turn after 1.25 seconds. The time also grows while the overlay is hidden, so the
    // circle does not restart from zero.
    overlay->circle->setRotation(2 * std::numbers::pi * overlay->passedTime / ROTATE_TIME);
  }
}

void LoadingDialog::setLoadingMode(bool on) {
  // Turned on while the circle is visible, this stops its rotation at once, but the pictures stay
  // until the next show() or hide().
  overlay->loadingMode = on;
}

}  // namespace yolkmote
