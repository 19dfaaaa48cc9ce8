/*
 * Looks up properties by name, constructors by their number of arguments, and whole classes by
 * name in one table for the program.
 */
#include "platform/runtime/ClassInfo.h"

namespace runtime {

ClassInfo::ClassInfo(std::string name, const ClassInfo* base) : name_(std::move(name)) {
  // Copies what the base has now, so the base must be fully described first. Constructors are not
  // inherited.
  if (base) properties_ = base->properties_;
}

const Property* ClassInfo::find(std::string_view property) const {
  const auto entry = properties_.find(property);
  return entry == properties_.end() ? nullptr : &entry->second;
}

Ptr<Object> ClassInfo::create(const Value::List& arguments) const {
  const auto constructor = constructors_.find(arguments.size());
  if (constructor == constructors_.end()) {
    throw ValueError(name_ + " can't be made from " +
                     toText(static_cast<int32_t>(arguments.size())) + " arguments");
  }
  return constructor->second(arguments);
}

namespace classes {

namespace {
std::unordered_map<std::string_view, const ClassInfo*>& table() {
  // The keys are views of the names inside the infos, and the values point to them, so an added
  // info must stay alive and in place.
  static std::unordered_map<std::string_view, const ClassInfo*> infos;
  return infos;
}
}  // namespace

void add(const ClassInfo& info) {
  table()[info.name()] = &info;
}

const ClassInfo* find(std::string_view name) {
  const auto entry = table().find(name);
  return entry == table().end() ? nullptr : entry->second;
}

}  // namespace classes

}  // namespace runtime
