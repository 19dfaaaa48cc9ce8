#include "scene/shop/ShopEntrance.h"

#include "scene/shop/ShopScene_Yolkmote.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

void offerUsefulShop() {
  const auto shop = [] {
    return std::make_shared<ShopScene_Yolkmote>(ShopScene_Yolkmote::SHOP_USEFUL);
  };
  confirm(uiText("common.confirm.go.shop"), "",
          always([shop] { goTo(MenuConstants::STATE_SHOP, shop); }));
}

}  // namespace yolkmote
