#pragma once

#include "data/compati/OwnedData.h"
#include "data/player/UserDataPart.h"

namespace yolkmote {

/// The decorations of the room, and the one that is in it.
class DecorationPart : public UserDataPart {
 public:
  void updateDecorations(const Ptr<DecorationInfo>& info) {
    if (info) update(data().decorationMap, info->updateDecorations, info->removeDecorationIds);
  }
  void addDecoration(const Ptr<DecorationData>& decoration) {
    put(data().decorationMap, decoration);
  }
  void removeDecoration(int32_t id) { data().decorationMap.erase(id); }

  Ptr<DecorationData> getDecoration(int32_t id) const { return valueAt(data().decorationMap, id); }
  const IdMap<Ptr<DecorationData>>& getDecorationMap() const { return data().decorationMap; }
  IdMap<Ptr<DecorationData>> getAcquiredDecorationMap() const;
  bool hasDecoration(int32_t id) const { return isAcquired(getDecoration(id)); }
  bool isAvailable(int32_t id) const { return isOffered(getDecoration(id)); }

  int32_t getCurrentDecorationId() const { return data().decorationId; }  ///< the player's choice
  void setDecorationId(int32_t id) { data().decorationId = id; }
  /// What the room shows: the decoration of a running event before the player's choice.
  int32_t getHomeDecorationId() const;
};

}  // namespace yolkmote
