#include "scene/shop/ShopScene_Yolkmote.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

ShopScene_Yolkmote::ShopScene_Yolkmote(int32_t) : BaseScene(TYPE_COVER_ALL) {}

void ShopScene_Yolkmote::addedToContainer() {
  notBuiltYet("ShopScene_Yolkmote");
  HomeScene::open();
}

}  // namespace yolkmote
