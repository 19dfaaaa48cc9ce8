#include "scene/friend/room/RoomKitchen.h"

#include "data/compati/OwnedData.h"
#include "data/player/Assists.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UsefulPart.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/FriendlyResultDialog.h"
#include "scene/friend/FriendlyRewardDialog.h"
#include "scene/friend/room/AssistConfirmDialog.h"
#include "scene/friend/room/AssistListDialog.h"

namespace yolkmote {

namespace {

constexpr int32_t MENU = MenuConstants::VISIBLE_ON_LOWER_UI_ALL;

std::string nodeOf(int32_t type) {
  return "kitchenware" + std::to_string(type);
}

bool isStillCooking(const Ptr<KitchenwareData>& slot) {
  return slot && slot->isCooking() &&
         !UserDataWrapper::kitchenwarePart().finishedCookingByKitchenware(slot);
}

/// With `held`, by an item that the player has.
bool isAssistable(const Ptr<KitchenwareData>& slot, bool held) {
  return isStillCooking(slot) &&
         std::ranges::any_of(GameSetting::def().usefulMap, [&](const auto& item) {
           return canAssist(*item.second, *slot) &&
                  (!held || UserDataWrapper::usefulPart().hasUseful(item.first));
         });
}

}  // namespace

RoomKitchen::RoomKitchen(Screen& room, Profile owner) : room_(room), owner_(std::move(owner)) {
  for (int32_t type = 0; type < TYPES; ++type) {
    room_.setShown(nodeOf(type), false);
    room_.onTap(nodeOf(type) + ".button", [this, type] {
      if (cooking_[type]) openList(type);
    });
  }
}

void RoomKitchen::setup(const Ptr<UserRoomInfo>& info) {
  take(info);
  updateCounters();
}

// ---- what shows --------------------------------------------------------------------------------

Ptr<KitchenwareData> RoomKitchen::slot(int32_t type) const {
  return valueAt(info_->kitchenwareMap, type);
}

void RoomKitchen::take(const Ptr<UserRoomInfo>& info) {
  info_ = info;
  for (int32_t type = 0; type < TYPES; ++type) refresh(type);
}

void RoomKitchen::refresh(int32_t type) {
  const KitchenwarePart& kitchen = UserDataWrapper::kitchenwarePart();
  const auto record = slot(type);
  const std::string node = nodeOf(type);
  const bool exists = kitchen.isAvailableByKitchenware(record, 0, !record || !record->isCooking());
  room_.setShown(node, exists);
  cooking_[type] = exists && isStillCooking(record);
  if (!exists) return;
  room_.setPicture(
      node + ".image",
      "kitchen0@image" + std::to_string(kitchen.getHighestGradeKitchenwareIdByKitchenware(record)));
  const bool assistable = isAssistable(record, false);
  room_.part(node + ".button")->setTouchable(assistable);
  room_.setShown(node + ".stateSprite", assistable);
  room_.play(node + ".stateSprite", assistable ? "beckon" : "");
}

void RoomKitchen::advanceTime(double seconds) {
  sinceCheck_ += seconds;
  if (sinceCheck_ < UPDATE_INTERVAL) return;
  sinceCheck_ = 0;
  for (int32_t type = 0; type < TYPES; ++type) {
    if (cooking_[type] && !isStillCooking(slot(type))) refresh(type);
  }
}

int32_t RoomKitchen::assistsToday() const {
  return info_->assistData ? info_->assistData->num : 0;
}

bool RoomKitchen::hasAssistsLeft() const {
  return assistsToday() < GameSetting::getRule().maxAssistPerDay;
}

int32_t RoomKitchen::getNumAssistable() const {
  return static_cast<int32_t>(std::ranges::count_if(
      info_->kitchenwareMap, [](const auto& entry) { return isAssistable(entry.second, true); }));
}

void RoomKitchen::updateCounters() {
  room_.setText("assistGroup.num", uiText("friendRoom.assist.num", assistsToday(),
                                          GameSetting::getRule().maxAssistPerDay));
  room_.setShown("assistGroup.enableGroup", hasAssistsLeft());
  room_.setShown("assistGroup.disableGroup", !hasAssistsLeft());

  const int32_t assistable = getNumAssistable(), count = hasAssistsLeft() ? assistable : 0;
  const auto button = room_.part("assistButton");
  button->setVisible(count > 0 && button->alpha() > 0);
  if (std::exchange(numAssistable_, count) == count || count == 0) return;
  room_.setText("assistButton.num", std::to_string(count));
  room_.play("assistButton", "show");
}

void RoomKitchen::fade(double roomPage, double kitchenPage) {
  const auto button = room_.part("assistButton"), counter = room_.part("assistGroup");
  button->setAlpha(roomPage);
  button->setVisible(roomPage > 0 && numAssistable_ > 0);
  counter->setAlpha(kitchenPage);
  counter->setVisible(kitchenPage > 0);
}

// ---- helping -----------------------------------------------------------------------------------

void RoomKitchen::openList(int32_t type) {
  list_ = AssistListDialog::show(
      slot(type), guard(&room_, [this, type](int32_t usefulId) { offer(type, usefulId); }));
}

void RoomKitchen::offer(int32_t type, int32_t usefulId) {
  if (!hasAssistsLeft())
    return tell(uiText("friendRoom.assist.over.desc"), uiText("friendRoom.assist.over.title"), {},
                MENU);
  AssistConfirmDialog::show(usefulId,
                            guard(&room_, [this, type, usefulId] { send(type, usefulId); }));
}

void RoomKitchen::send(int32_t type, int32_t usefulId) {
  const auto list = list_.lock();
  if (!list) return;
  const auto apply = [usefulId](const Value& answer) {
    const auto result = answer.maybe<FriendAssistResult>();
    if (!result) return;
    player().updateFriendlyData(result->userRoomInfo->friendlyData);
    UserDataWrapper::usefulPart().consumeUseful(usefulId, 1);
  };
  const auto show = [=, this](const Value& answer) {
    const auto result = answer.maybe<FriendAssistResult>();
    take(result ? result->userRoomInfo : answer.at(1).as<UserRoomInfo>());
    if (const auto open = list_.lock()) open->updateKitchenwareData(slot(type));
    if (result) return assisted(type, usefulId, *result);
    tell(uiText("friendRoom.warning." + std::to_string(std::abs(answer.at(0).at(0).asInt()))));
  };
  // The list is what the player could touch meanwhile.
  list->request(
      PacketUtil::createWithInt(Words::FRIEND_ASSIST, {owner_->encodedUid, type, usefulId}),
      always(apply), guard(&room_, show));
}

void RoomKitchen::assisted(int32_t type, int32_t usefulId, const FriendAssistResult& result) {
  showPopup(type, usefulId);
  updateCounters();
  if (result.lastFriendly == player().getFriendly(owner_->encodedUid)) {
    tell(uiText("friendlyResult.full.assist.desc"), uiText("friendlyResult.full.assist.title"));
  } else {
    const FriendlyRewardDialog::Entry passed = {owner_->encodedUid, result.lastFriendlyLevel,
                                                owner_};
    FriendlyResultDialog::show(
        uiText("friendlyResult.title"), uiText("friendlyResult.assist.desc"), result.addFriendly,
        always([passed] { FriendlyRewardDialog::show({passed}, {}, MENU); }), MENU);
  }
  Screen::updateScenes();
}

void RoomKitchen::showPopup(int32_t type, int32_t usefulId) {
  const std::string popup = nodeOf(type) + ".popupGroup.friendly";
  const int32_t value =
      assistFriendliness(*GameSetting::getUseful(usefulId), GameSetting::getRule());
  if (value <= 0) return;
  room_.setText(popup, uiText("friendRoom.popup.friendly", value));
  room_.play(popup, "start", guard(&room_, [this, popup] { room_.setShown(popup, false); }));
  room_.setShown(popup, true);
}

}  // namespace yolkmote
