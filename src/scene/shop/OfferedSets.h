#pragma once

#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

/// The sets of a view type that the store sells at this moment, by ascending id. Shops put those
/// that the player can still buy before their goods, and the others behind them.
struct OfferedSets {
  explicit OfferedSets(int32_t viewType);

  std::vector<runtime::Ptr<SetItemDef>> buyable, soldOut;
};

}  // namespace yolkmote
