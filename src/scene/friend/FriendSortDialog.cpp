#include "scene/friend/FriendSortDialog.h"

#include "data/FriendSortUtil.h"
#include "engine/Engine.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {

std::string buttonOf(int32_t type) {
  return "sortBtn" + std::to_string(type);
}

}  // namespace

void FriendSortDialog::show(int32_t currentType, Later<void(int32_t)> callback) {
  Engine::pushScene(std::make_shared<FriendSortDialog>(currentType, std::move(callback)));
}

FriendSortDialog::FriendSortDialog(int32_t currentType, Later<void(int32_t)> callback)
    : ModalScene({.layout = "FriendSortDialogLayout", .type = TYPE_CAPTURED_COVER, .locks = false},
                 std::move(callback)),
      currentType_(std::clamp(currentType, 0, FriendSortUtil::SORTTYPE_MAX - 1)) {}

void FriendSortDialog::layoutBuilt(const BuildResult&) {
  for (int32_t type = 0; type < FriendSortUtil::SORTTYPE_MAX; ++type) {
    part<vorel::ContainerButton>(buttonOf(type))->setTweenDisable();
    onTap(buttonOf(type), [this, type] {
      selectSort_ = type;
      mark("selectedSprite", type);
    });
  }
  part(buttonOf(currentType_))->setTouchable(false);
  mark("currentSprite", currentType_);
  onTap("changeBtn", [this] { close(selectSort_); });
}

void FriendSortDialog::mark(std::string_view marker, int32_t type) {
  const auto button = part(buttonOf(type)), sign = part(marker);
  sign->setX(button->x());
  sign->setY(button->y());
  sign->setVisible(true);
}

}  // namespace yolkmote
