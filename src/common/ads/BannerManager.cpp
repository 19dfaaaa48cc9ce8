#include "common/ads/BannerManager.h"

namespace yolkmote {

BannerManager::BannerManager(const Ptr<quorral::DisplayObject>& button,
                             const IdMap<Ptr<PromotionBannerSettingDef>>&,
                             const Ptr<vorel::TaskQueue>&) {
  button->setVisible(false);
}

}  // namespace yolkmote
