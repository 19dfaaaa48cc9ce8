#include "scene/shop/MetalShopDialog_Yolkmote.h"

#include "common/YolkmoteUtil.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/player/Currencies.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "scene/shop/MonthlyItemUI.h"
#include "scene/shop/PackRow.h"
#include "ui/kit/Price.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

constexpr uint32_t PLAIN_AMOUNT = 0x4C4C4C, RAISED_AMOUNT = 0xD62B19;

/// The metal that a present begins with; none when it begins with something else.
std::optional<int32_t> metalOf(const PurchasePresentItemDef& present) {
  const auto& items = orEmpty(present.items);
  if (items.empty() || !isMetal(*items.front())) return {};
  return items.front()->num;
}

void showCampaign(Row& row, const MetalShopItemDef& pack) {
  row.setText("campaign", uiText("shop.metal.label.campaign", pack.limit, pack.campaign));
  std::string names;
  for (const auto& item : orEmpty(pack.items))
    names += (names.empty() ? "" : " ") + YolkmoteUtil::getItemParamNameAndMultNum(*item);
  row.setShown("itemSprite", pack.items.has_value());
  row.setText("itemSprite.item", uiText("add.mark", names));
}

}  // namespace

void MetalShopDialog_Yolkmote::show(int32_t id, Charged callback) {
  if (Engine::containsSceneStack<MetalShopDialog_Yolkmote>()) return;
  Engine::pushScene(std::make_shared<MetalShopDialog_Yolkmote>(id, std::move(callback)));
}

MetalShopDialog_Yolkmote::MetalShopDialog_Yolkmote(int32_t id, Charged callback)
    : ChargeDialogBase(currencyShop("MetalShopDialog_Yolkmote"), MetalShopDef::TYPE_METAL,
                       std::move(callback)),
      def_(GameSetting::getMetalShop(id)) {}

void MetalShopDialog_Yolkmote::addTasks() {
  if (def_) loadPrice(*def_);
}

void MetalShopDialog_Yolkmote::layoutBuilt(const BuildResult&) {
  const auto is = [](Offer::Kind kind) {
    return [kind](const Offer& offer) { return offer.kind == kind; };
  };
  const auto pack = [this](Row& row, const Offer& offer) { bindPack(row, offer); };
  backOnTap("btn_back");
  rows_.setup(*this, "list", "_MetalShopItem_Yolkmote", {.top = 10, .left = 11, .empty = "empty"},
              pack);
  rows_.add("_MetalShopCampaignItem", is(Offer::CAMPAIGN), pack);
  rows_.add("_TopPresentLogItem", is(Offer::TOP), [](Row&, const Offer&) {});
  rows_.add("_MetalOfferwallItem", is(Offer::OFFERWALL), [](Row& row, const Offer&) {
    row.onTap("offerwallButton", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
  });
  rows_.add("_MetalMonthlyItem", is(Offer::MONTHLY), [this](Row& row, const Offer& offer) {
    row.keep<MonthlyItemUI>(row.part<quorral::Sprite>(""),
                            [this](const MonthlyItemUI::Pass& pass) { purchasePass(pass); })
        .updateData(offer.pass, getPrice(*offer.pass->item));
  });
}

void MetalShopDialog_Yolkmote::makeList() {
  if (!pricesArrived()) return rows_.show({});
  std::vector<Offer> offers = {{Offer::TOP}};
  const auto addPasses = [&offers] {
    for (const auto& [id, pass] : GameSetting::def().monthlyPremiumBonusTable)
      offers.push_back({.kind = Offer::MONTHLY, .pass = pass});
  };
  const bool passesFirst = player().isPurchasableMonthlyPremiumBonus();
  if (Price::hasOfferwall()) offers.push_back({Offer::OFFERWALL});
  if (passesFirst) addPasses();
  for (const Product& listed : orEmpty(def_->items)) {
    const Product pack = shownFor(listed);
    if (hasPrice(*pack))
      offers.push_back({pack->campaign > 0 ? Offer::CAMPAIGN : Offer::ITEM, pack});
  }
  if (!passesFirst) addPasses();
  rows_.show(std::move(offers));
}

ChargeDialogBase::Product MetalShopDialog_Yolkmote::shownFor(Product pack) const {
  while (pack->overlap && player().isPurchasable(*pack->overlap) && hasPrice(*pack->overlap))
    pack = pack->overlap;
  return pack;
}

void MetalShopDialog_Yolkmote::bindPack(Row& row, const Offer& offer) {
  const MetalShopItemDef& pack = *offer.pack;
  const bool isCampaign = offer.kind == Offer::CAMPAIGN;
  showPack(row, pack, getPrice(pack), isCampaign ? "shop.metal.campaign.2" : "shop.metal.bonus",
           "shop.metal.campaign");
  if (isCampaign) showCampaign(row, pack);

  const auto presents = player().getPurchasePresent(pack.price);
  const auto present = presents ? presents->getItem(pack.price) : nullptr;
  const auto extra = present ? metalOf(*present) : std::nullopt;
  if (present) {
    row.setText("bonus", present->message);
    row.setShown("bonusSprite", extra.has_value());
  }
  row.setShown("firstGroup", present != nullptr);
  row.setPicture("icon", "shop0@egg0" + std::to_string(pack.rsrc));
  row.setText("num", uiText("mult.mark", withCommas(1.0 * amountOf(pack) + extra.value_or(0))));
  row.setTextColor("num", extra ? RAISED_AMOUNT : PLAIN_AMOUNT);
  row.onTap("buyButton", [this, offer, present] { buy(offer.pack, present != nullptr); });
}

void MetalShopDialog_Yolkmote::buy(const Product& pack, bool usesPresent) {
  if (!usesPresent) return purchase(pack);
  confirm(uiText("purchase.present.confirm"), uiText("common.caution"),
          guard(this, [this, pack] { purchase(pack); }));
}

}  // namespace yolkmote
