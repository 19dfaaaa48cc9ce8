#pragma once

#include "data/compati/RecordClasses.h"
#include "scene/shop/StorePrice.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// The row that offers a monthly pass, over a copy of "_MetalMonthlyItem".
class MonthlyItemUI : public UIBase {
 public:
  using Pass = Ptr<MonthlyPremiumBonusDef>;

  /// `buy` is called only while a pass can be bought.
  MonthlyItemUI(Ptr<quorral::Sprite> row, std::function<void(const Pass&)> buy)
      : UIBase(std::move(row)), buy_(std::move(buy)) {}

  void updateData(const Pass& pass, const StorePrice& price);

 private:
  const std::function<void(const Pass&)> buy_;
};

}  // namespace yolkmote
