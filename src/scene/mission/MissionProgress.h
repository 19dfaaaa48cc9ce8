#pragma once

namespace yolkmote {

class Parts;
struct MissionData;

/// Fills "gauge", "num" and "max". A value above the goal shows as the goal.
void showProgress(Parts& parts, const MissionData& mission);

}  // namespace yolkmote
