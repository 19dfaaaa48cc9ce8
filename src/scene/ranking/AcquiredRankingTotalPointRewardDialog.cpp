#include "scene/ranking/AcquiredRankingTotalPointRewardDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void AcquiredRankingTotalPointRewardDialog::show(Later<void()> callback) {
  notBuiltYet("AcquiredRankingTotalPointRewardDialog");
  callback();
}

}  // namespace yolkmote
