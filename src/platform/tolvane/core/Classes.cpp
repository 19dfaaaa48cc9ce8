#include "platform/tolvane/core/Classes.h"

#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "platform/tolvane/layout/FlowLayout.h"
#include "platform/tolvane/layout/HorizontalLayout.h"
#include "platform/tolvane/layout/TiledColumnsLayout.h"
#include "platform/tolvane/layout/TiledRowsLayout.h"
#include "platform/tolvane/layout/VerticalLayout.h"
#include "platform/tolvane/layout/VerticalSpinnerLayout.h"
#include "platform/tolvane/layout/WaterfallLayout.h"

namespace tolvane {

void registerClasses() {
  for (const runtime::ClassInfo* info : {
           &FlowLayout::classInfo(),
           &HorizontalLayout::classInfo(),
           &LayoutGroup::classInfo(),
           &List::classInfo(),
           &ListCollection::classInfo(),
           &ScrollContainer::classInfo(),
           &Scroller::classInfo(),
           &TiledColumnsLayout::classInfo(),
           &TiledRowsLayout::classInfo(),
           &VerticalLayout::classInfo(),
           &VerticalSpinnerLayout::classInfo(),
           &WaterfallLayout::classInfo(),
       }) {
    runtime::classes::add(*info);
  }
}

}  // namespace tolvane
