#include "scene/gacha/GachaActionDialog.h"

#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "scene/gacha/GachaMultiResultDialog.h"
#include "scene/gacha/GachaResultDialog.h"
#include "ui/kit/OnTouch.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using quorral::TouchPhase;
using vorel::SpineModel;

namespace {

constexpr const char* LAYOUT = "GachaActionDialog";
constexpr const char* BIG_EGGS[] = {"normalegg", "silveregg", "goldegg"};  ///< by rarity
constexpr size_t EGGS_ON_THE_CAR = 3;

std::string eggOf(const GachaDraw& draw) {
  return "gacha1@egg_" + std::to_string(draw.rarity);
}

std::string machineOf(int32_t gachaId) {
  const auto def = GameSetting::getGacha(gachaId);
  return StringUtil::format("gacha-%1-machine_spine", def ? def->rsrc : 0);
}

}  // namespace

// ---- coming and going ----------------------------------------------------------------------

Ptr<GachaActionDialog> GachaActionDialog::show(int32_t gachaId, GachaDraws draws,
                                               Later<void()> callback) {
  const auto dialog =
      std::make_shared<GachaActionDialog>(gachaId, std::move(draws), std::move(callback));
  Engine::pushScene(dialog, TransitionEffect::TYPE_NONE, false);
  return dialog;
}

void GachaActionDialog::preload(int32_t gachaId, Later<void()> callback) {
  const auto loads = std::make_shared<TaskQueue>();
  const auto built = std::make_shared<Ptr<DisplayObject>>();
  Engine::setupLayoutForTask(
      loads, LAYOUT, always([built](const BuildResult& result) { *built = result.sprite(); }));
  loads->addTask(always([loads, gachaId] {
    SpineModel::preload(machineOf(gachaId), always([loads] { loads->taskDone(); }));
  }));
  loads->startTask(always([built, callback](double progress) {
    if (progress < 1 || !*built) return;
    std::exchange(*built, nullptr)->dispose();
    callback();
  }));
}

GachaActionDialog::GachaActionDialog(int32_t gachaId, GachaDraws draws, Later<void()> callback)
    : Screen(LAYOUT, TYPE_CAPTURED_COVER),
      gachaId_(gachaId),
      draws_(std::move(draws)),
      callback_(std::move(callback)) {
  disabledUpperButton = true;
  setVisible(false);
}

void GachaActionDialog::layoutBuilt(const BuildResult&) {
  queue->addTask(guard(this, [this] {
    part<SpineModel>("machine")->load(machineOf(gachaId_),
                                      always([task = queue] { task->taskDone(); }));
  }));
  onTouch(part("quad"), TouchPhase::BEGAN, [this] { touchBegan(); });
  onTouch(part("quad"), TouchPhase::ENDED, [this] { touchEnded(); });
  onTap("skipButton", [this] { skipAll(); });
}

void GachaActionDialog::addedToContainer() {
  Engine::lockTouchInput(LAYOUT);
  setVisibleState(VISIBLE_ON_WITHOUT_LOWER_BUTTON);
}

void GachaActionDialog::transitionOpenFinished() {
  draws_.empty() ? std::exchange(callback_, {})() : start();
}

void GachaActionDialog::startWithParam(GachaDraws draws, Later<void()> callback) {
  draws_ = std::move(draws);
  callback_ = std::move(callback);
  start();
}

void GachaActionDialog::backButtonCallback() {
  const auto callback = std::exchange(callback_, {});
  Screen::backButtonCallback();
  Engine::popScene(self<GachaActionDialog>());
  callback();
}

// ---- the machine ---------------------------------------------------------------------------

void GachaActionDialog::start() {
  setVisible(true);
  loadCar();
  animate("machine", "start1_loop");
  play("machineGroup", "start");
  Engine::unlockTouchInput(LAYOUT);
}

void GachaActionDialog::touchBegan() {
  isTouched_ = true;
  if (state_ == STATE_NONE && !wantsShot_) crank();
}

void GachaActionDialog::touchEnded() {
  if (!std::exchange(isTouched_, false)) return;  // It came down under a lock.
  switch (state_) {
    case STATE_NONE:
      wantsShot_ = true;
      return;
    case STATE_START:
      return shoot();
    case STATE_CAR:
      freeze("car");
      return crackEgg();
    case STATE_RESULT:
      return showPrizes();
    default:
      return;
  }
}

void GachaActionDialog::crank() {
  setShown("hint", false);
  animate("machine", isSingle() ? "start4" : "start2", [this] {
    if (wantsShot_) return shoot();
    state_ = STATE_START;
    animate("machine", "start6_loop");
  });
}

void GachaActionDialog::shoot() {
  state_ = STATE_SHOOT;
  dropEgg(0);
  animate("machine", isSingle() ? "start5" : "start3", [this] { driveCar(); });
}

void GachaActionDialog::dropEgg(size_t index) {
  if (index == draws_.size()) return;
  SoundManager::playEffect(SoundEffectConstants::GACHA_EGG_SHOOT);
  setShown("posGroup", true);
  setPicture("egg.egg", eggOf(draws_[index]));
  pose("posGroup.pos0", "pos" + std::to_string(index % 3));
  play("posGroup.pos0", "show", guard(this, [this, index] { dropEgg(index + 1); }));
}

// ---- the car and the big egg ---------------------------------------------------------------

void GachaActionDialog::loadCar() {
  for (size_t i = 0; i < std::min(draws_.size(), EGGS_ON_THE_CAR); ++i) {
    TextureCollector::loadTexture(
        eggOf(draws_[i]), guard(this, [this, i](const Ptr<quorral::Texture>& egg) {
          if (egg) part<SpineModel>("car")->changeTexture(egg, "egg" + std::to_string(i), "egg");
        }));
  }
  // Two eggs leave the car's third place empty.
  for (size_t i = draws_.size(); i < EGGS_ON_THE_CAR; ++i) {
    part<SpineModel>("car")->changeTexture(quorral::Texture::empty(1, 1), "egg" + std::to_string(i),
                                           "egg");
  }
}

void GachaActionDialog::driveCar() {
  state_ = STATE_CAR;
  fade("machineGroup", "carGroup");
  setVisibleState(VISIBLE_ON_LOWER_SPRITE);
  setShown("skipButton", true);
  animate("car", isSingle() ? "start" : "start2", [this] {
    SoundManager::playEffect(SoundEffectConstants::GACHA_EGG_FLY);
    crackEgg();
  });
}

void GachaActionDialog::crackEgg() {
  state_ = STATE_RESULT;
  fade("carGroup", "resultGroup");
  const auto rarity = static_cast<size_t>(draws_.front().rarity);
  if (rarity < std::size(BIG_EGGS)) animate("result", BIG_EGGS[rarity], [this] { showPrizes(); });
}

void GachaActionDialog::skipAll() {
  SoundManager::stopEffectAll();
  showPrizes();
}

void GachaActionDialog::showPrizes() {
  if (std::exchange(state_, STATE_PRIZES) == STATE_PRIZES) return;
  freeze("car");
  freeze("result");
  setShown("skipButton", false);
  const auto done = guard(this, [this] { backButtonCallback(); });
  isSingle() ? GachaResultDialog::show(draws_.front(), done)
             : GachaMultiResultDialog::show(draws_, done);
}

/// The next picture covers the whole screen, and comes in over the one before.
void GachaActionDialog::fade(const char* from, const char* to) {
  setShown(to, true);
  play(to, "show", guard(this, [this, from] { setShown(from, false); }));
}

void GachaActionDialog::animate(const char* model, const std::string& animation,
                                std::function<void()> done) {
  const auto skeleton = part<SpineModel>(model);
  skeleton->show();
  skeleton->changeAnimation(animation, true, guard(this, [this, state = state_, done] {
                              if (done && state == state_) done();
                            }));
}

void GachaActionDialog::freeze(const char* model) {
  part<SpineModel>(model)->changeTimeScale(0);
}

}  // namespace yolkmote
