#include "platform/runtime/Object.h"

#include <vector>

#include "platform/runtime/ClassInfo.h"

namespace runtime {

namespace {
std::vector<Ptr<const void>>& kept() {
  static std::vector<Ptr<const void>> objects;
  return objects;
}
}  // namespace

const ClassInfo& Object::classOf() const {
  static const ClassInfo info("Object", nullptr);
  return info;
}

void keepForNow(Ptr<const void> object) {
  if (object) kept().push_back(std::move(object));
}

void releaseKept() {
  // A destructor may hand over further objects, and after the last frame nobody calls again.
  while (!kept().empty()) const auto objects = std::exchange(kept(), {});
}

}  // namespace runtime
