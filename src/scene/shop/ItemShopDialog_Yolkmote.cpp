#include "scene/shop/ItemShopDialog_Yolkmote.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Constants.h"
#include "data/compati/UserData.h"
#include "data/player/FeaturePart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "platform/tolvane/controls/List.h"
#include "scene/decoration/DecorationPurchaseDialog.h"
#include "scene/shop/OfferedSets.h"
#include "scene/shop/PurchaseShopDialog.h"
#include "ui/items/ItemsShowDialog.h"
#include "ui/kit/Price.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

using Shops = YolkmoteConstants;

constexpr uint32_t METAL_PRICE = 0x8D6331, MONEY_PRICE = 0x5F666C;

template <class Def>
std::vector<ItemParam> soldOf(int32_t kind, const IdMap<Ptr<Def>>& defs) {
  std::vector<ItemParam> goods;
  for (const auto& [id, def] : defs) {
    if (def && !def->name.empty() && def->price) goods.emplace_back(kind, id, 1);
  }
  return goods;
}

std::vector<ItemParam> goodsOf(int32_t type) {
  const GameDef& def = GameSetting::def();
  switch (type) {
    case Shops::SHOP_UTENSIL:
      return soldOf(ItemParam::KIND_UTENSIL, def.utensilMap);
    case Shops::SHOP_DECORATION:
      return soldOf(ItemParam::KIND_DECORATION, def.decorationMap);
    case Shops::SHOP_AVATAR:
      return soldOf(ItemParam::KIND_AVATAR, def.avatarMap);
    case Shops::SHOP_STAMP:
      return soldOf(ItemParam::KIND_STAMP, def.stampMap);
    case Shops::SHOP_USEFUL: {
      auto goods = soldOf(ItemParam::KIND_USEFUL, def.usefulMap);
      std::ranges::stable_sort(goods, std::greater(), [&](const ItemParam& item) {
        return def.usefulMap.at(item.id)->sortIndex;
      });
      return goods;
    }
  }
  return {};
}

bool isRoom(const ItemParam& item) {
  return item.kind == ItemParam::KIND_DECORATION;
}

std::string pictureOf(const ItemParam& item) {
  return (isRoom(item) ? YolkmoteUtil::getItemImageName : YolkmoteUtil::getItemIconName)(item.kind,
                                                                                         item.id);
}

/// As it is sold now; as it was listed, when newer data no longer sells it.
Goods goodsNow(const ItemParam& item, const Goods& listed) {
  const Goods now = Goods::of(item);
  return now.price ? now : listed;
}

/// The price and the count held, on a tile of anything but a room.
void showPriceAndCount(Row& row, const ItemParam& item, const Price& price) {
  price.show(row, "price", "priceIcon");
  row.setTextColor("price", price.currency == Price::METAL ? METAL_PRICE : MONEY_PRICE);
  const bool isCounted = item.kind == ItemParam::KIND_USEFUL || item.kind == ItemParam::KIND_STAMP;
  row.setShown("itemNumMat", isCounted);
  row.setText("itemNum", isCounted ? withCommas(player().getNumItem(item.kind, item.id)) : "");
}

}  // namespace

ItemShopDialog_Yolkmote::ItemShopDialog_Yolkmote(int32_t type)
    : ChargeDialogBase({.layout = "ItemShopDialog_Yolkmote"}, MetalShopDef::TYPE_SETITEM),
      itemType_(type) {}

int32_t ItemShopDialog_Yolkmote::viewType() const {
  return itemType_ == Shops::SHOP_USEFUL ? SetItemDef::VIEW_SHOP_USEFUL : SetItemDef::VIEW_NONE;
}

// ---- the shelf -----------------------------------------------------------------------------

void ItemShopDialog_Yolkmote::addTasks() {
  const OfferedSets sets(viewType());
  std::vector<Product> products;
  for (const auto& some : {sets.buyable, sets.soldOut}) {
    for (const auto& set : some) products.push_back(set->chargeItem);
  }
  if (!products.empty()) loadPrice(products);
  for (const ItemParam& item : goodsOf(itemType_)) {
    if (isRoom(item)) TextureCollector::loadTextureForTask(queue, pictureOf(item), {});
  }
}

void ItemShopDialog_Yolkmote::layoutBuilt(const BuildResult&) {
  for (int32_t type = Shops::SHOP_UTENSIL; type <= Shops::SHOP_STAMP; ++type)
    setShown("title0" + std::to_string(type), type == itemType_);
  const bool sellsRooms = itemType_ == Shops::SHOP_DECORATION;
  tiles_.setup(*this, "list", sellsRooms ? "_DecorationShopListItem" : "_ItemShopListItem_Yolkmote",
               {.gap = 8, .top = 10, .left = 23},
               [this](Row& row, const Tile& tile) { bindGoods(row, tile); });
  tiles_.add(
      "_SetItemUI", [](const Tile& tile) { return tile.set != nullptr; },
      [this](Row& row, const Tile& tile) { bindSet(row, tile.set); });
}

void ItemShopDialog_Yolkmote::makeList() {
  const OfferedSets sets(viewType());
  std::vector<Tile> tiles;
  for (const auto& set : sets.buyable) tiles.push_back({.set = set});
  for (const ItemParam& item : goodsOf(itemType_)) tiles.push_back({item, Goods::of(item)});
  for (const auto& set : sets.soldOut) tiles.push_back({.set = set});
  tiles_.show(std::move(tiles));
}

void ItemShopDialog_Yolkmote::bindGoods(Row& row, const Tile& tile) {
  const ItemParam& item = tile.item;
  const Goods goods = goodsNow(item, tile.goods);
  const Price price = Price::of(goods.price->kind, goods.price->num);
  const bool isLocked = !player().isAvailable(item), isFull = !player().isItemAddable(item);
  row.setPicture("itemIcon", pictureOf(item));
  row.setText("itemName", goods.name);
  row.setShown("new", goods.isNew);
  row.setShown("disable", isLocked || isFull);
  row.setShown("lock", isLocked);
  row.setShown("sumi", isFull);
  if (isRoom(item)) {
    price.show(row, "price");
    row.pose("", price.currency == Price::METAL ? "metal" : "money");
  } else {
    showPriceAndCount(row, item, price);
  }
  const bool isBook =
      item.kind == ItemParam::KIND_UTENSIL && item.id == UtensilDef::UTENSIL_PICTURE_BOOK;
  row.part("")->setTouchable(!onlyBook_ || isBook);
  row.onTap("itemContainer", [this, tile] { processPurchaseItem(tile); });
}

void ItemShopDialog_Yolkmote::bindSet(Row& row, const Ptr<SetItemDef>& set) {
  const int32_t left = player().getSetItemBuyableCount(*set);
  const std::string desc = uiText("setitem.desc");
  row.setPicture("banner", "shop0@banner" + std::to_string(set->rsrc));
  row.setText("price", getPrice(*set->chargeItem).text());
  row.setShown("bonusSprite", left >= 0);
  row.setText("bonusSprite.label",
              left > 0 ? uiText("setitem.buyable.rest", left) : uiText("setitem.not.buyable"));
  row.setText("desc", desc);
  row.pose("", desc.empty() ? "pos0" : "pos1");
  row.setEnabled("buyBtn", left != 0);
  row.onTap("buyBtn", [this, set] { processBuySetItem(set); });
  row.onTap("detailBtn", [set] {
    ItemsShowDialog::show(orEmpty(set->items), {}, uiText("common.msg.getitems"),
                          uiText("%common.detail"));
  });
}

int32_t ItemShopDialog_Yolkmote::indexOf(const ItemParam& item) const {
  const auto& tiles = tiles_.records();
  const auto found = std::ranges::find_if(tiles, [&](const Tile& tile) {
    return !tile.set && tile.item.kind == item.kind && tile.item.id == item.id;
  });
  return found == tiles.end() ? -1 : static_cast<int32_t>(found - tiles.begin());
}

// ---- buying --------------------------------------------------------------------------------

void ItemShopDialog_Yolkmote::processPurchaseItem(const Tile& tile) {
  const ItemParam& item = tile.item;
  // A utensil may put others on sale.
  const auto redraw = guard(this, [this, item] {
    item.kind == ItemParam::KIND_UTENSIL ? tiles_.refresh() : tiles_.refresh(indexOf(item));
  });
  if (isRoom(item))
    return DecorationPurchaseDialog::show(std::make_shared<ItemParam>(item), redraw);
  PurchaseShopDialog::show(item, goodsNow(item, tile.goods), redraw);
}

void ItemShopDialog_Yolkmote::processBuySetItem(const Ptr<SetItemDef>& set) {
  const bool inTerm = set->inTerm(TimeZoneUtil::epochMillisToOffsetSecs());
  if (inTerm && player().isBuyableSetItem(*set)) return purchase(set->chargeItem);
  tell(uiText(inTerm ? "setitem.not.buyable" : "setitem.term.out"), "",
       guard(this, [this] { makeList(); }));
}

// ---- the guide -----------------------------------------------------------------------------

void ItemShopDialog_Yolkmote::addedToContainer() {
  ChargeDialogBase::addedToContainer();
  if (Engine::getGuideTalkPanel()) setGuided(true);
}

void ItemShopDialog_Yolkmote::shown() {
  Engine::resumeGuideTalk(guideAction(),
                          guard(this, [this](int32_t index) { return getGuideArrowPos(index); }));
}

void ItemShopDialog_Yolkmote::removedPushedSceneFromContainer() {
  if (!resumeNoticeTutorial(NoticeFlagData::NOTICE_FIRST_SHOPPING, guideAction()) &&
      hasFeature(FeatureDef::TYPE_MANUAL_STOP)) {
    processNoticeTutorial(NoticeFlagData::NOTICE_COOKING_ITEM_ALREADY);
  }
  ChargeDialogBase::removedPushedSceneFromContainer();
}

void ItemShopDialog_Yolkmote::backButtonCallback() {
  if (!Engine::getGuideTalkPanel()) ChargeDialogBase::backButtonCallback();
}

void ItemShopDialog_Yolkmote::setGuided(bool guided) {
  setVisibleState(guided ? VISIBLE_ON_WITHOUT_LOWER_BUTTON : VISIBLE_ON_ALL);
  tiles_.list()->setVerticalScrollPolicy(guided ? "off" : "auto");
  onlyBook_ = guided;
  tiles_.refresh();
}

GuideAction ItemShopDialog_Yolkmote::guideAction() {
  return guard(this, [this](int32_t index) {
    if (index == 0) setGuided(false);
    if (index == 1) tiles_.scrollTo(2, 0.5);
  });
}

GuidePlace ItemShopDialog_Yolkmote::getGuideArrowPos(int32_t index) const {
  constexpr int32_t UTENSILS[] = {UtensilDef::UTENSIL_PICTURE_BOOK,
                                  UtensilDef::UTENSIL_TIMING_PLATE, UtensilDef::UTENSIL_MICROWAVE};
  if (index < 1 || index > std::ssize(UTENSILS)) return {};
  const Row* row = tiles_.rowAt(indexOf({ItemParam::KIND_UTENSIL, UTENSILS[index - 1], 1}));
  return row ? GuidePlace(row->placeOf("itemContainer")) : std::nullopt;
}

}  // namespace yolkmote
