#pragma once

#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The creatures that the player asks friends for, a slot each.
class WantedPart : public UserDataPart {
 public:
  using Slots = std::vector<Ptr<UserWantedData>>;

  void setWantedYolkmotes(const Slots& slots) { data().wantedYolkmotes = slots; }
  const Slots& getWantedYolkmotes() const { return orEmpty(data().wantedYolkmotes); }
  Ptr<UserWantedData> getUserWantedData(int32_t slot) const;  ///< null past the end
  bool isEmpty(int32_t slot) const;
  std::vector<int32_t> getAllWantedIds() const;
  bool equals(int32_t slot, int32_t yolkmoteId) const;
  bool exists(int32_t yolkmoteId) const;
};

}  // namespace yolkmote
