#pragma once

#include "platform/tolvane/controls/TextInput.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

/// The input of a layout's "field", whose picture stands in for the control's own skin.
Ptr<tolvane::TextInput> setupInput(const Parts& parts, std::string_view path, int32_t maxChars);

}  // namespace yolkmote
