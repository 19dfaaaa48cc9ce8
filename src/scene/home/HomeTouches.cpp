// The creature under the finger: it pays at once, and at the touches that the server has scheduled
// it speaks, drops something or makes it rain. The counts go with the next request, whichever it
// is.
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeWidgets.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Chance.h"

namespace yolkmote {

using Creature = vorel::ManuallySpineButton;
using Sound = SoundEffectConstants;

namespace {

constexpr int32_t TOUCH_REWARD = 0;
/// Of a draw for the sound of a release: above this, the creature swings as well.
constexpr double RARE_SWING = 0.97;
constexpr double REACTION_SWING_SECONDS = 3;

int32_t getBonusValue() {
  const auto range = player().getTouchBonusRange();
  if (range.empty()) return 0;
  const auto [low, high] = std::minmax({range[0], range.size() > 1 ? range[1] : 0});
  return runtime::toInt(std::floor(between(low, high + 1.0)));
}

void playTouchSound(double draw = runtime::random()) {
  SoundManager::playEffect(draw > 0.5 ? Sound::HOME_YOLKMOTE_TAP_1 : Sound::HOME_YOLKMOTE_TAP_2);
}

}  // namespace

void HomeScene::wireCreature() {
  Creature& creature = *ui_->creature;
  const auto origin = part("yolkmoteGroup.origin");
  creature.setOrigin(origin->x(), origin->y());
  creature.setReleaseBeganCallback([this] { released(); });
  // So that rubbing doesn't turn the page.
  creature.setTouchBeganCallback([this] { setHorizontalScrollPolicy("off"); });
  creature.setTouchEndedCallback([this] { setHorizontalScrollPolicy("auto"); });
  ui_->shield.yolkmoteQuad->addEventListener(quorral::TouchEvent::TOUCH,
                                             [this](Event& event) { shieldTouched(event); });
  onTap("dropItemButton", [this] { triggeredDropItemButton(); });
  // The very first touch is only a greeting.
  if (player().isFirstYolkmoteTouch()) return;
  onTap("yolkmoteButton", [this] { touched(false); });
  creature.setRubCallback([this] { touched(true); });
}

void HomeScene::touched(bool isRub) {
  if (!Engine::isTopScene(this) || (!isRub && isTutorial() && isTouchEventLocked())) return;
  addMoneyByIndex(TOUCH_REWARD);
  ui_->touchText.show(isRub);
  checkTouchParam();
  if (isRub) playTouchSound();
}

void HomeScene::released() {
  ui_->shield.raise();
  const double draw = runtime::random();
  playTouchSound(draw);
  if (draw > RARE_SWING && touchEventLocks_ == 0)
    ui_->creature->startSwingAnime(between(0.25, 1), lockTouchEvent());

  const auto curtain = part("firstYolkmoteTouchBG");
  if (!curtain->visible()) return;
  curtain->setVisible(false);
  playHomeMusic();
  resumeTutorial();
}

void HomeScene::shieldTouched(Event& event) {
  const auto drop = part("dropItemButton");
  if (const auto* touch =
          static_cast<quorral::TouchEvent&>(event).getTouch(*ui_->shield.yolkmoteQuad);
      touch && drop->hitTest(touch->getLocation(drop.get()))) {
    quorral::TouchEvent copy({*touch});
    copy.touches[0].target = drop;
    drop->invokeListeners(copy);
  }
  ui_->creature->invokeListeners(event);
}

void HomeScene::addMoneyByIndex(int32_t index, const std::string& animation) {
  const auto& rewards = orEmpty(GameSetting::getRule().touchRewards);
  const double reward = index < std::ssize(rewards) ? rewards[index] : 0;
  const int32_t bonus = index == TOUCH_REWARD ? getBonusValue() : 0;
  HomePart::earn(reward * player().getRank() * (1.0 + bonus));
  ResidentMenuUI_Yolkmote::updateMoney(animation);
  LocalData& device = *DataStorage::getLocalData();
  device.incrementPendingNum(index);
  if (bonus > 0) device.addPendingBonusValue(bonus);
}

// ---- events --------------------------------------------------------------------------------

Later<void()> HomeScene::lockTouchEvent() {
  ++touchEventLocks_;
  return guard(this, [this] { --touchEventLocks_; });
}

bool HomeScene::isTouchEventLocked() const {
  return touchEventLocks_ > 0 || ui_->serif.isPlaying();
}

void HomeScene::checkTouchParam() {
  LocalData& device = *DataStorage::getLocalData();
  const auto next = player().getNextTouchEvent();
  if (!next) return;
  const bool processable = !isTouchEventLocked();
  if (processable) device.incrementTouchNumForEvent();
  if (next->touchNum != device.getTouchNumForEvent()) return;
  if (processable && !next->isHeaven()) {
    processPlayVoice(*next);
    if (next->isDropItem() && !player().existsDropItemEvent()) processDropItem(next);
    processAnime();
  } else if (processable && !player().existsHeavenEvent()) {
    processHeaven(next);
  }
  if (!player().updateNextTouchEvent())
    request(PacketUtil::create(TuvServletConstants::GENERAL_EXTRA), {});
}

void HomeScene::processAnime() {
  const auto def = GameSetting::getYolkmote(player().getPlacedYolkmoteId());
  if (!def) return;
  if (!def->disabledSpine && (runtime::random() > 0.5 || isTutorial()))
    return ui_->creature->startSwingAnime(REACTION_SWING_SECONDS, lockTouchEvent());
  const bool swings = def->dropAnime == YolkmoteDef::DROP_ANIME_SWING;
  playOnCreature(swings ? Creature::TWEEN_ITEM_0 : Creature::TWEEN_ITEM_1);
}

void HomeScene::playOnCreature(const std::string& tween, const std::function<void()>& then) {
  const Later<void()> ended = guard(this, [unlock = lockTouchEvent(), then] {
    if (then) then();
    unlock();
  });
  if (!ui_->creature->startTween(tween, true, always([ended] { ended(); }))) ended();
}

void HomeScene::processDropItem(const Ptr<TouchEventParam>& param) {
  player().setDropItemEvent(param);
  const auto fall = guard(this, [this, param](const Ptr<Texture>& texture) {
    if (!texture) return player().removeDropItemEvent();
    setTexture("imgDrop", texture);
    setShown("dropItemButton", true);
    play("imgDrop", param->isDropItem0() ? "drop1" : "drop2",
         guard(this, [this] { part("dropItemButton")->setTouchable(true); }));
  });
  TextureCollector::loadTextureRsrc(YolkmoteUtil::getDropItemIconName(*param), fall);
}

void HomeScene::triggeredDropItemButton() {
  const auto param = player().getDropItemEvent();
  SoundManager::playEffect(Sound::HOME_ITEM_GET);
  part("dropItemButton")->setTouchable(false);
  const Later<void()> gone = guard(this, [this] {
    setShown("dropItemButton", false);
    player().removeDropItemEvent();
  });
  // A silent login has made a new player's record, which knows of no drop.
  if (!param) return gone();
  play("imgDrop", "acquire_start", guard(this, [this, param, gone] {
         addMoneyByIndex(param->getTouchIndex());
         play("imgDrop", "acquire_finish", gone);
       }));
}

void HomeScene::processHeaven(const Ptr<TouchEventParam>& param) {
  player().setHeavenEvent(param);
  const Later<void()> landed = lockTouchEvent();
  Engine::cancelTouches();
  SoundManager::playEffect(Sound::HOME_HEAVEN_SHAKE);
  ui_->heaven.prepare();
  playOnCreature(Creature::TWEEN_FEVER, [this, param, landed] {
    playOnCreature(Creature::TWEEN_SHOOT, [this] {
      SoundManager::playEffect(Sound::HOME_HEAVEN_SHINE);
      if (isTutorial()) resumeTutorial();
    });
    ui_->heaven.generate(param->paramByte, landed);
  });
}

void HomeScene::heavenEnded() {
  player().removeHeavenEvent();
  SoundManager::playEffect(oneOf({Sound::HOME_HEAVEN_VOICE1, Sound::HOME_HEAVEN_VOICE2,
                                  Sound::HOME_HEAVEN_VOICE3, Sound::HOME_HEAVEN_VOICE4}));
  if (isTutorial()) resumeTutorial();
}

}  // namespace yolkmote
