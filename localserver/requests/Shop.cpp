// Goods for money and metal.
#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "localserver/Topic.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

using Kind = ItemKinds;

/// As the goods' own texts tell it; all others are on sale from the tutorial's end.
int32_t firstRankFor(int32_t kind, int32_t id) {
  static const std::map<std::pair<int32_t, int32_t>, int32_t> RANKS = {
      {{Kind::KIND_DECORATION, 2}, 5},  {{Kind::KIND_DECORATION, 3}, 10},
      {{Kind::KIND_DECORATION, 4}, 20}, {{Kind::KIND_USEFUL, 2}, 8},
      {{Kind::KIND_USEFUL, 6}, 5},      {{Kind::KIND_AVATAR, 4}, 5},
      {{Kind::KIND_AVATAR, 5}, 5},      {{Kind::KIND_AVATAR, 6}, 12},
      {{Kind::KIND_STAMP, 3}, 12},      {{Kind::KIND_UTENSIL, 2}, 30}};
  const auto rank = RANKS.find({kind, id});
  return rank == RANKS.end() ? 0 : rank->second;
}

/// Calls `visit(kind, part, definitions, the player's records)` for each shop.
void forEachShelf(Call& call, auto visit) {
  UserData& data = call.data();
  visit(Kind::KIND_USEFUL, Part::USEFUL, call.master.usefulMap, data.usefulMap);
  visit(Kind::KIND_DECORATION, Part::DECORATION, call.master.decorationMap, data.decorationMap);
  visit(Kind::KIND_UTENSIL, Part::UTENSIL, call.master.utensilMap, data.utensilMap);
  visit(Kind::KIND_STAMP, Part::STAMP, call.master.stampMap, data.stampMap);
  visit(Kind::KIND_AVATAR, Part::AVATAR, call.master.avatarMap, data.avatarMap);
}

/// Only with requests that grant nothing: the game would count an item twice that comes both in an
/// answer and in its extras.
void putOnSale(Call& call) {
  if (!hasFinishedTutorial(call)) return;
  forEachShelf(call, [&](int32_t kind, Part part, const auto& defs, auto& records) {
    for (const auto& [id, def] : defs) {
      if (!def->price || call.data().rank < firstRankFor(kind, id)) continue;
      if (!std::exchange(recordOf(records, id).available, true)) changed(call, part, id);
    }
  });
}

/// Null for what is not on sale to the player.
Ptr<ItemParam> priceOf(Call& call, const ItemParam& item) {
  Ptr<ItemParam> price;
  forEachShelf(call, [&](int32_t kind, Part, const auto& defs, const auto& records) {
    const auto record = kind == item.kind ? valueAt(records, item.id) : nullptr;
    if (record && record->available) price = defs.at(item.id)->price;
  });
  return price;
}

Value purchaseItem(Call& call) {
  const ItemParam item(call.number(1), call.number(0), call.number(2));
  const auto price = priceOf(call, item);
  require(price && item.num == 1, "not on sale");
  if (!hasRoom(call, item)) return Value::List{held(call, item.kind, item.id)};
  pay(call, *price);
  return Value::List{price, grant(call, item)};
}

/// Nobody's first shopping fails for want of money.
Value giveMoneyForBook(Call& call) {
  constexpr int32_t BOOK = UtensilDef::UTENSIL_PICTURE_BOOK;
  const bool isLearning =
      noticeState(call, NoticeFlagData::NOTICE_FIRST_SHOPPING) == NoticeFlagData::FLAG_SET;
  const auto book = valueAt(call.master.utensilMap, BOOK);
  const bool isSold = book && book->price;
  if (!isLearning || !isSold || held(call, Kind::KIND_UTENSIL, BOOK) > 0) return 0;
  const int32_t missing = book->price->num - held(call, Kind::KIND_MONEY);
  return grantWhatFits(call, Kind::KIND_MONEY, missing);
}

}  // namespace

void shopTopic(Topic& topic) {
  topic.answer(Words::PURCHASE_ITEM, purchaseItem);
  topic.answer(Words::PACKET_SEND_MONEY_4PICTUREBOOK, giveMoneyForBook);
  topic.before(Topic::LOGIN, putOnSale);
  topic.before(Words::GENERAL_ENTER_HOME, putOnSale);
  topic.before(Words::GENERAL_ENTER_SHOP, putOnSale);
  topic.veteran(putOnSale);
}

}  // namespace yolkmote::server
