#include "scene/mission/MissionRewardDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void MissionRewardDialog::show(const std::vector<Ptr<MissionData>>&, Later<void()> callback) {
  notBuiltYet("MissionRewardDialog");
  callback();
}

}  // namespace yolkmote
