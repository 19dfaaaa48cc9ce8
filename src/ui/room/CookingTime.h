/*
 * Splits seconds into hours, minutes and seconds of at least two digits.
 */
#pragma once

#include "ui/kit/Parts.h"

namespace yolkmote {

/// The countdown of a cooking: "01:02:05".
inline std::string cookingTimeText(int32_t restSecs) {
  const auto digits = [](int32_t number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
  };
  // Overdue cookings show zeros.
  const int32_t rest = std::max(restSecs, 0);
  // Hours don't wrap: 360000 seconds give "100".
  return uiText("cooking.time", digits(rest / 3600), digits(rest / 60 % 60), digits(rest % 60));
}

}  // namespace yolkmote
