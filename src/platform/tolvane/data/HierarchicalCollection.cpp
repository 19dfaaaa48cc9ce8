/*
 * Holds grouped records as one dynamic value and looks up a record by its group and then its place
 * among the children.
 */
#include "platform/tolvane/data/HierarchicalCollection.h"

namespace tolvane {

const runtime::ClassInfo& HierarchicalCollection::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<HierarchicalCollection>("tolvane.data.HierarchicalCollection",
                                                runtime::Object().classOf())
          .constructor<Value>();
  return info;
}

HierarchicalCollection::HierarchicalCollection(const Value& groups) {
  setData(groups);
}

// The check comes before the assignment, so a rejected value leaves the old groups in place and
// sends no event.
void HierarchicalCollection::setData(const Value& groups) {
  if (!groups.isNull()) groups.asList();  // Throws for what is no list.
  groups_ = groups;
  dispatchEventWith(quorral::Event::CHANGE);
}

const Value& HierarchicalCollection::getItemAt(int32_t group, int32_t index) const {
  return groups_.at(group)["children"].at(index);
}

}  // namespace tolvane
