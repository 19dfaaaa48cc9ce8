#pragma once

#include "platform/quorral/events/EventDispatcher.h"

namespace tolvane {

using runtime::Ptr;
using runtime::Value;

/// The rows of a list. A list that shows the collection follows every change; data() may also be
/// changed directly, sorted for example, when updateAll() is called afterwards.
class ListCollection : public quorral::EventDispatcher {
 public:
  /// The events carry the index that they are about, the last one carries none.
  static constexpr const char* ADD_ITEM = "addItem";
  static constexpr const char* REMOVE_ITEM = "removeItem";
  static constexpr const char* UPDATE_ITEM = "updateItem";
  static constexpr const char* RESET = "reset";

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
  int32_t getItemIndex(const Value& item) const;  ///< -1 when it is not there
  bool contains(const Value& item) const { return getItemIndex(item) >= 0; }

  void addItem(Value item) { addItemAt(std::move(item), length()); }
  void addItemAt(Value item, int32_t index);
  void setItemAt(Value item, int32_t index);
  void removeItem(const Value& item);
  void removeItemAt(int32_t index);
  void removeAll() { setData({}); }

  /// Redraws one row whose record has changed, or all.
  void updateItemAt(int32_t index);
  void updateAll() { dispatchEventWith(RESET); }

 private:
  Value::List items_;
};

}  // namespace tolvane
