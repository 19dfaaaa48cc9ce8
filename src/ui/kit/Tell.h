#pragma once

#include <string>

#include "platform/runtime/Later.h"
#include "ui/menu/MenuConstants.h"

namespace yolkmote {

/// A message with one button.
void tell(const std::string& text, const std::string& title = "",
          runtime::Later<void()> closed = {}, int32_t menu = MenuConstants::VISIBLE_ON_ALL);
/// A question; `yes` runs only for that answer.
void confirm(const std::string& text, const std::string& title, runtime::Later<void()> yes,
             int32_t menu = MenuConstants::VISIBLE_ON_ALL);

}  // namespace yolkmote
