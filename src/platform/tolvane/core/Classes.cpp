/*
 * Hands the runtime's class registry the description of each type in a fixed list of controls,
 * layouts, collections, texture sets and what goes with them. The loop takes a reference from each
 * classInfo() and passes it straight to runtime::classes::add, so one call of registerClasses()
 * does the whole work and no state is kept here. In ListCollection, for one, the description
 * carries the qualified name, the parent's description and a constructor that takes a Value. A
 * lookup by name that relies on these entries has to come after the call.
 */
#include "platform/tolvane/core/Classes.h"

#include "platform/tolvane/controls/Alert.h"
#include "platform/tolvane/controls/AutoComplete.h"
#include "platform/tolvane/controls/Button.h"
#include "platform/tolvane/controls/ButtonGroup.h"
#include "platform/tolvane/controls/Callout.h"
#include "platform/tolvane/controls/Check.h"
#include "platform/tolvane/controls/DateTimeSpinner.h"
#include "platform/tolvane/controls/Drawers.h"
#include "platform/tolvane/controls/GroupedList.h"
#include "platform/tolvane/controls/Header.h"
#include "platform/tolvane/controls/ImageLoader.h"
#include "platform/tolvane/controls/Label.h"
#include "platform/tolvane/controls/LayoutGroup.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/NumericStepper.h"
#include "platform/tolvane/controls/PageIndicator.h"
#include "platform/tolvane/controls/Panel.h"
#include "platform/tolvane/controls/PanelScreen.h"
#include "platform/tolvane/controls/PickerList.h"
#include "platform/tolvane/controls/ProgressBar.h"
#include "platform/tolvane/controls/Radio.h"
#include "platform/tolvane/controls/Screen.h"
#include "platform/tolvane/controls/ScreenNavigator.h"
#include "platform/tolvane/controls/ScreenNavigatorItem.h"
#include "platform/tolvane/controls/ScrollBar.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "platform/tolvane/controls/ScrollScreen.h"
#include "platform/tolvane/controls/ScrollText.h"
#include "platform/tolvane/controls/Scroller.h"
#include "platform/tolvane/controls/SimpleScrollBar.h"
#include "platform/tolvane/controls/Slider.h"
#include "platform/tolvane/controls/SpinnerList.h"
#include "platform/tolvane/controls/StackScreenNavigator.h"
#include "platform/tolvane/controls/StackScreenNavigatorItem.h"
#include "platform/tolvane/controls/TabBar.h"
#include "platform/tolvane/controls/TextArea.h"
#include "platform/tolvane/controls/TextInput.h"
#include "platform/tolvane/controls/ToggleButton.h"
#include "platform/tolvane/controls/ToggleSwitch.h"
#include "platform/tolvane/controls/WebView.h"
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

// A new type needs its header above and an entry in this list; the header alone registers nothing,
// since classInfo() is an ordinary function that does its work when called. Where the description
// is a function-local static, as in Control and ListCollection, the first call builds it and asks
// for the parent's description on the way. The order of the entries therefore needn't put a parent
// before its children, and they can stay sorted by name. Control itself has no entry.
void registerClasses() {
  // clang-format off
  for (const runtime::ClassInfo* info : {
           &Alert::classInfo(),
           &AutoComplete::classInfo(),
           &Button::classInfo(),
           &ButtonGroup::classInfo(),
           &Callout::classInfo(),
           &Check::classInfo(),
           &DateTimeSpinner::classInfo(),
           &Drawers::classInfo(),
           &FlowLayout::classInfo(),
           &GroupedList::classInfo(),
           &Header::classInfo(),
           &HierarchicalCollection::classInfo(),
           &HorizontalLayout::classInfo(),
           &ImageLoader::classInfo(),
           &Label::classInfo(),
           &LayoutGroup::classInfo(),
           &List::classInfo(),
           &ListCollection::classInfo(),
           &NumericStepper::classInfo(),
           &PageIndicator::classInfo(),
           &Panel::classInfo(),
           &PanelScreen::classInfo(),
           &PickerList::classInfo(),
           &ProgressBar::classInfo(),
           &Radio::classInfo(),
           &Scale3Textures::classInfo(),
           &Scale9Textures::classInfo(),
           &Screen::classInfo(),
           &ScreenNavigator::classInfo(),
           &ScreenNavigatorItem::classInfo(),
           &ScrollBar::classInfo(),
           &ScrollContainer::classInfo(),
           &ScrollScreen::classInfo(),
           &ScrollText::classInfo(),
           &Scroller::classInfo(),
           &SimpleScrollBar::classInfo(),
           &Slider::classInfo(),
           &SpinnerList::classInfo(),
           &StackScreenNavigator::classInfo(),
           &StackScreenNavigatorItem::classInfo(),
           &TabBar::classInfo(),
           &TextArea::classInfo(),
           &TextInput::classInfo(),
           &TiledColumnsLayout::classInfo(),
           &TiledRowsLayout::classInfo(),
           &ToggleButton::classInfo(),
           &ToggleSwitch::classInfo(),
           &VerticalLayout::classInfo(),
           &VerticalSpinnerLayout::classInfo(),
           &WaterfallLayout::classInfo(),
           &WebView::classInfo(),
       }) {
    // The list holds addresses because an initializer list can't hold references. It is gone after
    // the loop, but a description kept in a function-local static, as in ListCollection, lasts
    // until the program ends, so its address stays good far beyond this call.
    runtime::classes::add(*info);
  }
  // clang-format on
}

}  // namespace tolvane
