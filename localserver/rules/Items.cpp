#include "localserver/rules/Items.h"

#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Results.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/MasterData.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Pass.h"
#include "localserver/rules/Recipes.h"

namespace yolkmote::server {

using Kind = ItemKinds;

namespace {

int32_t sum(int32_t bought, int32_t free) {
  return static_cast<int32_t>(std::min<int64_t>(int64_t{bought} + free, INT32_MAX));
}

/// How many more the player can take.
int32_t room(Call& call, int32_t kind, int32_t id) {
  switch (kind) {
    case Kind::KIND_MONEY:
    case Kind::KIND_CHARGE_MONEY:
      return UserData::MONEY_MAX - held(call, Kind::KIND_MONEY);
    case Kind::KIND_FREE_METAL:
    case Kind::KIND_CHARGE_METAL:
      return UserData::METAL_MAX - held(call, Kind::KIND_FREE_METAL);
    case Kind::KIND_SUB_METAL:
      return UserData::METAL_MAX - held(call, kind);
    case Kind::KIND_YOLKMOTE:
      return YolkmoteData::YOLKMOTE_MAX - held(call, kind, id);
    case Kind::KIND_USEFUL:
      return UsefulData::USEFUL_MAX - held(call, kind, id);
    case Kind::KIND_STAMP:
      return StampData::STAMP_MAX - held(call, kind, id);
    default:
      return 1 - held(call, kind, id);
  }
}

void takeBoughtFirst(int32_t& bought, int32_t& free, int32_t amount) {
  const int32_t part = std::min(bought, amount);
  bought -= part;
  free -= amount - part;
}

Value add(int32_t& balance, const ItemParam& item) {
  balance += item.num;
  return shared(item);
}

template <class T>
Value acquire(IdMap<Ptr<T>>& records, int32_t id) {
  T& record = recordOf(records, id);
  record.acquired = record.available = true;
  return records[id];
}

/// Each full hundred becomes one free metal.
Value addSubMetal(Call& call, const ItemParam& item) {
  const auto conversion = std::make_shared<ConvertParam>();
  conversion->kind = item.kind;
  conversion->num = item.num;
  int32_t& balance = call.data().subMetal;
  balance += item.num;
  const int32_t hundreds =
      grantWhatFits(call, Kind::KIND_FREE_METAL, balance / UserData::METAL_EXCHANGE_RATE);
  if (hundreds == 0) return conversion;
  conversion->originalItem = shared({item.kind, 0, hundreds * UserData::METAL_EXCHANGE_RATE});
  balance -= conversion->originalItem->num;
  conversion->convertedParam = conversion->convertedItem = shared(metal(hundreds));
  return conversion;
}

Value addCreatures(Call& call, const ItemParam& item) {
  const YolkmoteDef& def = *call.master.yolkmoteMap.at(item.id);
  YolkmoteData& record = recordOf(call.data().yolkmoteMap, item.id);
  if (!def.uncountable) record.num = static_cast<int16_t>(record.num + item.num);
  return call.data().yolkmoteMap[item.id];
}

Value learnRecipe(Call& call, int32_t id) {
  YolkmoteData& record = recordOf(call.data().yolkmoteMap, id);
  record.available = true;
  record.unlocked |= orEmpty(call.master.yolkmoteMap.at(id)->requiredYolkmotes).empty();
  return call.data().yolkmoteMap[id];
}

Value grantPass(Call& call, int32_t id) {
  const auto pass = call.world.masterData.issued().monthlyPremiumBonusTable.at(id);
  beginPass(call, pass);
  const auto item = pass->item;
  const int32_t amount = item ? std::min(item->value, room(call, Kind::KIND_CHARGE_METAL, 0)) : 0;
  const Value bought =
      amount > 0 ? add(call.data().chargeMetal, {Kind::KIND_CHARGE_METAL, 0, amount}) : Value();
  return Value::List{bought, Value::List{call.data().finishMonthlyPremiumBonusTimeSec}};
}

/// Null for what no shop sells.
Ptr<ItemParam> priceOf(const GameDef& master, const ItemParam& item) {
  const auto in = [&](const auto& defs) {
    const auto def = valueAt(defs, item.id);
    return def ? def->price : nullptr;
  };
  switch (item.kind) {
    case Kind::KIND_DECORATION:
      return in(master.decorationMap);
    case Kind::KIND_UTENSIL:
      return in(master.utensilMap);
    case Kind::KIND_AVATAR:
      return in(master.avatarMap);
    default:
      return nullptr;
  }
}

}  // namespace

int32_t held(Call& call, int32_t kind, int32_t id) {
  const UserData& data = call.data();
  switch (kind) {
    case Kind::KIND_MONEY:
      return sum(data.chargeMoney, data.freeMoney);
    case Kind::KIND_CHARGE_MONEY:
      return data.chargeMoney;
    case Kind::KIND_FREE_METAL:
      return sum(data.chargeMetal, data.freeMetal);
    case Kind::KIND_CHARGE_METAL:
      return data.chargeMetal;
    case Kind::KIND_SUB_METAL:
      return data.subMetal;
    case Kind::KIND_KITCHENWARE:
      return hasKitchenware(call, id);
    case Kind::KIND_RECIPE_NOTE:
      return fieldAt(data.recipeNoteMap, id, &RecipeNoteData::purchased);
    case Kind::KIND_RECIPE:
      return fieldAt(data.yolkmoteMap, id, &YolkmoteData::available);
    case Kind::KIND_YOLKMOTE:
      return fieldAt(data.yolkmoteMap, id, &YolkmoteData::num);
    case Kind::KIND_USEFUL:
      return fieldAt(data.usefulMap, id, &UsefulData::num);
    case Kind::KIND_STAMP:
      return fieldAt(data.stampMap, id, &StampData::num);
    case Kind::KIND_DECORATION:
      return fieldAt(data.decorationMap, id, &DecorationData::acquired);
    case Kind::KIND_UTENSIL:
      return fieldAt(data.utensilMap, id, &UtensilData::acquired);
    case Kind::KIND_AVATAR:
      return fieldAt(data.avatarMap, id, &AvatarData::acquired);
    case Kind::KIND_COMMENT:
      return std::ranges::count(data.commentList, id) > 0;
    case Kind::KIND_MONTHLY_BONUS:
      return data.finishMonthlyPremiumBonusTimeSec > now();
    default:
      return 0;
  }
}

bool canPay(Call& call, const ItemParam& price) {
  return price.hasNumber() && price.num >= 0 && held(call, price.kind, price.id) >= price.num;
}

void pay(Call& call, const ItemParam& price) {
  require(canPay(call, price), "too little to pay with");
  call.world.goodsMoved = true;
  if (price.num == 0) return;
  UserData& data = call.data();
  switch (price.kind) {
    case Kind::KIND_MONEY:
    case Kind::KIND_CHARGE_MONEY:
      return takeBoughtFirst(data.chargeMoney, data.freeMoney, price.num);
    case Kind::KIND_FREE_METAL:
    case Kind::KIND_CHARGE_METAL:
      return takeBoughtFirst(data.chargeMetal, data.freeMetal, price.num);
    case Kind::KIND_SUB_METAL:
      data.subMetal -= price.num;
      return;
    case Kind::KIND_YOLKMOTE:
      data.yolkmoteMap[price.id]->num -= static_cast<int16_t>(price.num);
      return;
    case Kind::KIND_USEFUL:
      data.usefulMap[price.id]->num -= price.num;
      return;
    case Kind::KIND_STAMP:
      data.stampMap[price.id]->num -= price.num;
      return;
  }
}

bool hasRoom(Call& call, const ItemParam& item) {
  return room(call, item.kind, item.id) >= (item.hasNumber() ? item.num : 1);
}

bool isKnown(const GameDef& issued, const ItemParam& item) {
  switch (item.kind) {
    case Kind::KIND_KITCHENWARE:
      return issued.kitchenwareMap.contains(item.id);
    case Kind::KIND_RECIPE_NOTE:
      return issued.recipeNoteMap.contains(item.id);
    case Kind::KIND_RECIPE:
    case Kind::KIND_YOLKMOTE:
      return issued.yolkmoteMap.contains(item.id);
    case Kind::KIND_USEFUL:
      return issued.usefulMap.contains(item.id);
    case Kind::KIND_STAMP:
      return issued.stampMap.contains(item.id);
    case Kind::KIND_DECORATION:
      return issued.decorationMap.contains(item.id);
    case Kind::KIND_UTENSIL:
      return issued.utensilMap.contains(item.id);
    case Kind::KIND_AVATAR:
      return issued.avatarMap.contains(item.id);
    case Kind::KIND_COMMENT:
      return issued.commentMap.contains(item.id);
    case Kind::KIND_MONTHLY_BONUS:
      return issued.monthlyPremiumBonusTable.contains(item.id);
    default:
      return true;
  }
}

bool isOwnedOnce(int32_t kind) {
  return Kind::useOnlyName(kind);
}

ItemParam inPlaceOf(const GameDef& master, const ItemParam& owned) {
  constexpr int32_t AS_THE_BEST_CAPSULE = 50;
  const auto price = priceOf(master, owned);
  const bool costsMetal = price && price->kind == Kind::KIND_FREE_METAL;
  return {Kind::KIND_SUB_METAL, 0,
          costsMetal ? price->num * UserData::METAL_EXCHANGE_RATE : AS_THE_BEST_CAPSULE};
}

Value grant(Call& call, const ItemParam& item) {
  require(!item.hasNumber() || item.num >= 0, "less than nothing to grant");
  require(hasRoom(call, item), "no room for an item");
  call.world.goodsMoved = true;
  if (item.hasNumber() && item.num == 0) return nullptr;
  UserData& data = call.data();
  switch (item.kind) {
    case Kind::KIND_MONEY:
      return add(data.freeMoney, item);
    case Kind::KIND_CHARGE_MONEY:
      return add(data.chargeMoney, item);
    case Kind::KIND_FREE_METAL:
      return add(data.freeMetal, item);
    case Kind::KIND_CHARGE_METAL:
      return add(data.chargeMetal, item);
    case Kind::KIND_SUB_METAL:
      return addSubMetal(call, item);
    case Kind::KIND_KITCHENWARE:
      return openKitchenware(call, item.id);
    case Kind::KIND_RECIPE_NOTE:
      return openRecipeNote(call, item.id);
    case Kind::KIND_RECIPE:
      return learnRecipe(call, item.id);
    case Kind::KIND_YOLKMOTE:
      return addCreatures(call, item);
    case Kind::KIND_USEFUL:
      return add(recordOf(data.usefulMap, item.id).num, item);
    case Kind::KIND_STAMP:
      return add(recordOf(data.stampMap, item.id).num, item);
    case Kind::KIND_DECORATION:
      return acquire(data.decorationMap, item.id);
    case Kind::KIND_UTENSIL:
      return acquire(data.utensilMap, item.id);
    case Kind::KIND_AVATAR:
      return acquire(data.avatarMap, item.id);
    case Kind::KIND_COMMENT:
      data.commentList.push_back(item.id);
      return shared(item);
    case Kind::KIND_MONTHLY_BONUS:
      return grantPass(call, item.id);
    default:
      return nullptr;  // only shown
  }
}

int32_t grantWhatFits(Call& call, int32_t kind, int64_t amount) {
  const auto fits =
      static_cast<int32_t>(std::clamp<int64_t>(amount, 0, std::max(room(call, kind, 0), 0)));
  if (fits > 0) grant(call, {kind, 0, fits});
  return fits;
}

Ptr<GetItemResult> grantOrPost(Call& call, const ItemParam& item, const std::string& title) {
  const bool isOwned = isOwnedOnce(item.kind) && !hasRoom(call, item);
  const auto result = std::make_shared<GetItemResult>();
  result->item = shared(isOwned ? inPlaceOf(call.world.masterData.issued(), item) : item);
  result->toMail = !hasRoom(call, *result->item);
  if (result->toMail) {
    postPresent(call, *result->item, title);
  } else {
    result->param = grant(call, *result->item);
  }
  return result;
}

std::vector<Ptr<ItemParam>> contentsOf(Call& call, const ItemParam& item) {
  if (item.kind != Kind::KIND_SET_ITEM) return {shared(item)};
  return contentsOf(call, *call.master.setItemMap.at(item.id));
}

std::vector<Ptr<ItemParam>> contentsOf(Call& call, const SetItemDef& set) {
  const bool anyFits = std::ranges::any_of(orEmpty(set.items),
                                           [&](const auto& each) { return hasRoom(call, *each); });
  return orEmpty(anyFits || !set.alternativeParam ? set.items : set.alternativeParam->items);
}

}  // namespace yolkmote::server
