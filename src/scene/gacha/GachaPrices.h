#pragma once

#include "data/compati/ItemParam.h"
#include "data/compati/ShopDefs.h"
#include "data/player/Currencies.h"

/// What a play costs. A tier lists tickets first and its currency last.
namespace yolkmote::gacha {

const GachaPriceDef& tierOf(const GachaDef& def, int32_t priceIndex);
/// The first price of the tier that the player holds, else its last.
const ItemParam& getPrice(const GachaDef& def, int32_t priceIndex);
const ItemParam& getLastPrice(const GachaDef& def, int32_t priceIndex);
/// No ticket can pay.
bool isLastPrice(const GachaDef& def, int32_t priceIndex);

inline bool isTicket(const ItemParam& price) {
  return !isMoney(price) && !isMetal(price);
}

/// As many plays as the player's money and the day's limit allow.
int32_t playsForAllMoney(const GachaDef& def, int32_t priceIndex);

/// The player knows every recipe of the lineup.
bool isCompleted(const GachaDef& def);

}  // namespace yolkmote::gacha
