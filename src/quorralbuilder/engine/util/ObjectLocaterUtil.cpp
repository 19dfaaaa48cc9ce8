/*
 * Follows dotted paths through nested maps by splitting off the first name and recursing into that
 * member with the rest. set() and del() work on a copy of the map at each level, so the value
 * passed in stays as it was and the caller must use the result.
 */
#include "quorralbuilder/engine/util/ObjectLocaterUtil.h"

namespace quorralbuilder {

using runtime::Value;

namespace {

/// The first name of a path and what follows it.
std::pair<std::string_view, std::string_view> split(std::string_view path) {
  const size_t dot = path.find('.');
  if (dot == std::string_view::npos) return {path, {}};
  return {path.substr(0, dot), path.substr(dot + 1)};
}

}  // namespace

Value ObjectLocaterUtil::get(const Value& object, std::string_view path) {
  const auto [name, rest] = split(path);
  if (!object.has(name)) return {};
  return rest.empty() ? object[name] : get(object[name], rest);
}

bool ObjectLocaterUtil::hasProperty(const Value& object, std::string_view path) {
  const auto [name, rest] = split(path);
  return object.has(name) && (rest.empty() || hasProperty(object[name], rest));
}

Value ObjectLocaterUtil::set(const Value& object, std::string_view path, const Value& value) {
  const auto [name, rest] = split(path);
  // A value on the way that is no map gives way to a new one: setting "a.b" to 1 in {a: 5} gives
  // {a: {b: 1}}.
  Value::Map map = object.isMap() ? object.asMap() : Value::Map();
  Value& member = map[std::string(name)];
  member = rest.empty() ? value : set(member, rest, value);
  return map;
}

Value ObjectLocaterUtil::del(const Value& object, std::string_view path) {
  const auto [name, rest] = split(path);
  // A name missing at some level ends the descent, and the content comes back unchanged.
  if (!object.has(name)) return object;
  Value::Map map = object.asMap();
  const auto member = map.find(name);
  if (rest.empty()) {
    map.erase(member);
  } else {
    member->second = del(member->second, rest);
  }
  return map;
}

}  // namespace quorralbuilder
