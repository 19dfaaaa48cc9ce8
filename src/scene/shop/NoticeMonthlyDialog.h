#pragma once

#include "scene/shop/ChargeDialogBase.h"

namespace yolkmote {

class MonthlyItemUI;

/// Advertises a monthly pass, and sells it on the spot.
class NoticeMonthlyDialog : public ChargeDialogBase {
 public:
  /// Without a pass the callback comes at once.
  static void show(const Ptr<MonthlyPremiumBonusDef>& monthlyPremiumBonus, Later<void()> callback);

  NoticeMonthlyDialog(Ptr<MonthlyPremiumBonusDef> pass, const Later<void()>& closed)
      : ChargeDialogBase({.layout = "NoticeMonthlyDialog"}, closed), pass_(std::move(pass)) {}

 private:
  void addTasks() override;
  void ready() override;

  const Ptr<MonthlyPremiumBonusDef> pass_;
  Ptr<MonthlyItemUI> row_;
};

}  // namespace yolkmote
