#include "platform/tolvane/data/ListCollection.h"

namespace tolvane {

const runtime::ClassInfo& ListCollection::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ListCollection>("tolvane.data.ListCollection", runtime::Object().classOf())
          .constructor<Value>();
  return info;
}

ListCollection::ListCollection(const Value& items) {
  if (!items.isNull()) items_ = items.asList();
}

void ListCollection::setData(Value::List items) {
  items_ = std::move(items);
  updateAll();
}

int32_t ListCollection::getItemIndex(const Value& item) const {
  const auto found = std::find(items_.begin(), items_.end(), item);
  return found == items_.end() ? -1 : static_cast<int32_t>(found - items_.begin());
}

void ListCollection::addItemAt(Value item, int32_t index) {
  if (index < 0 || index > length()) throw std::out_of_range("no such place in the collection");
  items_.insert(items_.begin() + index, std::move(item));
  dispatchEventWith(ADD_ITEM, false, index);
}

void ListCollection::setItemAt(Value item, int32_t index) {
  items_.at(index) = std::move(item);
  updateItemAt(index);
}

void ListCollection::removeItem(const Value& item) {
  if (const int32_t index = getItemIndex(item); index >= 0) removeItemAt(index);
}

void ListCollection::removeItemAt(int32_t index) {
  if (index < 0 || index >= length()) throw std::out_of_range("no such item in the collection");
  items_.erase(items_.begin() + index);
  dispatchEventWith(REMOVE_ITEM, false, index);
}

void ListCollection::updateItemAt(int32_t index) {
  dispatchEventWith(UPDATE_ITEM, false, index);
}

}  // namespace tolvane
