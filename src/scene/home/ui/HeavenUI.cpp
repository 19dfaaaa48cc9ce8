/*
 * Runs a shower of money items in the home scene: they are shot up, land at random places and pay
 * when a finger sweeps over them. prepare() opens the floor for touches, generate() schedules the
 * launches, and advanceTime() must be polled to end the shower and restore the scene. An item goes
 * from POOLED through FLYING to LYING, then back to POOLED, by way of TAKEN if it was swept up;
 * left_ counts those that have yet to return. Touches pass the shield's hit test and end in
 * takeAt().
 */
#include "scene/home/ui/HeavenUI.h"

#include <numbers>

#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/display/Stage.h"
#include "platform/tolvane/core/DragClaim.h"
#include "scene/home/HomeScene.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/kit/SpriteExtractor.h"
#include "ui/room/HomeScroller.h"
#include "util/Chance.h"
#include "vorel/display/PressButton.h"

namespace yolkmote {

using quorral::Touch;
using quorral::TouchEvent;
using quorral::TouchPhase;
using Sound = SoundEffectConstants;

namespace {
constexpr int32_t HEAVEN_REWARD = 8;
}

HeavenUI::HeavenUI(HomeScene& home)
    : HomePart(home, "frontHeavenGroup"),
      back_(home.part<quorral::Sprite>("backHeavenGroup")),
      backItems_(back_->child<quorral::Sprite>("itemGroup")),
      frontItems_(child<quorral::Sprite>("itemGroup")),
      area_(part("quad")),
      shield_(home.part("heavenQuad")) {
  sweeps_ = quorral::Display::current().stage().addEventListener(
      TouchEvent::TOUCH, guard(this, [this](Event& event) { touched(event); }));
}

void HeavenUI::setup(Ptr<SpriteExtractor> extractor) {
  extractor_ = std::move(extractor);
  // This item is fetched just to be measured. Its phase stays POOLED, so a launch can use it
  // again.
  const Item& item = fromPool();
  itemWidth_ = item.sprite->width();
  itemHeight_ = item.sprite->height();
  updateShield();
}

void HeavenUI::setScrollPageIndex(int32_t pageIndex) {
  inRoom_ = pageIndex == HomeScroller::PAGE_ROOM;
  updateShield();
}

void HeavenUI::prepare() {
  hearButtons(home);
  prepared_ = true;
  updateShield();
}

void HeavenUI::updateShield() {
  shield_->setVisible(prepared_ && inRoom_);
}

// The callbacks of the tweens hold references to items, so items_ must be a container that keeps
// references valid when it grows at the end, as a deque does; a vector would break them.
HeavenUI::Item& HeavenUI::fromPool() {
  const auto free = std::ranges::find(items_, POOLED, &Item::phase);
  if (free != items_.end()) return *free;
  return items_.emplace_back(Item{extractor_->duplicateAll()->self<quorral::Sprite>()});
}

void HeavenUI::toPool(Item& item) {
  item.phase = POOLED;
  item.sprite->removeFromParent();
  --left_;
}

// ---- raining -------------------------------------------------------------------------------

void HeavenUI::generate(int32_t num, Later<void()> landed) {
  // An empty shower counts as landed at once, and with left_ at 0 the next advanceTime() ends it.
  left_ = std::max(num, 0);
  setVisible(true);
  back_->setVisible(true);
  if (left_ == 0) landed();
  for (int32_t i = 0; i < num; ++i)
    home.after(SHOOT_INTERVAL * i, [=, this] { launch(i == num - 1, landed); });
}

void HeavenUI::launch(bool last, const Later<void()>& landed) {
  const double left = area_->x(),
               x = between(left + itemWidth_ / 2, left + area_->width() - itemWidth_ / 2),
               y = between(itemHeight_ / 2, area_->height() - itemHeight_ / 2);
  // Higher arcs take longer.
  const double power = runtime::random(), time = 0.5 + 0.5 * power;

  Item& item = fromPool();
  item.phase = FLYING;
  SoundManager::playEffect(Sound::HOME_HEAVEN_SHOOT);
  backItems_->addChild(item.sprite);
  TweenAnimator::startItself(item.sprite, "reset");
  item.sprite->child<DisplayObject>("item")->setRotation(between(0, 2 * std::numbers::pi));

  const TweenAnimator::Callback lies = guard(this, [&item, last, landed] {
    item.phase = LYING;
    if (last) landed();
  });
  // A power of 0.5, for example, gives a topY of -600 and a flight of 0.75 s, with a halfTime of
  // 0.375.
  const Value::Map flight = {
      {"x", x}, {"y", y}, {"topY", -300 - 600 * power}, {"time", time}, {"halfTime", time / 2}};
  TweenAnimator::startTween(item.sprite, "HEAVEN", flight, guard(this, [&item, lies] {
                              SoundManager::playEffect(Sound::HOME_HEAVEN_LANDING);
                              TweenAnimator::startItself(item.sprite, "land", false, lies);
                            }));
  // At half time the item moves from the group behind the creature to the one in front. A pooled
  // item must not be put back on the stage. The countdown begins at the last launch's half time,
  // not at its landing.
  home.after(time / 2, [this, &item, last] {
    if (item.phase != POOLED) frontItems_->addChild(item.sprite);
    if (last) startCountdown();
  });
}

void HeavenUI::startCountdown() {
  endTime_ = Engine::now() + GameSetting::getRule().heavenTimeSecs * 1000;
}

bool HeavenUI::advanceTime() {
  if (!isVisible()) return false;
  // Nobody can reach them while the guide talks.
  if (endTime_ && GuideTalkPanel::isTalking()) startCountdown();
  // Items still lying are lost without pay. Those already TAKEN go back through their own
  // callback, and left_ keeps the shower open until then.
  if (endTime_ && Engine::hasCome(*endTime_)) {
    endTime_.reset();
    for (Item& item : items_) {
      if (item.phase == LYING) toPool(item);
    }
  }
  // left_ also counts items not yet launched, so the gap between two shots can't end the shower,
  // while sweeping up everything ends it before the time is over. Hiding the group makes the next
  // call answer false.
  if (left_ > 0) return false;
  endTime_.reset();
  setVisible(false);
  back_->setVisible(false);
  prepared_ = false;
  updateShield();
  home.setHorizontalScrollPolicy("auto");
  return true;
}

// ---- sweeping ------------------------------------------------------------------------------

void HeavenUI::hearButtons(const quorral::DisplayObjectContainer& holder) {
  for (const auto& child : holder.children()) {
    if (dynamic_cast<vorel::PressButton*>(child.get()))
      child->addEventListener(TouchEvent::TOUCH, sweeps_);
    if (const auto* group = dynamic_cast<quorral::DisplayObjectContainer*>(child.get()))
      hearButtons(*group);
  }
}

void HeavenUI::touched(const Event& event) {
  for (const Touch& touch : static_cast<const TouchEvent&>(event).touches) {
    const bool begins = touch.phase == TouchPhase::BEGAN, ends = touch.phase == TouchPhase::ENDED;
    // Until it is lifted, the finger turns no page, even if the shower ends before.
    if (begins && shield_->visible() && touch.isTouching(home)) {
      tolvane::dragClaim::take(touch.id, *shield_);
    } else if (begins || ends) {
      tolvane::dragClaim::release(touch.id, *shield_);
    }
    if (!ends && touch.phase != TouchPhase::HOVER) sweep(touch);
  }
}

void HeavenUI::sweep(const Touch& touch) {
  if (!shield_->visible()) return;
  const quorral::Point place = touch.getLocation(nullptr);
  if (quorral::Display::current().stage().hitTest(place) != shield_) return;
  touch.cancelled = true;  // lets go of the button on which it began
  // Lying items are children of frontItems_, so the point must be in that group's coordinates to
  // compare with their x and y.
  takeAt(touch.getLocation(frontItems_.get()));
}

// Takes every lying item whose box holds the point, so overlapping ones go together: an item at x
// 200 with a width of 60 answers to touches from 170 to 230.
void HeavenUI::takeAt(const quorral::Point& point) {
  for (Item& item : items_) {
    if (item.phase != LYING || std::abs(point.x - item.sprite->x()) > itemWidth_ / 2 ||
        std::abs(point.y - item.sprite->y()) > itemHeight_ / 2)
      continue;
    // Marked before the animation starts, so that the next move of the finger can't take the item,
    // and pay for it, twice.
    item.phase = TAKEN;
    TweenAnimator::startItself(item.sprite, "acquire", false, guard(this, [this, &item] {
                                 SoundManager::playEffect(Sound::HOME_ITEM_GET);
                                 toPool(item);
                                 home.addMoneyByIndex(HEAVEN_REWARD);
                               }));
  }
}

}  // namespace yolkmote
