#include "localserver/Kept.h"

namespace yolkmote::server {

namespace {

std::string_view takeName(std::string_view& names) {
  const std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(std::min(names.find_first_not_of(", ", name.size()), names.size()));
  return name;
}

}  // namespace

Value::Map packing::byName(std::string_view names, const Value::List& values) {
  Value::Map map;
  for (const Value& value : values) map.emplace(takeName(names), value);
  return map;
}

std::vector<const Value*> packing::inOrder(std::string_view names, const Value& map) {
  std::vector<const Value*> values;
  while (!names.empty()) {
    const std::string_view name = takeName(names);
    values.push_back(map.has(name) ? &map[name] : nullptr);
  }
  return values;
}

void packing::reportUnreadable(std::string_view names, size_t index, const std::exception& error) {
  std::string_view name = takeName(names);
  while (index-- > 0) name = takeName(names);
  std::printf("kept \"%.*s\" begins anew: %s\n", static_cast<int>(name.size()), name.data(),
              error.what());
}

Value Shelf::pack() const {
  Value::Map all = packed_.isNull() ? Value::Map() : packed_.asMap();
  for (const auto& [name, open] : open_) all[name] = open.pack(open.object.get());
  return all;
}

void* Shelf::findOpen(const char* name, const std::type_info& type) const {
  const auto found = open_.find(name);
  if (found == open_.end()) return nullptr;
  if (*found->second.type != type) throw std::logic_error(std::string("kept twice: ") + name);
  return found->second.object.get();
}

}  // namespace yolkmote::server
