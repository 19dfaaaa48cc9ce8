/*
 * Applies gains, costs and queries for items of every kind to the player's record. Metal and money
 * are each held as a charged and a free balance, changed through the local add and consume
 * helpers, while most other kinds are passed on to the part that holds them. addItem, useItem,
 * getNumItem, hasItem and isItemAddable each switch on the item's kind, so a new kind has to be
 * considered in all of them. Adding doesn't ask isItemAddable, so a caller who cares about the
 * caps has to ask it first.
 */
#include <algorithm>

#include "data/DataHooks.h"
#include "data/compati/ItemParam.h"
#include "data/player/AvatarPart.h"
#include "data/player/DecorationPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/StampPart.h"
#include "data/player/UsefulPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/UtensilPart.h"
#include "data/player/YolkmotePart.h"
#include "platform/runtime/Text.h"
#include "util/Logger.h"
#include "util/Saturating.h"

namespace yolkmote {

namespace {

void add(int32_t& balance, int32_t amount) {
  // Zero is refused as well as negative amounts, so callers with a possibly empty gain must filter
  // it out beforehand, as addItem does for currencies.
  if (amount <= 0) throw std::runtime_error("nothing to add to a balance");
  // The sum stops at the int32_t limit instead of wrapping; METAL_MAX and MONEY_MAX aren't applied
  // here.
  balance = saturatingAdd(balance, amount);
}

void consume(int32_t& balance, int32_t amount) {
  // Both checks come before the subtraction, so a refused cost leaves the balance as it was.
  if (amount <= 0 || amount > balance) throw std::runtime_error("a balance doesn't allow this");
  balance -= amount;
}

/// Takes what was bought first.
void consume(int32_t& charged, int32_t& free, int32_t amount) {
  // With 30 charged, 50 free and a cost of 40, the charged part falls short, so 10 come from the
  // free part and 0 and 40 remain. A cost of 20 would touch only the charged part.
  if (charged >= amount) return consume(charged, amount);
  // This has to run before charged is cleared: it throws when the free part can't cover the rest,
  // and then neither balance has changed. A cost of 100 against 30 and 50 stops here, since 70
  // exceeds 50.
  consume(free, amount - charged);
  charged = 0;
}

}  // namespace

// ---- metal --------------------------------------------------------------------------------

int32_t UserDataWrapper::getMetal() const {
  return saturatingAdd(record().chargeMetal, record().freeMetal);
}
int32_t UserDataWrapper::getChargeMetal() const {
  return record().chargeMetal;
}
int32_t UserDataWrapper::getFreeMetal() const {
  return record().freeMetal;
}
int32_t UserDataWrapper::getSubMetal() const {
  return record().subMetal;
}
bool UserDataWrapper::isMetalAddable(int32_t amount) const {
  // Widening to 64 bits keeps the sum from overflowing when the total is already near the int32_t
  // limit. The cap applies to charged and free metal together.
  return int64_t{getMetal()} + amount <= UserData::METAL_MAX;
}
void UserDataWrapper::addChargeMetal(int32_t amount) {
  add(record().chargeMetal, amount);
}
void UserDataWrapper::addFreeMetal(int32_t amount) {
  add(record().freeMetal, amount);
}
void UserDataWrapper::consumeMetal(int32_t amount) {
  consume(record().chargeMetal, record().freeMetal, amount);
}
// Free metal is never used to fill a gap here, so this can throw although consumeMetal would
// accept the same amount.
void UserDataWrapper::consumeChargeMetal(int32_t amount) {
  consume(record().chargeMetal, amount);
}

void UserDataWrapper::consumeSubMetal(int32_t amount) {
  using runtime::toText;
  if (amount <= 0) throw std::runtime_error("consumeSubMetal amount <= 0");
  // Checked here rather than left to consume, so that the message can carry both the requested
  // amount and the balance.
  if (!hasSubMetal(amount)) {
    throw std::runtime_error("consumeSubMetal amount:" + toText(amount) +
                             " subMetal:" + toText(getSubMetal()));
  }
  record().subMetal -= amount;
}

// Credits the sub metal first, then swaps items: the original is taken through useItem, and the
// converted one, if there is one, goes through addItem. Since addItem calls this method for
// KIND_SUB_METAL, the two can call each other.
void UserDataWrapper::addSubMetal(const ConvertParam& conversion) {
  add(record().subMetal, conversion.num);
  Logger::info("addSubMetal subMetal:{} freeMetal:{}", getSubMetal(), getFreeMetal());
  // Without an original item nothing is swapped, and a convertedItem would be ignored.
  if (!conversion.originalItem) return;
  useItem(*conversion.originalItem);
  if (conversion.convertedItem) addItem(*conversion.convertedItem, conversion.convertedParam);
}

// ---- money --------------------------------------------------------------------------------

int32_t UserDataWrapper::getMoney() const {
  return saturatingAdd(record().chargeMoney, record().freeMoney);
}
int32_t UserDataWrapper::getChargeMoney() const {
  return record().chargeMoney;
}
int32_t UserDataWrapper::getFreeMoney() const {
  return record().freeMoney;
}
bool UserDataWrapper::isMoneyAddable(int32_t amount) const {
  return int64_t{getMoney()} + amount <= UserData::MONEY_MAX;
}
void UserDataWrapper::addChargeMoney(int32_t amount) {
  add(record().chargeMoney, amount);
}
void UserDataWrapper::addFreeMoney(int32_t amount) {
  add(record().freeMoney, amount);
}
// Overwrites the balance without the checks of addFreeMoney, so 0 is accepted here.
void UserDataWrapper::setFreeMoney(int32_t amount) {
  record().freeMoney = amount;
}
void UserDataWrapper::consumeMoney(int32_t amount) {
  consume(record().chargeMoney, record().freeMoney, amount);
}
void UserDataWrapper::consumeChargeMoney(int32_t amount) {
  consume(record().chargeMoney, amount);
}
void UserDataWrapper::consumeFreeMoney(int32_t amount) {
  consume(record().freeMoney, amount);
}

// ---- items of every kind ------------------------------------------------------------------

void UserDataWrapper::addItems(const std::vector<Ptr<ItemParam>>& items,
                               const std::vector<Value>& acquired) {
  // Items and acquired values belong together by index. When the lists differ in length, the
  // surplus entries of the longer one are ignored.
  for (size_t i = 0; i < std::min(items.size(), acquired.size()); ++i) {
    if (items[i]) addItem(*items[i], acquired[i]);
  }
}

// Only the kind is read from item; amounts, ids and data come from acquired, whose expected type
// depends on that kind. A null value means nothing was gained, and a kind without a case changes
// nothing.
void UserDataWrapper::addItem(const ItemParam& item, const Value& acquired) {
  if (acquired.isNull()) return;
  // Decoding is put off until a case asks for it, because several kinds carry a value of another
  // type than ItemParam.
  const auto amount = [&] { return acquired.as<ItemParam>(); };
  const bool isCurrency =
      item.kind < ItemParam::KIND_SUB_METAL || item.kind == ItemParam::KIND_CHARGE_MONEY;
  // An amount of 0 has to leave here, because add would throw on it. Negative kinds also pass the
  // comparison with KIND_SUB_METAL, so the test for kind >= 0 keeps their value from being read as
  // an amount.
  if (isCurrency && item.kind >= 0 && amount()->num == 0) return;
  switch (item.kind) {
    case ItemParam::KIND_MONEY:
      // Plain money is credited to the free balance; charged money has a kind of its own. The hook
      // is called after the change, so listeners read the new balance.
      addFreeMoney(amount()->num);
      return dataHooks().moneyChanged();
    case ItemParam::KIND_CHARGE_MONEY:
      addChargeMoney(amount()->num);
      return dataHooks().moneyChanged();
    case ItemParam::KIND_FREE_METAL:
      addFreeMetal(amount()->num);
      return dataHooks().metalChanged();
    case ItemParam::KIND_CHARGE_METAL:
      addChargeMetal(amount()->num);
      return dataHooks().metalChanged();
    case ItemParam::KIND_SUB_METAL:
      return addSubMetal(*acquired.as<ConvertParam>());
    case ItemParam::KIND_KITCHENWARE:
      return kitchenwarePart().addKitchenware(acquired.as<KitchenwareData>());
    case ItemParam::KIND_RECIPE_NOTE:
      return recipeNotePart().addRecipeNote(acquired.as<RecipeNoteData>());
    // Both kinds arrive as YolkmoteData and take the same way through addRecipe, which also keeps
    // the rank up to date.
    case ItemParam::KIND_RECIPE:
    case ItemParam::KIND_YOLKMOTE:
      return addRecipe(acquired.as<YolkmoteData>());
    case ItemParam::KIND_USEFUL:
      return usefulPart().addUseful(*amount());
    case ItemParam::KIND_STAMP:
      return stampPart().addStamp(*amount());
    case ItemParam::KIND_DECORATION:
      return decorationPart().addDecoration(acquired.as<DecorationData>());
    case ItemParam::KIND_UTENSIL:
      return utensilPart().addUtensil(acquired.as<UtensilData>());
    case ItemParam::KIND_AVATAR:
      return avatarPart().addAvatar(acquired.as<AvatarData>());
    case ItemParam::KIND_COMMENT:
      // The id is appended without looking for an earlier one; hasComment only asks whether it
      // occurs at all.
      return record().commentList.push_back(amount()->id);
    case ItemParam::KIND_MONTHLY_BONUS:
      return addMonthlyBonus(acquired);
  }
}

void UserDataWrapper::addMonthlyBonus(const Value& acquired) {
  // Entry 1 is a list whose first number is the end time of the bonus. Entry 0 holds the metal
  // that comes with it and may be absent, in which case only the end time is set.
  const int32_t end = acquired.at(1).at(0).asInt();
  if (const auto metal = acquired.at(0).maybe<ItemParam>()) {
    addChargeMetal(metal->num);
    dataHooks().metalChanged();
  }
  setFinishMonthlyBonusTimeSec(end);
}

// Pays a cost given by item.num, unlike addItem, which takes its amount from a separate value.
// Kinds without a case are left alone silently, so a return doesn't prove that something was
// consumed.
void UserDataWrapper::useItem(const ItemParam& item) {
  switch (item.kind) {
    case ItemParam::KIND_MONEY:
      consumeMoney(item.num);
      return dataHooks().moneyChanged();
    case ItemParam::KIND_CHARGE_MONEY:
      consumeChargeMoney(item.num);
      return dataHooks().moneyChanged();
    case ItemParam::KIND_FREE_METAL:
      // As a cost, KIND_FREE_METAL stands for metal of either sort: chargeMetal pays first and
      // freeMetal the rest. KIND_MONEY works the same way.
      consumeMetal(item.num);
      return dataHooks().metalChanged();
    case ItemParam::KIND_CHARGE_METAL:
      consumeChargeMetal(item.num);
      return dataHooks().metalChanged();
    case ItemParam::KIND_SUB_METAL:
      return consumeSubMetal(item.num);
    case ItemParam::KIND_YOLKMOTE:
      return yolkmotePart().consumeYolkmote(item.id, item.num);
    case ItemParam::KIND_USEFUL:
      return usefulPart().consumeUsefulItem(item);
  }
}

// Counts what the player holds. For KIND_MONEY and KIND_FREE_METAL this is the total of charged
// and free, matching what useItem can spend. Kinds such as utensils and comments turn a bool into
// 1 or 0.
int32_t UserDataWrapper::getNumItem(int32_t kind, int32_t id) const {
  switch (kind) {
    case ItemParam::KIND_MONEY:
      return getMoney();
    case ItemParam::KIND_CHARGE_MONEY:
      return getChargeMoney();
    case ItemParam::KIND_FREE_METAL:
      return getMetal();
    case ItemParam::KIND_CHARGE_METAL:
      return getChargeMetal();
    case ItemParam::KIND_SUB_METAL:
      return getSubMetal();
    case ItemParam::KIND_KITCHENWARE:
      return kitchenwarePart().hasKitchenware(id);
    case ItemParam::KIND_RECIPE_NOTE:
      return recipeNotePart().hasRecipeNote(id);
    case ItemParam::KIND_RECIPE:
      return yolkmotePart().hasRecipe(id);
    case ItemParam::KIND_YOLKMOTE:
      return yolkmotePart().getNumYolkmote(id);
    case ItemParam::KIND_USEFUL:
      return usefulPart().getNumUseful(id);
    case ItemParam::KIND_STAMP:
      return stampPart().getNumStamp(id);
    case ItemParam::KIND_DECORATION:
      return decorationPart().hasDecoration(id);
    case ItemParam::KIND_UTENSIL:
      return utensilPart().hasUtensil(id);
    case ItemParam::KIND_AVATAR:
      return avatarPart().hasAvatar(id);
    case ItemParam::KIND_COMMENT:
      return hasComment(id);
    default:
      return 0;
  }
}

bool UserDataWrapper::hasItem(const ItemParam& item) const {
  switch (item.kind) {
    case ItemParam::KIND_YOLKMOTE:
      return yolkmotePart().hasYolkmote(item.id, item.num);
    case ItemParam::KIND_MONEY:
    case ItemParam::KIND_CHARGE_MONEY:
    case ItemParam::KIND_FREE_METAL:
    case ItemParam::KIND_CHARGE_METAL:
    case ItemParam::KIND_SUB_METAL:
    case ItemParam::KIND_USEFUL:
    case ItemParam::KIND_STAMP:
      // For these kinds the amount matters: holding 5 satisfies an item with num 5 but not one
      // with num 6.
      return getNumItem(item.kind, item.id) >= item.num;
    default:
      // One is enough here and item.num is ignored. Kinds unknown to getNumItem, such as
      // KIND_MONTHLY_BONUS, count as 0 and so are never held.
      return getNumItem(item.kind, item.id) > 0;
  }
}

// Tells whether a gain would fit, without changing anything. Both sorts of a currency are measured
// against the same combined cap, and sub metal has no cap here.
bool UserDataWrapper::isItemAddable(const ItemParam& item) const {
  switch (item.kind) {
    case ItemParam::KIND_MONEY:
    case ItemParam::KIND_CHARGE_MONEY:
      return isMoneyAddable(item.num);
    case ItemParam::KIND_FREE_METAL:
    case ItemParam::KIND_CHARGE_METAL:
      return isMetalAddable(item.num);
    case ItemParam::KIND_SUB_METAL:
      return true;
    case ItemParam::KIND_YOLKMOTE:
      return yolkmotePart().isYolkmoteAddable(item.id, item.num);
    case ItemParam::KIND_USEFUL:
      return usefulPart().isUsefulAddable(item);
    case ItemParam::KIND_STAMP:
      return stampPart().isStampAddable(item);
    case ItemParam::KIND_KITCHENWARE:
    case ItemParam::KIND_RECIPE_NOTE:
    case ItemParam::KIND_RECIPE:
    case ItemParam::KIND_DECORATION:
    case ItemParam::KIND_UTENSIL:
    case ItemParam::KIND_AVATAR:
    case ItemParam::KIND_COMMENT:
      // These kinds are held once at most as far as this check goes, so owning one already rules
      // out another.
      return !hasItem(item);
    case ItemParam::KIND_MONTHLY_BONUS:
      return isPurchasableMonthlyPremiumBonus();
    default:
      return false;
  }
}

bool UserDataWrapper::isAvailable(const ItemParam& item) const {
  switch (item.kind) {
    case ItemParam::KIND_USEFUL:
      return usefulPart().isAvailable(item.id);
    case ItemParam::KIND_STAMP:
      return stampPart().isAvailable(item.id);
    case ItemParam::KIND_DECORATION:
      return decorationPart().isAvailable(item.id);
    case ItemParam::KIND_UTENSIL:
      return utensilPart().isAvailable(item.id);
    case ItemParam::KIND_AVATAR:
      return avatarPart().isAvailable(item.id);
    default:
      // Currencies, kitchenware and recipes, among others, end up here, so false doesn't mean that
      // they can't be obtained.
      return false;
  }
}

// Overwrites one balance directly, without range checks or change hooks; the id is ignored, and
// kinds other than these four do nothing. KIND_MONEY and KIND_FREE_METAL set only the free part,
// so with 50 charged, setting 100 makes the total 150.
void UserDataWrapper::setItemNumAtParam(int32_t, int32_t kind, int32_t num) {
  switch (kind) {
    case ItemParam::KIND_MONEY:
      record().freeMoney = num;
      break;
    case ItemParam::KIND_CHARGE_MONEY:
      record().chargeMoney = num;
      break;
    case ItemParam::KIND_FREE_METAL:
      record().freeMetal = num;
      break;
    case ItemParam::KIND_CHARGE_METAL:
      record().chargeMetal = num;
      break;
  }
}
void UserDataWrapper::setItemNum(const ItemParam& item, int32_t num) {
  setItemNumAtParam(item.id, item.kind, num);
}

int32_t UserDataWrapper::hasItemNum(const ItemParam& item) const {
  switch (item.kind) {
    case ItemParam::KIND_MONEY:
    case ItemParam::KIND_CHARGE_MONEY:
    case ItemParam::KIND_FREE_METAL:
    case ItemParam::KIND_CHARGE_METAL:
      return getNumItem(item.kind, item.id);
    default:
      // Gives 0 for kinds that aren't charged or free currency, even when the player holds some;
      // getNumItem covers those.
      return 0;
  }
}

bool UserDataWrapper::hasComment(int32_t id) const {
  return std::ranges::count(record().commentList, id) > 0;
}

void UserDataWrapper::addRecipe(const Ptr<YolkmoteData>& creature) {
  if (!creature) return;
  // Has to be read before the recipe is added, as the rank grows by the difference: a first
  // cooking gives 1 - 0 and raises it by 1, a repeated one gives 1 - 1 and leaves it.
  const int32_t wasCooked = yolkmotePart().isCooked(creature->id);
  yolkmotePart().addRecipe(creature);
  record().rank += yolkmotePart().isCooked(creature->id) - wasCooked;
}
void UserDataWrapper::addRecipes(const std::vector<Ptr<YolkmoteData>>& creatures) {
  for (const auto& creature : creatures) addRecipe(creature);
}

}  // namespace yolkmote
