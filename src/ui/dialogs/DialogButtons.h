#pragma once

#include <string>
#include <vector>

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace yolkmote {

/// What the message dialogs share: their row of one to three buttons, and what stands above it.
namespace dialogbuttons {
/// Points. The buttons of a taller dialog could lie below a banner or outside the screen: there the
/// letters become smaller.
constexpr double TALLEST = 860;

/// Gives the first buttons the labels and hides the others. An empty label keeps the layout's own.
/// A single button takes the middle ("pos0"), two stand side by side ("ios").
void arrange(const runtime::Ptr<quorral::DisplayObjectContainer> (&buttons)[3],
             const std::vector<std::string>& labels);
/// Makes room above the buttons for a message, a picture or both. False when the layout has only
/// one arrangement.
bool arrangeBody(const runtime::Ptr<quorral::DisplayObject>& body, bool hasMessage,
                 bool hasThreeButtons);
}  // namespace dialogbuttons

}  // namespace yolkmote
