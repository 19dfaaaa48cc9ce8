#include "scene/mission/MissionRewardDialog.h"

#include "util/Logger.h"

namespace yolkmote {

void MissionRewardDialog::show(const std::vector<Ptr<MissionData>>&,
                               runtime::Later<void()> callback) {
  Logger::debug("missing: MissionRewardDialog");
  callback();
}

}  // namespace yolkmote
