#pragma once

#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// The rewards of cleared missions, one after the other.
class MissionRewardDialog {
 public:
  static void show(const std::vector<Ptr<MissionData>>& missions, Later<void()> callback);
};

}  // namespace yolkmote
