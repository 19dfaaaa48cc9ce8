/*
 * Runs a hidden visitor from his first appearance to his fading out, as a chain of phases.
 * startMove() sets him moving, and advanceTime() then places him by his HidingWay. A tap makes him
 * stand still while the server is asked for a prize; afterwards, or at the end of a way that does
 * not repeat, endAnime() starts the fade that leads to LOST.
 */
#include "scene/home/hidden/HideYolkmote.h"

#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "scene/home/hidden/HideYolkmoteTouchDialog.h"
#include "ui/items/ItemGetDialog.h"
#include "vorel/display/SimpleImageButton.h"

namespace yolkmote {

namespace {
constexpr double FLIP_SECONDS = 0.1, FADE_DELAY = 0.1, FADE_SECONDS = 1, RISE = 40;
}

HideYolkmote::HideYolkmote(HomeScene& home, int32_t id)
    : HomePart(home, "hideYolkmoteGroup"), id_(id), way_(HidingWay::of(id)) {
  figure_ = getDisplaySprite()->addChild(std::make_shared<quorral::Sprite>());
  figure_->setVisible(false);
  TextureCollector::loadTextureForTask(
      loads(), "hideYolko-" + std::to_string(id),
      guard(this, [this](const auto& picture) { appearAs(picture); }));
}

HideYolkmote::~HideYolkmote() {
  figure_->removeFromParent(true);
}

void HideYolkmote::appearAs(const Ptr<Texture>& picture) {
  if (!picture) {
    phase_ = LOST;
    return;
  }
  const auto button = figure_->addChild(std::make_shared<vorel::SimpleImageButton>(picture));
  button->setName(BUTTON);
  button->alignPivot();
  // The pivot stays in the middle for the spin in fade(). Moving the button by its pivot puts its
  // upper left corner at the figure's origin: a pivot of (40, 30) places the button at (40, 30).
  if (!way_.byItsCentre) {
    button->setX(button->pivotX());
    button->setY(button->pivotY());
  }
  onFirmTap(BUTTON, [this] { triggered(); });
}

void HideYolkmote::startMove() {
  if (phase_ != HIDING) return;
  phase_ = MOVING;
  figure_->setVisible(true);
  move();
}

void HideYolkmote::advanceTime(double seconds) {
  // In FOUND the clock rests, so he waits where he was tapped.
  if (phase_ != MOVING && phase_ != LEAVING) return;
  time_ += seconds;
  phase_ == MOVING ? move() : fade();
}

void HideYolkmote::move() {
  // Keeps a repeating way below its duration, so the ending below is reached only by one that runs
  // once.
  if (way_.repeats) time_ = std::fmod(time_, way_.duration());
  const HidingWay::Pose pose = way_.at(time_);
  figure_->setX(pose.x);
  figure_->setY(pose.y);
  figure_->setRotation(pose.rotation);
  if (time_ >= way_.duration()) endAnime();
}

void HideYolkmote::triggered() {
  // Leaving MOVING at the first tap keeps a second one from sending another request.
  if (phase_ != MOVING) return;
  phase_ = FOUND;
  SoundManager::playEffect(SoundEffectConstants::HOME_YOLKMOTE_TAP_1);
  const Later<void()> paid = guard(this, [this] {
    home.updateInfoButton();
    endAnime();
  });
  using Show = Later<void(const Later<void()>& showPrize)>;
  const Show show = guard(this, [this](const Later<void()>& showPrize) {
    // With a prize he stays until the dialogs are done and paid runs; without one he leaves at
    // once.
    if (showPrize) return HideYolkmoteTouchDialog::show(id_, home, showPrize);
    // The guide would wait for the dialog.
    Engine::resumeGuideTalk();
    endAnime();
  });
  const auto apply = [paid, show](const Value& answer) {
    player().hideYolkoId = 0;
    const auto prize = answer.maybe<GetItemResult>();
    if (!prize || !prize->item) return show({});
    show(ItemGetDialog::owe(prize, paid, uiText("hide.yolkmote.touch.prize"),
                            uiText("hide.yolkmote.touch.title2")));
  };
  home.request(PacketUtil::create(TuvServletConstants::HOME_HIDE_YOLKO), always(apply));
}

void HideYolkmote::endAnime() {
  phase_ = LEAVING;
  // fade() counts its seconds from here.
  time_ = 0;
  leavesFromY_ = figure_->y();
  figure_->setTouchable(false);
}

/// He spins about his own axis, rises and is gone.
void HideYolkmote::fade() {
  // The scale swings from 1 to -1 and back in 0.2 seconds: at 0.05 it is 0, at 0.1 it is -1.
  part(BUTTON)->setScaleX(2 * std::abs(std::fmod(time_ / FLIP_SECONDS, 2) - 1) - 1);
  // Cubic, so he lingers at first: at 0.6 seconds the rate is 0.5, gone is 0.125, and he has risen
  // 5.
  const double gone = std::pow(std::clamp((time_ - FADE_DELAY) / FADE_SECONDS, 0.0, 1.0), 3);
  figure_->setAlpha(1 - gone);
  figure_->setY(leavesFromY_ - RISE * gone);
  if (gone < 1) return;
  phase_ = LOST;
  figure_->setVisible(false);
  // Also reached by one who was never tapped, whose id no answer has cleared.
  player().hideYolkoId = 0;
}

}  // namespace yolkmote
