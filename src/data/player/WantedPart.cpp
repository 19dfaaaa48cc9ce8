/*
 * Answers which creatures stand in the player's wanted slots, where id 0 marks an empty one.
 * Lookups by slot go through getUserWantedData, which returns null for an index out of range.
 */
#include "data/player/WantedPart.h"

#include "data/compati/Constants.h"
#include "data/compati/OwnedData.h"

namespace yolkmote {

Ptr<UserWantedData> WantedPart::getUserWantedData(int32_t slot) const {
  const Slots& slots = getWantedYolkmotes();
  return slot >= 0 && slot < static_cast<int32_t>(slots.size()) ? slots[slot] : nullptr;
}

bool WantedPart::isEmpty(int32_t slot) const {
  // A slot that doesn't exist or holds null is not empty by this test, since equals needs an entry
  // with id 0.
  return equals(slot, 0);
}

std::vector<int32_t> WantedPart::getAllWantedIds() const {
  std::vector<int32_t> ids;
  for (int32_t i = 0; i < YolkmoteConstants::NUM_WANTED; ++i) {
    const auto slot = getUserWantedData(i);
    if (slot && slot->id != 0) ids.push_back(slot->id);
  }
  return ids;
}

bool WantedPart::equals(int32_t slot, int32_t yolkmoteId) const {
  const auto wanted = getUserWantedData(slot);
  return wanted && wanted->id == yolkmoteId;
}

bool WantedPart::exists(int32_t yolkmoteId) const {
  return std::ranges::any_of(getWantedYolkmotes(),
                             [&](const auto& slot) { return slot && slot->id == yolkmoteId; });
}

}  // namespace yolkmote
