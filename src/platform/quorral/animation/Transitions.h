#pragma once

#include <functional>
#include <string_view>

namespace quorral {

/// Named easing curves, from a ratio in 0..1 to one that may leave it.
namespace transitions {
using Curve = std::function<double(double)>;
void add(const std::string& name, Curve curve);
/// Throws runtime::ValueError for a name that nobody added.
const Curve& get(std::string_view name);
bool has(std::string_view name);
}  // namespace transitions

}  // namespace quorral
