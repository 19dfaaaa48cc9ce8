#pragma once

#include "data/compati/Record.h"
#include "platform/quorral/display/DisplayObject.h"
#include "vorel/core/TaskQueue.h"

namespace yolkmote {

/// The house banners that take turns on the banner strip. Its rotation comes later: until then
/// there is never a banner to show.
class BannerManager {
 public:
  BannerManager(const Ptr<quorral::DisplayObject>& button,
                const IdMap<Ptr<PromotionBannerSettingDef>>& banners,
                const Ptr<vorel::TaskQueue>& queue = nullptr);

  void start() {}
  void setVisible(bool) {}
  bool hasShowingBanner() const { return false; }
};

}  // namespace yolkmote
