/*
 * Looks up the typed text in a collection at each change and shows the matches as a list in a
 * callout. Picking a row writes its text into the input and closes the callout. At most one
 * callout is kept track of, and it is closed before the next lookup.
 */
#include "platform/tolvane/controls/AutoComplete.h"

#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/TextItemRenderer.h"

namespace tolvane {

const runtime::ClassInfo& AutoComplete::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<AutoComplete>("tolvane.controls.AutoComplete", TextInput::classInfo());
  return info;
}

AutoComplete::AutoComplete() {
  addEventListener(Event::CHANGE, [this] { offer(); });
}

void AutoComplete::offer() {
  if (const auto old = offered_.lock()) old->close();
  const std::string typed = text();
  if (!hasFocus() || typed.empty() || !source_) return;
  Value::List fitting;
  for (const Value& record : source_->data()) {
    const std::string known = labelOf(record);
    // The comparison respects case, and a text that is already complete is not offered again.
    if (known.starts_with(typed) && known != typed) fitting.push_back(record);
  }
  if (fitting.empty()) return;
  constexpr double ROW = 40;
  constexpr size_t MOST_ROWS = 5;
  const auto list = std::make_shared<List>();
  list->setWidth(std::max(width(), 100.0));
  // Three matches give a height of 120; eight give 200, the height of five rows.
  list->setHeight(ROW * static_cast<double>(std::min(fitting.size(), MOST_ROWS)));
  list->setDataProvider(std::make_shared<ListCollection>(std::move(fitting)));
  const auto callout = Callout::show(list, *this);
  offered_ = callout;
  list->addEventListener(Event::CHANGE, guard(this, [this, on = list.get(), box = callout.get()] {
                           const std::string chosen = labelOf(on->selectedItem());
                           // Focus goes first, so that a CHANGE caused by setText() finds
                           // hasFocus() false and offers nothing.
                           clearFocus();
                           setText(chosen);
                           box->close();
                         }));
}

}  // namespace tolvane
