#include "scene/friend/FriendRoomScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

FriendRoomScene::FriendRoomScene(const Ptr<UserProfileData>&, Later<void()>)
    : BaseScene(TYPE_COVER_ALL) {}

void FriendRoomScene::addedToContainer() {
  notBuiltYet("FriendRoomScene");
  HomeScene::open();
}

}  // namespace yolkmote
