/*
 * Reads and changes the avatars directly in the user data, with no copy of its own to keep in
 * step. Ownership and availability are two separate judgements on the same record.
 */
#pragma once

#include "data/compati/OwnedData.h"
#include "data/player/UserDataPart.h"

namespace yolkmote {

class AvatarPart : public UserDataPart {
 public:
  // A null info means no change, not an empty list.
  void updateAvatars(const Ptr<AvatarInfo>& info) {
    if (info) update(data().avatarMap, info->updateAvatars, info->removeAvatarIds);
  }
  void addAvatar(const Ptr<AvatarData>& avatar) { put(data().avatarMap, avatar); }
  void removeAvatar(int32_t id) { data().avatarMap.erase(id); }

  Ptr<AvatarData> getAvatar(int32_t id) const { return valueAt(data().avatarMap, id); }
  const IdMap<Ptr<AvatarData>>& getAvatarMap() const { return data().avatarMap; }
  bool hasAvatar(int32_t id) const { return isAcquired(getAvatar(id)); }
  bool isAvailable(int32_t id) const { return isOffered(getAvatar(id)); }
};

}  // namespace yolkmote
