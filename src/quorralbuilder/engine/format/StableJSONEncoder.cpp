/*
 * Writes a value as JSON after replacing runtime objects at any depth with maps of their
 * properties, so that the JSON writer meets only plain data.
 */
#include "quorralbuilder/engine/format/StableJSONEncoder.h"

#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Json.h"

namespace quorralbuilder {

using runtime::Value;

namespace {

/// The value with maps in the place of objects.
Value withoutObjects(const Value& value) {
  if (const auto object = value.maybe<runtime::Object>()) {
    Value::Map map;
    for (const auto& [name, property] : object->classOf().properties())
      map[name] = withoutObjects(property.get(*object));
    return map;
  }
  // Lists and maps are copied before their elements are replaced, so the caller's value stays as
  // it was.
  if (value.isList()) {
    Value::List list = value.asList();
    for (Value& element : list) element = withoutObjects(element);
    return list;
  }
  if (value.isMap()) {
    Value::Map map = value.asMap();
    for (auto& [key, element] : map) element = withoutObjects(element);
    return map;
  }
  return value;
}

}  // namespace

std::string StableJSONEncoder::stringify(const Value& data, int32_t space) {
  return runtime::toJson(withoutObjects(data), space);
}

}  // namespace quorralbuilder
