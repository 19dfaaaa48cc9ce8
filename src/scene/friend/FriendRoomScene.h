#pragma once

#include "data/compati/RecordClasses.h"
#include "engine/BaseScene.h"

namespace yolkmote {

/// A visit to a friend's room.
class FriendRoomScene : public BaseScene {
 public:
  explicit FriendRoomScene(const Ptr<UserProfileData>& profile,
                           Later<void()> backFromRoomFunc = {});

 protected:
  void addedToContainer() override;
};

}  // namespace yolkmote
