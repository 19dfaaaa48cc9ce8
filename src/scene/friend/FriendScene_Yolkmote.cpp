#include "scene/friend/FriendScene_Yolkmote.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

FriendScene_Yolkmote::FriendScene_Yolkmote() : BaseScene(TYPE_COVER_ALL) {}

void FriendScene_Yolkmote::addedToContainer() {
  notBuiltYet("FriendScene_Yolkmote");
  HomeScene::open();
}

}  // namespace yolkmote
