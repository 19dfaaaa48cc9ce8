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

/// What a set would bring the player now.
struct SetContents {
  explicit SetContents(const SetItemDef& set);

  std::vector<runtime::Ptr<ItemParam>> items;
  /// Those of them that come in place of what he owns.
  std::vector<runtime::Ptr<ItemParam>> replacements;
};

}  // namespace yolkmote
