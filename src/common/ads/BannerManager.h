#pragma once

#include "common/ads/HouseAdButton.h"
#include "data/compati/PromotionDefs.h"

namespace yolkmote {

/// The house banners, which take turns on the button of the banner strip. It begins hidden.
class BannerManager {
 public:
  BannerManager(Ptr<vorel::ImageButton> button,
                const IdMap<Ptr<PromotionBannerSettingDef>>& banners,
                const Ptr<vorel::TaskQueue>& queue = vorel::TaskQueue::immediate());

  /// From now on the banners change, while they are visible.
  void start();
  void setVisible(bool visible);
  bool isVisible() const { return isVisible_; }
  /// Whether there is one to show now. Changes nothing.
  bool hasShowingBanner() const { return findNext().has_value(); }

 private:
  std::optional<size_t> findNext() const;
  void selectNext();
  void showSelected();

  std::vector<Ptr<PromotionBannerSettingDef>> settings_;
  size_t currentIndex_ = 0;
  Ptr<PromotionBannerSettingDef> currentBannerSetting_;  ///< the one at that index, or null
  bool isVisible_ = false, isPlaced_ = false;
  const double stripHeight_;
  HouseAdButton button_;
};

}  // namespace yolkmote
