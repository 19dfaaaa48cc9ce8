#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// How often each gacha machine was played.
class GachaPart : public UserDataPart {
 public:
  /// Plays left today at a price of the machine; -1: no limit.
  int32_t getRestCountAtDaily(int32_t gachaId, int32_t priceIndex) const;
  int32_t getRestCountAtFree(int32_t gachaId) const;
  bool playableAtDaily(int32_t gachaId, int32_t priceIndex) const {
    return getRestCountAtDaily(gachaId, priceIndex) != 0;
  }
  bool playableAtFree(int32_t gachaId) const { return getRestCountAtFree(gachaId) > 0; }
  void updateUserGachaData(const Ptr<UserGachaData>& gacha);
};

}  // namespace yolkmote
