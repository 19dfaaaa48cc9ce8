#include "platform/tolvane/core/Classes.h"

#include "platform/tolvane/controls/Check.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/Radio.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "platform/tolvane/controls/SimpleScrollBar.h"
#include "platform/tolvane/controls/Slider.h"
#include "platform/tolvane/controls/TextArea.h"
#include "platform/tolvane/data/HierarchicalCollection.h"
#include "platform/tolvane/layout/FlowLayout.h"
#include "platform/tolvane/layout/HorizontalLayout.h"
#include "platform/tolvane/layout/TiledColumnsLayout.h"
#include "platform/tolvane/layout/TiledRowsLayout.h"
#include "platform/tolvane/layout/VerticalLayout.h"
#include "platform/tolvane/layout/VerticalSpinnerLayout.h"
#include "platform/tolvane/layout/WaterfallLayout.h"
#include "platform/tolvane/textures/Scale3Textures.h"

namespace tolvane {

void registerClasses() {
  for (const runtime::ClassInfo* info : {
           &Button::classInfo(),          &Check::classInfo(),
           &FlowLayout::classInfo(),      &HorizontalLayout::classInfo(),
           &LayoutGroup::classInfo(),     &List::classInfo(),
           &ListCollection::classInfo(),  &Radio::classInfo(),
           &Scale3Textures::classInfo(),  &Scale9Textures::classInfo(),
           &ScrollBar::classInfo(),       &ScrollContainer::classInfo(),
           &Scroller::classInfo(),        &SimpleScrollBar::classInfo(),
           &Slider::classInfo(),          &TextArea::classInfo(),
           &TextInput::classInfo(),       &TiledColumnsLayout::classInfo(),
           &TiledRowsLayout::classInfo(), &ToggleButton::classInfo(),
           &VerticalLayout::classInfo(),  &VerticalSpinnerLayout::classInfo(),
           &WaterfallLayout::classInfo(),
       }) {
    runtime::classes::add(*info);
  }
}

}  // namespace tolvane
