/*
 * Fills a list from a dynamic value, with null giving no rows, or replaces all its rows at once.
 */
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

// Listeners already find the new rows when the event arrives.
void ListCollection::setData(Value::List items) {
  items_ = std::move(items);
  updateAll();
}

}  // namespace tolvane
