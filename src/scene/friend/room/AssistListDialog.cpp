#include "scene/friend/room/AssistListDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/player/Assists.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/resources/TextureCollector.h"

namespace yolkmote {

namespace {

/// By what the item does for its owner, and not by what it does as an assist.
bool isOffered(const UsefulDef& item, const KitchenwareData& slot) {
  const int32_t barred = slot.target == KitchenwareData::TARGET_SUCCESS
                             ? AbilityParam::KIND_HAPPENING_PROB
                             : AbilityParam::KIND_SUCCESS_PROB;
  return item.assistAbilities &&
         std::ranges::none_of(orEmpty(item.abilities),
                              [&](const auto& ability) { return ability->equalsKind(barred); });
}

std::string iconOf(int32_t usefulId) {
  return YolkmoteUtil::getItemIconName(ItemParam::KIND_USEFUL, usefulId);
}

}  // namespace

AssistListDialog::AssistListDialog(Ptr<KitchenwareData> kitchenwareData,
                                   Later<void(int32_t)> callback)
    : ModalScene({.layout = "AssistListDialog", .menu = VISIBLE_ON_LOWER_UI_ALL}),
      kitchenwareData_(std::move(kitchenwareData)),
      callback_(std::move(callback)) {}

void AssistListDialog::layoutBuilt(const BuildResult&) {
  std::vector<int32_t> ids;
  for (const auto& [id, held] : UserDataWrapper::usefulPart().getUsefulMap()) {
    const auto item = valueAt(GameSetting::def().usefulMap, id);
    if (!item || !isOffered(*item, *kitchenwareData_)) continue;
    ids.push_back(id);
    TextureCollector::loadTextureForTask(queue, iconOf(id), {});
  }
  items_.setup(*this, "list", "_AssistListItem", {.left = 10, .empty = "empty"},
               [this](Row& row, int32_t id) { bind(row, id); });
  items_.show(std::move(ids));
  onUpdate([this] { items_.refresh(); });
  closeOnTap("btn_back");
}

void AssistListDialog::updateKitchenwareData(Ptr<KitchenwareData> kitchenwareData) {
  kitchenwareData_ = std::move(kitchenwareData);
  items_.refresh();
}

void AssistListDialog::bind(Row& row, int32_t usefulId) {
  const auto item = GameSetting::getUseful(usefulId);
  const bool isUsed = kitchenwareData_ && kitchenwareData_->existsUsefulIdInAssist(usefulId);
  row.setPicture("icon", iconOf(usefulId));
  row.setText("name", item->name);
  row.setText("friendly", uiText("add.mark", assistFriendliness(*item, GameSetting::getRule())));
  row.setText("num", std::to_string(UserDataWrapper::usefulPart().getNumUseful(usefulId)));
  row.setShown("disable", isUsed);
  row.setEnabled("button", !isUsed);
  row.onTap("button", [this, usefulId] { callback_(usefulId); });
}

}  // namespace yolkmote
