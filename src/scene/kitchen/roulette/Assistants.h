#pragma once

#include "data/RouletteRing.h"

namespace yolkmote {

/// The friends who have helped with a dish, and with what.
struct Assistants {
  /// The friend who gave the item at that index; null when nobody knows him any more.
  Ptr<UserProfileData> giverOf(size_t index) const;
  /// What the booster ribbon says about all that works on the spin; may be empty.
  std::string describe(const Boosters& boosters) const;

  std::vector<int32_t> usefulIds, encodedUids;  ///< side by side
  IdMap<Ptr<UserProfileData>> assistantMap;     ///< as the server sent them with the roulette
};

}  // namespace yolkmote
