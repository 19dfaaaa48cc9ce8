#pragma once

#include "platform/quorral/events/EventDispatcher.h"

namespace tolvane {

using runtime::Ptr;
using runtime::Value;

/// The rows of a list. Event::CHANGE tells whoever shows them of each change, and carries the index
/// of the record when it is one alone.
class ListCollection : public quorral::EventDispatcher {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  ListCollection() = default;
  explicit ListCollection(Value::List items) : items_(std::move(items)) {}
  explicit ListCollection(const Value& items);  ///< a list, or null for none

  int32_t length() const { return static_cast<int32_t>(items_.size()); }
  Value::List& data() { return items_; }
  const Value::List& data() const { return items_; }
  void setData(Value::List items);

  const Value& getItemAt(int32_t index) const { return items_.at(index); }

  // After a change of data().
  void updateItemAt(int32_t index) { dispatchEventWith(quorral::Event::CHANGE, false, index); }
  void updateAll() { dispatchEventWith(quorral::Event::CHANGE); }

 private:
  Value::List items_;
};

}  // namespace tolvane
