/*
 * Turns a two-level collection into the flat one that List can show. Setting the groups, or a
 * CHANGE from them, runs flatten, which writes a marked map record for a group and then its items.
 * The kind function and the row factory set in the constructor give marked records a grey row of
 * their own.
 */
#include "platform/tolvane/controls/GroupedList.h"

#include "platform/tolvane/controls/TextItemRenderer.h"

namespace tolvane {

const runtime::ClassInfo& GroupedList::classInfo() {
  using C = GroupedList;
  static const runtime::ClassInfo info =
      runtime::Describe<GroupedList>("tolvane.controls.GroupedList", List::classInfo())
          .property("dataProvider", &C::groups, &C::setGroups);
  return info;
}

namespace {

class HeaderRenderer : public TextItemRenderer {
 protected:
  void initialize() override {
    setBackgroundSkin(std::make_shared<quorral::Quad>(10, 10, 0xDDDDDD));
    TextItemRenderer::initialize();
  }
};

constexpr const char* HEADER = "isHeader";

}  // namespace

GroupedList::GroupedList() {
  setFactoryIDFunction(
      [](const Value& record) { return record.isMap() && record.has(HEADER) ? HEADER : ""; });
  setItemRendererFactoryWithID(HEADER, [] { return std::make_shared<HeaderRenderer>(); });
}

void GroupedList::setGroups(Ptr<HierarchicalCollection> groups) {
  if (groups_) groups_->removeEventListener(Event::CHANGE, listener_);
  groups_ = std::move(groups);
  if (groups_)
    listener_ =
        groups_->addEventListener(Event::CHANGE, runtime::guard(this, [this] { flatten(); }));
  flatten();
}

// Groups of 2 and 1 items give five records: headers at 0 and 3, items at 1, 2 and 4. List
// indexes, the selected one too, therefore count headers. Null groups give an empty collection.
void GroupedList::flatten() {
  Value::List records;
  for (int32_t group = 0; groups_ && group < groups_->numGroups(); ++group) {
    records.push_back(Value::Map{{HEADER, true}, {"label", labelOf(groups_->header(group))}});
    for (int32_t i = 0; i < groups_->numItems(group); ++i)
      records.push_back(groups_->getItemAt(group, i));
  }
  setDataProvider(std::make_shared<ListCollection>(std::move(records)));
}

}  // namespace tolvane
