/*
 * Counts the kitchenware that is finished or empty, depending on type_, and leads to the first of
 * it. setup() refreshes the badge from the player's record, and a tap scrolls to the kitchen
 * before showFirst() opens the cooking scene.
 */
#include "scene/home/ui/NoticeButtonUI.h"

#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/home/HomeScene.h"

namespace yolkmote {

NoticeButtonUI::NoticeButtonUI(HomeScene& home, std::string_view path, Type type)
    : HomePart(home, path), type_(type) {
  const auto go = [this] { this->home.scrollToKitchen([this] { showFirst(); }); };
  type == TYPE_COMPLETE ? onFirmTap("", go) : onTap("", go);
}

void NoticeButtonUI::setup() {
  const KitchenwarePart& kitchen = UserDataWrapper::kitchenwarePart();
  const auto& slots = kitchen.getKitchenwareMap();
  const int32_t num =
      type_ == TYPE_COMPLETE ? kitchen.getNumCompleted(slots) : kitchen.getNumEmpty(slots);
  // currentNum_ starts at -1, so the first setup goes on even for 0 and hides the badge.
  if (std::exchange(currentNum_, num) == num) return;
  setText("num", std::to_string(num));
  setVisible(num > 0);
  startTween("show");
}

void NoticeButtonUI::showFirst() {
  const KitchenwarePart& kitchen = UserDataWrapper::kitchenwarePart();
  // Looked up after the scroll, not at the tap; a negative type opens nothing.
  const int32_t first =
      type_ == TYPE_COMPLETE ? kitchen.getMinimumCompletedType() : kitchen.getMinimumEmptyType();
  if (first >= 0) home.showCookingScene(first, {});
}

}  // namespace yolkmote
