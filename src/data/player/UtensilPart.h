/*
 * Keeps the player's utensils by id in the shared user data and answers whether one is owned or on
 * offer, which are separate questions about the same entry.
 */
#pragma once

#include "data/compati/OwnedData.h"
#include "data/player/UserDataPart.h"

namespace yolkmote {

class UtensilPart : public UserDataPart {
 public:
  void updateUtensils(const Ptr<UtensilInfo>& info) {
    // Changed and removed utensils are applied together, and a null info leaves the map untouched.
    if (info) update(data().utensilMap, info->updateUtensils, info->removeUtensilIds);
  }
  void addUtensil(const Ptr<UtensilData>& utensil) { put(data().utensilMap, utensil); }
  void removeUtensil(int32_t id) { data().utensilMap.erase(id); }

  Ptr<UtensilData> getUtensil(int32_t id) const { return valueAt(data().utensilMap, id); }
  const IdMap<Ptr<UtensilData>>& getUtensilMap() const { return data().utensilMap; }
  bool hasUtensil(int32_t id) const { return isAcquired(getUtensil(id)); }
  bool isAvailable(int32_t id) const { return isOffered(getUtensil(id)); }
};

}  // namespace yolkmote
