#include "scene/ranking/RankingScene.h"

#include "scene/home/HomeScene.h"
#include "util/NotBuiltYet.h"

namespace yolkmote {

RankingScene::RankingScene(const std::map<int32_t, std::vector<Ptr<RankingInfo>>>&)
    : BaseScene(TYPE_COVER_ALL) {}

void RankingScene::addedToContainer() {
  notBuiltYet("RankingScene");
  HomeScene::open();
}

}  // namespace yolkmote
