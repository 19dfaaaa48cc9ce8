#include "scene/gacha/GachaScene_Yolkmote.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

GachaScene_Yolkmote::GachaScene_Yolkmote() : BaseScene(TYPE_COVER_ALL) {}

void GachaScene_Yolkmote::addedToContainer() {
  notBuiltYet("GachaScene_Yolkmote");
  HomeScene::open();
}

}  // namespace yolkmote
