#pragma once

#include "ui/kit/UIBase.h"

namespace vorel {
class GeneralGauge;
}

namespace yolkmote {

/// A friendliness as a row of hearts that fill one after the other. The group holds "backgrounds"
/// and "hearts", whose gauges "heart0", … have the tween "heart".
class HeartGaugeGroup : public UIBase {
 public:
  static constexpr uint32_t ANIMATION_TIME = 1000;

  /// `borders` are the values at which the hearts are full; spare hearts are hidden.
  HeartGaugeGroup(Ptr<quorral::Sprite> group, const std::vector<int32_t>& borders);
  /// With the borders of the master data.
  explicit HeartGaugeGroup(Ptr<quorral::Sprite> group);

  /// Rolls there from the last target, while advanceTime() is called.
  void setValue(int32_t value);
  void advanceTime();
  void skip();

 private:
  struct Heart {
    Ptr<vorel::GeneralGauge> gauge;
    int32_t emptyAt, fullAt;
    std::optional<bool> isFull;
  };
  void distribute();

  std::vector<Heart> hearts_;
  int32_t from_ = 0, to_ = 0;
  uint32_t time_ = ANIMATION_TIME, lastTime_ = 0;
};

}  // namespace yolkmote
