#include "scene/ranking/AcquiredRankingTotalPointRewardDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void AcquiredRankingTotalPointRewardDialog::show(runtime::Later<void()> callback) {
  Logger::debug("missing: AcquiredRankingTotalPointRewardDialog");
  callback();
}

}  // namespace yolkmote
