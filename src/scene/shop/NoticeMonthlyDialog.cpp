#include "scene/shop/NoticeMonthlyDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void NoticeMonthlyDialog::show(const Ptr<MonthlyPremiumBonusDef>&, Later<void()> callback) {
  notBuiltYet("NoticeMonthlyDialog");
  callback();
}

}  // namespace yolkmote
