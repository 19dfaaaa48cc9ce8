#include "scene/shop/MoneyShopDialog.h"

#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/shop/PackRow.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

void MoneyShopDialog::show(int32_t id, Charged callback) {
  if (Engine::containsSceneStack<MoneyShopDialog>()) return;
  Engine::pushScene(std::make_shared<MoneyShopDialog>(id, std::move(callback)));
}

MoneyShopDialog::MoneyShopDialog(int32_t id, Charged callback)
    : ChargeDialogBase(currencyShop("MoneyShopDialog"), MetalShopDef::TYPE_MONEY,
                       std::move(callback)) {
  if (const auto shop = GameSetting::getMetalShop(id)) packs_ = orEmpty(shop->items);
}

void MoneyShopDialog::addTasks() {
  loadPrice(packs_);
}

void MoneyShopDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  rows_.setup(*this, "list", "_MoneyShopItem", {.top = 10, .left = 11, .empty = "empty"},
              [this](Row& row, const Product& pack) {
                showPack(row, *pack, getPrice(*pack), "shop.money.bonus", "shop.money.campaign");
                row.setText("num", withCommas(amountOf(*pack)));
                row.onTap("buyButton", [this, pack] { buy(pack); });
              });
}

void MoneyShopDialog::ready() {
  rows_.show(pricesArrived() ? packs_ : std::vector<Product>());
}

void MoneyShopDialog::buy(const Product& pack) {
  if (player().isMoneyAddable(amountOf(*pack))) return purchase(pack);
  tell(uiText("moneyShop.over.desc"), uiText("moneyShop.over.title"));
}

}  // namespace yolkmote
