/*
 * Draws random numbers by name, unless a value was fixed for that name beforehand. Fixed values
 * wait in one store for the whole process and are used up one by one.
 */
#include "localserver/rules/Chance.h"

#include <algorithm>
#include <map>

#include "platform/runtime/Clock.h"

namespace yolkmote::server {

namespace {
std::multimap<std::string, int32_t> fixedDraws;
}

int32_t draw(const std::string& name, int32_t least, int32_t most) {
  // Equal names keep the order in which they were added, so the lower bound is the oldest one.
  const auto fixed = fixedDraws.lower_bound(name);
  if (fixed == fixedDraws.end() || fixed->first != name) {
    return least + static_cast<int32_t>(runtime::random() * (most - least + 1.0));
  }
  // Extracting removes the value, so it serves one draw. A 9 fixed for a range of 1 to 3 comes out
  // as 3.
  return std::max(least, std::min(fixedDraws.extract(fixed).mapped(), most));
}

void fixDraw(const std::string& name, int32_t value) {
  fixedDraws.emplace(name, value);
}

}  // namespace yolkmote::server
