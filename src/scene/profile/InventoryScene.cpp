/*
 * Shows the player's holdings in one list whose content depends on the selected tab. The currency
 * tab lists a single null record, which picks a row layout of its own; the other tabs list item
 * records built from the player's data. Both a tab change and an update call fill, which reads
 * that data afresh, so the scene keeps no copy that could go stale.
 */
#include "scene/profile/InventoryScene.h"

#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "scene/ar/StampDetailDialog.h"
#include "ui/items/UsefulDetailDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

using Item = Ptr<ItemParam>;

// Works for any map from an id to a record pointer with a num, and so serves both useful items and
// stamps.
template <class Stock>
std::vector<Item> held(int32_t kind, const Stock& stock) {
  std::vector<Item> items;
  for (const auto& [id, record] : stock) {
    // Used-up records stay out of the list, as do those the game settings mark as private.
    if (record->num != 0 && !GameSetting::isPrivately(kind, id))
      items.push_back(std::make_shared<ItemParam>(kind, id, record->num));
  }
  return items;
}

// The item is null for this row and must not be read; the amounts come from the player.
void showCurrencies(Row& row, const Item&) {
  row.setText("charge", withCommas(player().getChargeMetal()));
  row.setText("free", withCommas(player().getFreeMetal()));
  row.setText("sub", withCommas(player().getSubMetal()));
  row.setText("lblYpCharge", withCommas(player().getChargeMoney()));
  row.setText("lblYpFree", withCommas(player().getFreeMoney()));
  row.onTap("chargeButton", [] { ResidentMenuUI_Yolkmote::showMetalShop(); });
  row.onTap("btnYp", [] { ResidentMenuUI_Yolkmote::showMoneyShop(); });
}

void showItem(Row& row, const Item& item) {
  row.setItem(*item, "icon", "name", "");
  row.setText("num", std::to_string(item->num));
  row.onTap("button", [item] {
    // fill lists only two kinds, so whatever is not useful is a stamp. A third kind would need its
    // own branch here.
    item->kind == ItemParam::KIND_USEFUL ? UsefulDetailDialog::show(item->id)
                                         : StampDetailDialog::show(item->id);
  });
}

}  // namespace

void InventoryScene::layoutBuilt(const BuildResult&) {
  rows_.setup(*this, "list", "_InventoryItem", {.empty = "empty"}, showItem);
  // Null records must go to this layout, since showItem dereferences its item.
  rows_.add(
      "_InventoryMetal", [](const Item& item) { return !item; }, showCurrencies);
  // The rows are set up before the tab bar because its callback fills them. fill in turn reads
  // tabs_, which must hold a value by then.
  tabs_.emplace(part<quorral::Sprite>("tabGroup"), [this](int32_t) {
    SoundManager::playEffect(SoundEffectConstants::BUTTON_NORMAL);
    fill();
  });
  tabs_->select(INDEX_METAL);
  onUpdate([this] { fill(); });
}

void InventoryScene::fill() {
  const UserData& data = *UserDataWrapper::data();
  switch (tabs_->selected()) {
    case INDEX_METAL:
      // One null record makes one row, so this tab does not count as empty even if every amount is
      // 0.
      return rows_.show({nullptr});
    case INDEX_USEFUL:
      return rows_.show(held(ItemParam::KIND_USEFUL, data.usefulMap));
    case INDEX_STAMP:
      return rows_.show(held(ItemParam::KIND_STAMP, data.stampMap));
  }
}

void InventoryScene::addedToContainer() {
  setBackButtonCallback(guard(this, [this] { backButtonCallback(); }));
  showResidentMenuUI(VISIBLE_ON_ALL);
}

void InventoryScene::backButtonCallback() {
  goTo(STATE_PROFILE);
}

}  // namespace yolkmote
