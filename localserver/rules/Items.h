#pragma once

#include "data/compati/ItemParam.h"
#include "localserver/Call.h"

/// Paying and granting. The game does the same by itself from the answer, so nothing here sends an
/// extra for the item.
namespace yolkmote::server {

inline ItemParam money(int32_t amount) {
  return {ItemParam::KIND_MONEY, 0, amount};
}
inline ItemParam metal(int32_t amount) {
  return {ItemParam::KIND_FREE_METAL, 0, amount};
}
inline ItemParam creature(int32_t id, int32_t num = 1) {
  return {ItemParam::KIND_YOLKMOTE, id, num};
}
inline ItemParam useful(int32_t id, int32_t num = 1) {
  return {ItemParam::KIND_USEFUL, id, num};
}
/// As answers and records hold it.
inline Ptr<ItemParam> shared(const ItemParam& item) {
  return std::make_shared<ItemParam>(item);
}

/// How many; 1 or 0 of what is owned once. Money and metal count with what was bought.
int32_t held(Call& call, int32_t kind, int32_t id = 0);
bool canPay(Call& call, const ItemParam& price);
/// Takes bought currency first. Refuses when the player has too little.
void pay(Call& call, const ItemParam& price);

/// Below the limit, or not owned yet.
bool hasRoom(Call& call, const ItemParam& item);
/// It may have gone before the server noted what it publishes.
bool isKnown(const GameDef& issued, const ItemParam& item);
/// Such an item would never have room again once he has it.
bool isOwnedOnce(int32_t kind);
/// What comes in place of such an item that he owns already: sub metal, by its price.
ItemParam inPlaceOf(const GameDef& master, const ItemParam& owned);
/// Answers the acquired record of the item's kind. Refuses without room.
Value grant(Call& call, const ItemParam& item);
/// As much of the free money or metal as has room; answers how much that was.
int32_t grantWhatFits(Call& call, int32_t kind, int64_t amount);
/// What he owns already becomes sub metal; what else has no room goes to the box, as a present with
/// that title.
Ptr<GetItemResult> grantOrPost(Call& call, const ItemParam& item, const std::string& title);
/// Of a set its items, or its alternative when none has room; else the item itself.
std::vector<Ptr<ItemParam>> contentsOf(Call& call, const ItemParam& item);
std::vector<Ptr<ItemParam>> contentsOf(Call& call, const SetItemDef& set);

/// The player's record under that id, made where he has none.
template <class T>
T& recordOf(IdMap<Ptr<T>>& records, int32_t id) {
  Ptr<T>& record = records[id];
  if (!record) record = std::make_shared<T>();
  record->id = id;
  return *record;
}

}  // namespace yolkmote::server
