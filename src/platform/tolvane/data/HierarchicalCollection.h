#pragma once

#include "platform/quorral/events/EventDispatcher.h"

namespace tolvane {

using runtime::Ptr;
using runtime::Value;

/// Records in groups: a list of {"header": …, "children": [records]}. Sends Event::CHANGE.
class HierarchicalCollection : public quorral::EventDispatcher {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  HierarchicalCollection() = default;
  explicit HierarchicalCollection(const Value& groups);  ///< a list, or null for none

  const Value& data() const { return groups_; }
  void setData(const Value& groups);

  int32_t numGroups() const { return groups_.size(); }
  const Value& header(int32_t group) const { return groups_.at(group)["header"]; }
  int32_t numItems(int32_t group) const { return groups_.at(group)["children"].size(); }
  const Value& getItemAt(int32_t group, int32_t index) const;

 private:
  Value groups_;
};

}  // namespace tolvane
