#pragma once

#include "ui/kit/UIBase.h"
#include "ui/menu/AmountCacheManager.h"

namespace yolkmote {

/// Counts the money of one visit up to what the day has left.
class PresentMoneyUI : public UIBase {
 public:
  using UIBase::UIBase;
  void setup(Ptr<SpriteExtractor> label, int32_t max);
  void add(int32_t amount);
  void advanceTime(double seconds);

 private:
  static constexpr double INTERVAL = 0.1;  ///< seconds in which an amount is counted up
  void showCount(int32_t count);

  std::optional<AmountCacheManager> labels_;
  int32_t max_ = 0, before_ = 0, after_ = 0, current_ = 0;
  double time_ = 0;
};

}  // namespace yolkmote
