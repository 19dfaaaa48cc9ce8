#include "scene/shop/NoticeMonthlyDialog.h"

#include "data/GameSetting.h"
#include "scene/shop/MonthlyItemUI.h"

namespace yolkmote {

void NoticeMonthlyDialog::show(const Ptr<MonthlyPremiumBonusDef>& monthlyPremiumBonus,
                               Later<void()> callback) {
  if (!monthlyPremiumBonus) return callback();
  push<NoticeMonthlyDialog>(monthlyPremiumBonus, callback);
}

void NoticeMonthlyDialog::addTasks() {
  if (const auto shop = GameSetting::getMetalShop(MetalShopDef::TYPE_METAL)) loadPrice(*shop);
}

void NoticeMonthlyDialog::ready() {
  backOnTap("btn_back");
  row_ = std::make_shared<MonthlyItemUI>(
      part<quorral::Sprite>("_MetalMonthlyItem"), [this](const MonthlyItemUI::Pass& pass) {
        purchasePass(pass, guard(this, [this] { backButtonCallback(); }));
      });
  row_->updateData(pass_, getPrice(*pass_->item));
}

}  // namespace yolkmote
