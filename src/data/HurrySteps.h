#pragma once

#include <algorithm>

#include "data/compati/RuleDef.h"

namespace yolkmote {

/// The steps in which metal shortens a cooking, for the game and its server. They count from 0, and
/// there is always one.
struct HurrySteps {
  HurrySteps(const RuleDef& rule, int32_t restSecs)
      : stepMinutes(std::max(rule.hurryUpReduceMinutesPerMetal, 1)),
        stepPrice(rule.hurryUpMetalBase),
        last((std::max(restSecs, 1) - 1) / 60 / stepMinutes) {}

  int32_t minutes(int32_t step) const { return (step + 1) * stepMinutes; }
  int32_t price(int32_t step) const { return (step + 1) * stepPrice; }
  /// The first when he can't pay any.
  int32_t furthestFor(int32_t metal) const {
    return stepPrice > 0 ? std::clamp(metal / stepPrice - 1, 0, last) : last;
  }

  const int32_t stepMinutes, stepPrice;
  const int32_t last;  ///< covers the whole rest
};

}  // namespace yolkmote
