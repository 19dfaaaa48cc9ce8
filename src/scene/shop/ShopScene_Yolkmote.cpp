#include "scene/shop/ShopScene_Yolkmote.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/UtensilShop.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/tolvane/controls/List.h"
#include "scene/shop/ItemShopDialog_Yolkmote.h"
#include "scene/shop/OfferedSets.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/kit/GoTo.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

using Shops = YolkmoteConstants;

/// The first notice of the shop's that may start, and whose utensil is there to be bought.
std::optional<int32_t> waitingNotice() {
  for (const auto& [notice, utensil] :
       {std::pair{NoticeFlagData::NOTICE_FIRST_SHOPPING, UtensilDef::UTENSIL_PICTURE_BOOK},
        {NoticeFlagData::NOTICE_COOKING_ITEM_INFO, UtensilDef::UTENSIL_TIMING_PLATE},
        {NoticeFlagData::NOTICE_MICROWAVE_ATTENTION, UtensilDef::UTENSIL_MICROWAVE}}) {
    if (player().isCanStartNoticeFlag(notice) && sellsUtensil(GameSetting::def(), utensil))
      return notice;
  }
  return {};
}

/// Some pack still comes with a present.
bool isSale() {
  for (const auto& [id, shop] : GameSetting::def().metalShopTable) {
    for (const auto& pack : orEmpty(shop->items)) {
      if (player().getPurchasePresent(pack->price)) return true;
    }
  }
  return false;
}

void showMarks(Row& row, bool isMetal) {
  const bool offersPass = isMetal && player().isNoticeMonthlyBonus(),
             sale = isMetal && !offersPass && isSale();
  row.pose("name", offersPass || sale ? "marked" : "alone");
  row.setShown("sale", sale);
  row.pose("pack", offersPass ? "pack" : "none");
  if (offersPass) row.play("pack", "show");
}

}  // namespace

void ShopScene_Yolkmote::layoutBuilt(const BuildResult&) {
  rows_.setup(*this, "list", "_ShopItem_Yolkmote", {.top = 18, .left = 11},
              [this](Row& row, int32_t type) {
                row.setPicture("picture", "shop0@btn" + StringUtil::decimalFormat("00", type + 1));
                row.setText("name", uiText("shop.entry." + std::to_string(type)));
                showMarks(row, type == Shops::SHOP_PURCHASE_METAL);
                bindEntry(row, type);
              });
  rows_.add(
      "_ShopSetItem", [](int32_t type) { return type == Shops::SHOP_SET_ITEM; },
      [this](Row& row, int32_t type) { bindEntry(row, type); });
  makeList();
  onUpdate([this] { makeList(); });
}

void ShopScene_Yolkmote::makeList() {
  const OfferedSets sets(SetItemDef::VIEW_SHOP_USEFUL);
  const bool sellsRooms = YolkmoteUtil::decorationEnbale() && GameSetting::existsDecorationPrice();
  std::vector<int32_t> types(sets.buyable.size(), Shops::SHOP_SET_ITEM);
  for (const int32_t type : orEmpty(GameSetting::getRule().shopItems)) {
    if (type != Shops::SHOP_DECORATION || sellsRooms) types.push_back(type);
  }
  types.insert(types.end(), sets.soldOut.size(), Shops::SHOP_SET_ITEM);
  rows_.show(std::move(types));
}

void ShopScene_Yolkmote::bindEntry(Row& row, int32_t type) {
  row.part("")->setTouchable(!onlyUtensils_ || type == Shops::SHOP_UTENSIL);
  row.onTap("itemContainer", [type] { showItemDialog(type); });
}

void ShopScene_Yolkmote::showItemDialog(int32_t type) {
  if (type == Shops::SHOP_PURCHASE_METAL) return ResidentMenuUI_Yolkmote::showMetalShop();
  if (type == Shops::SHOP_PURCHASE_MONEY) return ResidentMenuUI_Yolkmote::showMoneyShop();
  ItemShopDialog_Yolkmote::show(type == Shops::SHOP_SET_ITEM ? Shops::SHOP_USEFUL : type);
}

void ShopScene_Yolkmote::addedToContainer() {
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(VISIBLE_ON_ALL);
  SoundManager::playMusic(SoundEffectConstants::BGM_SHOP, -1);
  if (const auto notice = waitingNotice()) {
    setGuided(true);
    processNoticeTutorial(*notice,
                          guard(this, [this](int32_t index) { noticeTutorialAction(index); }),
                          guard(this, [this](int32_t index) { return getGuideArrowPos(index); }));
    return;
  }
  // Newer master data took away what it led to.
  if (const auto guide = Engine::getGuideTalkPanel()) guide->finish();
  if (openSoonType_ != -1) showItemDialog(openSoonType_);
}

void ShopScene_Yolkmote::removedPushedSceneFromContainer() {
  if (std::exchange(onlyUtensils_, false)) rows_.refresh();
  setGuided(false);
  Screen::removedPushedSceneFromContainer();
}

// ---- the guide -----------------------------------------------------------------------------

void ShopScene_Yolkmote::setGuided(bool guided) {
  setVisibleState(guided ? VISIBLE_ON_WITHOUT_LOWER_BUTTON : VISIBLE_ON_ALL);
  rows_.list()->setVerticalScrollPolicy(guided ? "off" : "auto");
}

void ShopScene_Yolkmote::noticeTutorialAction(int32_t index) {
  if (index != 1 || !waitingNotice()) return;
  onlyUtensils_ = true;
  rows_.refresh();
}

GuidePlace ShopScene_Yolkmote::getGuideArrowPos(int32_t index) const {
  for (const Row* row : rows_.rowsInSight()) {
    if (index == 0 && rows_.records()[row->index] == Shops::SHOP_UTENSIL)
      return row->placeOf("itemContainer");
  }
  return {};
}

}  // namespace yolkmote
