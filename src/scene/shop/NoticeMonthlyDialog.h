#pragma once

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Tells how the monthly pass stands.
class NoticeMonthlyDialog {
 public:
  static void show(const Ptr<MonthlyPremiumBonusDef>& monthlyPremiumBonus, Later<void()> callback);
};

}  // namespace yolkmote
