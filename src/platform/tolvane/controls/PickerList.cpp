#include "platform/tolvane/controls/PickerList.h"

#include "platform/quorral/display/Quad.h"
#include "platform/tolvane/controls/Callout.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/TextItemRenderer.h"

namespace tolvane {

const runtime::ClassInfo& PickerList::classInfo() {
  using C = PickerList;
  static const runtime::ClassInfo info =
      runtime::Describe<PickerList>("tolvane.controls.PickerList", Button::classInfo())
          .property("dataProvider", &C::dataProvider, &C::setDataProvider)
          .property("selectedIndex", &C::selectedIndex, &C::setSelectedIndex);
  return info;
}

PickerList::PickerList() {
  setDefaultSkin(std::make_shared<quorral::Quad>(200, 40, 0xDDDDDD));
}

void PickerList::setDataProvider(Ptr<ListCollection> collection) {
  dataProvider_ = std::move(collection);
  setSelectedIndex(dataProvider_ && dataProvider_->length() > 0 ? 0 : -1);
}

void PickerList::setSelectedIndex(int32_t index) {
  selectedIndex_ = index;
  setLabel(labelOf(selectedItem()));
  dispatchEventWith(Event::CHANGE);
}

Value PickerList::selectedItem() const {
  const bool isThere =
      dataProvider_ && selectedIndex_ >= 0 && selectedIndex_ < dataProvider_->length();
  return isThere ? dataProvider_->getItemAt(selectedIndex_) : Value();
}

void PickerList::trigger() {
  Button::trigger();
  if (isDisposed() || !dataProvider_) return;
  constexpr double MOST_HEIGHT = 300, ROW = 40;
  const auto list = std::make_shared<List>();
  list->setWidth(std::max(width(), 100.0));
  list->setHeight(std::min(MOST_HEIGHT, ROW * dataProvider_->length()));
  list->setDataProvider(dataProvider_);
  const auto callout = Callout::show(list, *this);
  list->addEventListener(Event::CHANGE, guard(this, [this, on = list.get(), box = callout.get()] {
                           setSelectedIndex(on->selectedIndex());
                           box->close();
                         }));
}

}  // namespace tolvane
