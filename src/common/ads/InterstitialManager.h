#pragma once

#include "common/ads/HouseAdButton.h"
#include "data/compati/PromotionDefs.h"

namespace yolkmote {

/// The pictures of one house interstitial, which take turns on a button.
class InterstitialManager {
 public:
  using Setting = Ptr<PromotionInterstitialSettingDef>;

  /// The first in its window that wins its draw; else the last that is offered to the player, if
  /// that one is in its window; else null.
  static Setting canShow(const IdMap<Setting>& table);

  /// The pictures load as a task of the queue.
  InterstitialManager(Ptr<vorel::ImageButton> button, Setting setting,
                      std::function<void()> pressed, const Ptr<vorel::TaskQueue>& queue);

 private:
  std::string nextPicture();

  const Setting setting_;
  size_t currentIndex_ = 0;
  HouseAdButton button_;
};

}  // namespace yolkmote
