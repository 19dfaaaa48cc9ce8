#pragma once

#include <string>
#include <vector>

#include "data/compati/Record.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

/// The rewards of cleared missions, one after the other. Its screen comes later: until then it logs
/// and calls back.
class MissionRewardDialog {
 public:
  static void show(const std::vector<Ptr<MissionData>>& missions, runtime::Later<void()> callback);
};

}  // namespace yolkmote
