#include "scene/ranking/RankingRewardGetDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void RankingRewardGetDialog::show(int32_t, const std::vector<Ptr<ItemParam>>&,
                                  Later<void()> callback, const std::vector<std::string>&,
                                  const std::vector<std::string>&) {
  notBuiltYet("RankingRewardGetDialog");
  callback();
}

}  // namespace yolkmote
