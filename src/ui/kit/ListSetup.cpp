/*
 * Gives scrollers and lists their common behaviour: vertical scrolling by touch or bar, and for
 * lists a flowing layout without selection. setupList() builds on setupScroller() and hands over
 * the records last, when layout and scrolling are set.
 */
#include "ui/kit/ListSetup.h"

#include "engine/ControlStyles.h"
#include "platform/tolvane/layout/FlowLayout.h"

namespace yolkmote {

void setupScroller(tolvane::Scroller& scroller, const char* scene) {
  scroller.setHorizontalScrollPolicy("off");
  scroller.setVerticalScrollPolicy("auto");
  scroller.setInteractionMode("touchAndScrollBars");
  scroller.setScrollBarDisplayMode("fixedFloat");
  // The factory runs after this call has returned, so it holds a string of its own.
  scroller.setVerticalScrollBarFactory([scene = std::string(scene)] {
    auto bar = std::make_shared<tolvane::ScrollBar>();
    bar->userObject()[controlStyles::SCENE] = scene;
    return bar;
  });
}

void setupList(tolvane::List& list, Ptr<tolvane::ListCollection> records, double gap, double top,
               double left) {
  setupScroller(list);
  const auto lines = std::make_shared<tolvane::FlowLayout>();
  lines->setGap(gap);
  lines->setPaddingTop(top);
  lines->setPaddingLeft(left);
  list.setLayout(lines);
  list.setIsSelectable(false);
  list.setDataProvider(std::move(records));
}

}  // namespace yolkmote
