#pragma once

#include "platform/tolvane/controls/List.h"

namespace yolkmote {

using runtime::Ptr;

/// What nearly all lists and long texts of the game have in common: they scroll up and down, by
/// finger or by a bar that always lies over them. `scene` chooses the look of the bar, see
/// ControlStyles.h.
void setupScroller(tolvane::Scroller& scroller, const char* scene = "");

/// The same for a list whose rows flow into lines from the left, and of which none is selected.
void setupList(tolvane::List& list, Ptr<tolvane::ListCollection> records, double gap = 10,
               double top = 5, double left = 0);

}  // namespace yolkmote
