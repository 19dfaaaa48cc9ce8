#include "scene/shop/MonthlyItemUI.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/ShopDefs.h"
#include "data/player/Currencies.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "ui/kit/ModalScene.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

/// Explains a pass in words.
class MonthlyPremiumBonusDetailDialog : public ModalScene {
 public:
  explicit MonthlyPremiumBonusDetailDialog(MonthlyItemUI::Pass pass)
      : ModalScene({.layout = "MonthlyPremiumBonusDetailDialogLayout",
                    .menu = std::nullopt,
                    .type = TYPE_CAPTURED_COVER,
                    .locks = false}),
        pass_(std::move(pass)) {}

 private:
  void layoutBuilt(const BuildResult&) override {
    const int32_t days = pass_->validDays;
    const auto& daily = orEmpty(pass_->bonusItems);
    const std::string name = daily.empty() ? "" : YolkmoteUtil::getItemParamName(*daily.front());
    const std::string count = daily.empty() ? "" : YolkmoteUtil::getItemParamNum(*daily.front());
    setText("title", uiText("%shop.metal.monthly.detail.title", days));
    setText("message",
            uiText("%shop.metal.monthly.detail.msg", days, pass_->item->value, days, name, count));
    setText("info", uiText("%shop.metal.monthly.detail.info", days));
    backOnTap("closeBtn");
  }

  const MonthlyItemUI::Pass pass_;
};

/// The metal of all its days.
int64_t bonusOf(const MonthlyPremiumBonusDef& pass) {
  int64_t bonus = 0;
  for (const auto& item : orEmpty(pass.bonusItems)) {
    if (isMetal(*item)) bonus += int64_t{item->num} * pass.validDays;
  }
  return bonus;
}

}  // namespace

void MonthlyItemUI::updateData(const Pass& pass, const StorePrice& price) {
  const bool isBuyable = player().isPurchasableMonthlyPremiumBonus();
  const auto bonus = static_cast<double>(bonusOf(*pass));
  setPicture("banner", "shop0@banner" + std::to_string(pass->item->rsrc));
  setText("max", uiText("%shop.metal.monthly.max", pass->item->value + bonus));
  setText("price", price.text());
  setText("bonusSprite.label", isBuyable ? uiText("%shop.metal.monthly.balloon.info", bonus)
                                         : uiText("%shop.metal.monthly.balloon.yetNotBuyable",
                                                  player().getRemainingMonthlyPremiumBonusDate()));
  setEnabled("buyBtn", isBuyable);
  onTap("buyBtn", [this, pass] {
    const UserDataWrapper& buyer = player();
    if (buyer.isPurchasableMonthlyPremiumBonus()) return buy_(pass);
    tell(uiText("%shop.metal.monthly.yetNotBuyable.msg",
                buyer.getRemainingMonthlyPremiumBonusDate()),
         uiText("%shop.metal.monthly.yetNotBuyable.title", int32_t{pass->validDays}));
  });
  onTap("detailBtn",
        [pass] { Engine::pushScene(std::make_shared<MonthlyPremiumBonusDetailDialog>(pass)); });
}

}  // namespace yolkmote
