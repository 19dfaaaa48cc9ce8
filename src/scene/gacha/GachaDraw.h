#pragma once

#include <vector>

#include "data/compati/ItemParam.h"

namespace yolkmote {

/// What one egg held.
struct GachaDraw {
  ItemParam item;                          ///< what the player has received
  std::optional<ItemParam> convertedItem;  ///< the duplicate that was drawn and became `item`
  int32_t rarity = 0;
  bool isWorth = false;  ///< a rare hit

  const ItemParam& drawn() const { return convertedItem ? *convertedItem : item; }
};

/// Of one play; never empty.
using GachaDraws = std::vector<GachaDraw>;

/// Throws ValueError unless the result's lists are of one length, and not empty.
GachaDraws drawsOf(const GachaResult& result);

}  // namespace yolkmote
