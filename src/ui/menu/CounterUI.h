#pragma once

#include "ui/kit/UIBase.h"
#include "ui/menu/AmountCacheManager.h"

namespace vorel {
class ColorTextField;
}

namespace yolkmote {

/// A currency's number in the menu bar: it rolls to its new value, and the change floats up from
/// it.
class CounterUI : public UIBase {
 public:
  static constexpr int32_t MAX = 999999999;

  explicit CounterUI(Ptr<quorral::Sprite> button);

  void setAmountTemplate(const Ptr<SpriteExtractor>& extractor);
  void init(int32_t value);  ///< without a roll
  /// Rolls from what the counter holds to the value.
  void update(int32_t value, const std::string& animation);
  /// Rolls by an amount that the counter does not hold for itself.
  void apply(int32_t amount, const std::string& animation);
  void addActual(int32_t amount);
  void advanceTime(double seconds);

  bool opensShop = true;  ///< as far as the screen allows it

 private:
  void showNumber(int32_t value);

  Ptr<quorral::DisplayObject> background_, icon_;
  Ptr<vorel::ColorTextField> text_;
  std::unique_ptr<AmountCacheManager> amounts_;
  int32_t actual_ = 0;                            ///< what the player has, as last told
  int32_t before_ = 0, after_ = 0, current_ = 0;  ///< start, target and shown number of the roll
  double time_ = 0;
};

}  // namespace yolkmote
