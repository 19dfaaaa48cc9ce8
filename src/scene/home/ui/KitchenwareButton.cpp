/*
 * Shows one kitchenware type's place on the wall and opens its cooking scene, or explains the
 * lock. setup() derives the look from the player's record; advanceTime() keeps the rest time
 * running during cooking and calls setup() again when the cooking has finished. The last shown id,
 * state and time are remembered so that unchanged parts aren't written again.
 */
#include "scene/home/ui/KitchenwareButton.h"

#include "data/GameSetting.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/home/HomeScene.h"
#include "ui/kit/Tell.h"
#include "ui/kit/TimeTexts.h"

namespace yolkmote {

KitchenwareButton::KitchenwareButton(HomeScene& home, int32_t type)
    : HomePart(home, "kitchenwareGroup.kitchenware" + std::to_string(type)), type_(type) {
  onFirmTap("button", [this] { triggered(); });
  onTap("lockButton", [this] { explainLock(); });
}

void KitchenwareButton::setup() {
  const KitchenwarePart& kitchen = UserDataWrapper::kitchenwarePart();
  const auto slot = kitchen.getKitchenwareByType(type_);
  const bool cooking = kitchen.isCookingByKitchenware(slot);
  available_ = kitchen.isAvailableByKitchenware(slot, 0, !cooking);
  setShown("stateSprite", available_);
  setShown("button", available_);
  // When the second condition fails too, both buttons stay hidden and the place looks empty.
  setShown("lockButton", !available_ && kitchen.hasKitchenwareByType(type_, true));
  if (!available_) return;

  const int32_t id = kitchen.getHighestGradeKitchenwareIdByKitchenware(slot);
  if (std::exchange(shownId_, id) != id) setPicture("image", "kitchen0@image" + std::to_string(id));
  const State state = kitchen.finishedCookingByKitchenware(slot) ? FINISHED
                      : cooking                                  ? COOKING
                                                                 : IDLE;
  // The enum's value is part of the pose's name: COOKING gives "state1". UNSET differs from the
  // three real states, so the first setup of an available place poses in any case.
  if (std::exchange(state_, state) != state) pose("stateSprite", "state" + std::to_string(state));
  setShown("newSprite", state == IDLE && player().getNewRecipeCount(type_) > 0);
  play("stateSprite", "show");
  if (state == COOKING) showRestTime();
}

void KitchenwareButton::advanceTime() {
  if (!available_ || state_ != COOKING) return;
  UserDataWrapper::kitchenwarePart().finishedCooking(type_) ? setup() : showRestTime();
}

void KitchenwareButton::showRestTime() {
  // A time that has run out counts as 0, and as shownRest_ starts at -1, even a first 0 is
  // written.
  const int32_t rest = std::max(UserDataWrapper::kitchenwarePart().getRestCookingTime(type_), 0);
  if (std::exchange(shownRest_, rest) == rest) return;
  setText("making.time", countdownText("cooking.time", rest));
}

void KitchenwareButton::triggered(const std::optional<NavigateParam>& navigateParam) {
  home.showCookingScene(type_, navigateParam, part("button"));
}

void KitchenwareButton::explainLock() const {
  if (const auto first = GameSetting::getKitchenwareByType(type_, 0)) tell(first->conditionDesc);
}

}  // namespace yolkmote
