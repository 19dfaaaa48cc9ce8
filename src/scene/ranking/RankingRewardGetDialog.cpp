#include "scene/ranking/RankingRewardGetDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void RankingRewardGetDialog::show(int32_t, const std::vector<Ptr<ItemParam>>&,
                                  runtime::Later<void()> callback, const std::vector<std::string>&,
                                  const std::vector<std::string>&) {
  Logger::debug("missing: RankingRewardGetDialog");
  callback();
}

}  // namespace yolkmote
