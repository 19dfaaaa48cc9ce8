#include "app/MainScreens.h"

#include "scene/ar/ARScene.h"
#include "scene/collection/CollectionScene.h"
#include "scene/decoration/DecorationScene.h"
#include "scene/friend/FriendScene_Yolkmote.h"
#include "scene/gacha/GachaScene_Yolkmote.h"
#include "scene/home/HomeScene.h"
#include "scene/linkage/LinkageScene.h"
#include "scene/mission/MissionScene.h"
#include "scene/option/OptionScene.h"
#include "scene/profile/ProfileScene.h"
#include "scene/shop/ShopScene_Yolkmote.h"

namespace yolkmote {

Ptr<BaseScene> mainScreenOf(MenuConstants::State state) {
  switch (state) {
    case MenuConstants::STATE_HOME:
      return std::make_shared<HomeScene>();
    case MenuConstants::STATE_SHOP:
      return std::make_shared<ShopScene_Yolkmote>();
    case MenuConstants::STATE_FRIEND:
      return std::make_shared<FriendScene_Yolkmote>();
    case MenuConstants::STATE_COLLECTION:
      return std::make_shared<CollectionScene>();
    case MenuConstants::STATE_GACHA:
      return std::make_shared<GachaScene_Yolkmote>();
    case MenuConstants::STATE_MISSION:
      return std::make_shared<MissionScene>();
    case MenuConstants::STATE_PROFILE:
      return std::make_shared<ProfileScene>();
    case MenuConstants::STATE_DECORATION:
      return std::make_shared<DecorationScene>();
    case MenuConstants::STATE_LINKAGE:
      return std::make_shared<LinkageScene>();
    case MenuConstants::STATE_OPTION:
      return std::make_shared<OptionScene>();
    case MenuConstants::STATE_AR:
      return std::make_shared<ARScene>();
    default:
      throw std::logic_error("no main screen for state " + std::to_string(state));
  }
}

}  // namespace yolkmote
