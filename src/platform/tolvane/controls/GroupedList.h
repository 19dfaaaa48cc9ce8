#pragma once

#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/data/HierarchicalCollection.h"

namespace tolvane {

/// A list of groups: a header above the records of each.
class GroupedList : public List {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  GroupedList();

  const Ptr<HierarchicalCollection>& groups() const { return groups_; }
  void setGroups(Ptr<HierarchicalCollection> groups);

 private:
  void flatten();

  Ptr<HierarchicalCollection> groups_;
  quorral::Listener listener_;
};

}  // namespace tolvane
