#pragma once

#include <string>
#include <vector>

/// Every draw has a name, by which the order "chance=slip:3,hidden:1" fixes the next ones.
namespace yolkmote::server {

/// From `least` to `most`, both included.
int32_t draw(const std::string& name, int32_t least, int32_t most);

/// Fixed as 1 it happens, as 2 it doesn't.
inline bool oneIn(const std::string& name, int32_t times) {
  return draw(name, 1, times) == 1;
}

/// Fixed by its index. Throws for an empty list.
template <class T>
const T& pick(const std::string& name, const std::vector<T>& list) {
  return list.at(draw(name, 0, static_cast<int32_t>(list.size()) - 1));
}

/// A draw of that name takes the oldest fixed value, brought into its range.
void fixDraw(const std::string& name, int32_t value);

}  // namespace yolkmote::server
