// From the kitchen wall into the cooking scene, which lies over home, and back.
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "scene/home/HomeWidgets.h"
#include "scene/kitchen/CookingScene.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {
constexpr const char *GOING = "to cooking", *RETURNING = "back from cooking";
constexpr double ZOOM = 2, ZOOM_SECONDS = 0.5;
}  // namespace

void HomeScene::showCookingScene(int32_t kitchenwareType,
                                 const std::optional<NavigateParam>& navigateParam,
                                 const Ptr<DisplayObject>& zoomTo) {
  if (std::exchange(inKitchen_, true)) return;
  if (isTutorial()) Engine::resumeGuideTalk();
  Engine::lockTouchInput(GOING);
  const Later<void()> push = guard(this, [this, zoomTo = zoomTo.get()] {
    if (zoomTo) {
      const quorral::Rectangle slot = zoomTo->getBounds(this);
      ui_->scroller.zoom(ZOOM, ZOOM_SECONDS, slot.x + slot.width / 2, slot.y + slot.height / 2);
    }
    Engine::pushScene(cookingScene_);
    Engine::unlockTouchInput(GOING);
  });
  const auto prepare = guard(this, [=, this] {
    load([&] { cookingScene_->setupCookingScene(queue, kitchenwareType, navigateParam); }, push);
  });
  ResidentMenuUI_Yolkmote::sendChangeState(STATE_COOKING, prepare, false);
}

/// Nothing of home is seen now, so its two largest pictures make room.
void HomeScene::cookingShown() {
  displaySprite->setVisible(false);
  ui_->creature->finish();
  const int32_t id = player().getPlacedYolkmoteId();
  if (const auto creature = GameSetting::getYolkmote(id)) {
    Engine::removeSpineCache(YolkmoteUtil::getSpineName(id));
    TextureCollector::clearAtName(StringUtil::format("yolkmote-%1-image", creature->rsrc));
  }
  setPicture("room", "");
  TextureCollector::clearAtName(roomName_);
}

void HomeScene::cookingLeft() {
  displaySprite->setVisible(true);
  updateScenes();
  Engine::showLoading(RETURNING);
  const auto reload = [this] {
    loadRoom();
    // The guide's talk needs its own creature, whoever hides already.
    if (ui_->hideYolko && !ui_->hideYolko->isLost() &&
        !isStartableConditionByNotice(NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE))
      return;
    ui_->hideYolko.reset();
    createHideYolko();
    appearHideYolkoCookingBack_ = ui_->hideYolko.has_value();
  };
  load(reload, guard(this, [this] {
         load([this] { arrangeAroundCreature(); }, guard(this, [this] { processZoomOut(); }));
       }));
}

void HomeScene::processZoomOut() {
  Engine::hideLoading(RETURNING);
  cookingScene_->fadeOut();
  Engine::lockTouchInput(RETURNING);
  ui_->scroller.zoom(1, ZOOM_SECONDS, Engine::sceneWidth() / 2, Engine::sceneHeight() / 2,
                     guard(this, [this] { cookingGone(); }));
}

/// Without a zoom to undo, the view is back before the cooking scene has faded.
void HomeScene::cookingGone() {
  if (std::ranges::count(Engine::sceneStack(), cookingScene_) > 0)
    return after(0, [this] { cookingGone(); });
  inKitchen_ = false;
  Engine::unlockTouchInput(RETURNING);
  if (!checkNoticeTutorial()) checkVariousDialog(true);
}

}  // namespace yolkmote
