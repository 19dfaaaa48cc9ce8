#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace quorral {

/// Named easing curves, from a ratio in 0..1 to one that may leave it.
namespace transitions {
using Curve = std::function<double(double)>;
void add(const std::string& name, Curve curve);
/// From a curve that starts slowly, all four of its family: "easeIn" + name, "easeOut" + name,
/// "easeInOut" + name and "easeOutIn" + name.
void addFamily(const std::string& name, double (*easeIn)(double));
/// Throws runtime::ValueError for a name that nobody added.
const Curve& get(std::string_view name);
bool has(std::string_view name);
}  // namespace transitions

}  // namespace quorral
