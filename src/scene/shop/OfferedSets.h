#pragma once

#include <vector>

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/player/UserDataWrapper.h"

namespace yolkmote {

/// The sets of a view type that the store sells at this moment, by ascending id. Shops put those
/// that the player can still buy before their goods, and the others behind them.
struct OfferedSets {
  explicit OfferedSets(int32_t viewType) {
    const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
    for (const auto& [id, set] : GameSetting::def().setItemMap) {
      if (!set || !set->chargeItem || set->viewType != viewType || !set->inTerm(now)) continue;
      (player().isBuyableSetItem(*set) ? buyable : soldOut).push_back(set);
    }
  }

  std::vector<runtime::Ptr<SetItemDef>> buyable, soldOut;
};

}  // namespace yolkmote
