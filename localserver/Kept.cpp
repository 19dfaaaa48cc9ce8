/*
 * Packs a shelf's structs into one map by name, and finds those that are already unpacked.
 */
#include "localserver/Kept.h"

namespace yolkmote::server {

void packing::reportUnreadable(std::string_view name, const std::exception& error) {
  std::printf("kept \"%.*s\" begins anew: %s\n", static_cast<int>(name.size()), name.data(),
              error.what());
}

Value Shelf::pack() const {
  // Starting from the packed map carries over structs that nobody has asked for; the open ones
  // then replace their old entries.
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
