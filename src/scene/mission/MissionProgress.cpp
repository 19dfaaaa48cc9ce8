#include "scene/mission/MissionProgress.h"

#include "data/compati/ProgressData.h"
#include "ui/kit/Parts.h"
#include "vorel/display/GeneralGauge.h"

namespace yolkmote {

void showProgress(Parts& parts, const MissionData& mission) {
  const int32_t goal = mission.goal(), value = std::min<int32_t>(mission.currentValue, goal);
  parts.part<vorel::GeneralGauge>("gauge.bar")->setPercent(goal > 0 ? 1.0 * value / goal : 1);
  parts.setText("num", std::to_string(value));
  parts.setText("max", std::to_string(goal));
}

}  // namespace yolkmote
