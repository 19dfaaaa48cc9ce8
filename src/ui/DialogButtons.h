#pragma once

#include <string>
#include <vector>

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace yolkmote {

/// The row of one to three buttons at the foot of the message dialogs.
namespace dialogbuttons {
/// Gives the first buttons the labels and hides the others. An empty label keeps the layout's own.
/// A single button takes the middle ("pos0"), two stand side by side ("ios").
void arrange(const runtime::Ptr<quorral::DisplayObjectContainer> (&buttons)[3],
             const std::vector<std::string>& labels);
}  // namespace dialogbuttons

}  // namespace yolkmote
