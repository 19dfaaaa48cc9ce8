/*
 * Keeps a table of easing curves by name. Each family is derived from a single slow-starting
 * function by mirroring it and joining its halves, and the built-in families are entered when the
 * table is first used. Callers may add curves or whole families later; an existing name is then
 * overwritten.
 */
#include "platform/quorral/animation/Transitions.h"

#include <cmath>
#include <map>
#include <numbers>

#include "platform/runtime/Value.h"

namespace quorral::transitions {

namespace {

double linear(double t) {
  return t;
}
double easeIn(double t) {
  return t * t * t;
}
// Dips below 0 before it rises: at 0.5 it gives about -0.088.
double back(double t) {
  return t * t * (2.70158 * t - 1.70158);
}
double elastic(double t) {
  constexpr double period = 0.3;
  // The formula would give about -0.0005 at 0, so the ends are answered exactly.
  if (t == 0 || t == 1) return t;
  return -std::pow(2, 10 * (t - 1)) *
         std::sin((t - 1 - period / 4) * 2 * std::numbers::pi / period);
}
// Four parabolas that meet at height 1: at t = 1 / 2.75 the first gives 1 and the second 0.25 +
// 0.75.
double bounceOut(double t) {
  constexpr double strength = 7.5625, span = 2.75;
  if (t < 1 / span) return strength * t * t;
  if (t < 2 / span) return strength * (t - 1.5 / span) * (t - 1.5 / span) + 0.75;
  if (t < 2.5 / span) return strength * (t - 2.25 / span) * (t - 2.25 / span) + 0.9375;
  return strength * (t - 2.625 / span) * (t - 2.625 / span) + 0.984375;
}
double bounce(double t) {
  return 1 - bounceOut(1 - t);
}

using Table = std::map<std::string, Curve, std::less<>>;

void fill(Table& table, const std::string& name, double (*in)(double)) {
  const auto out = [in](double t) { return 1 - in(1 - t); };
  table["easeIn" + name] = in;
  table["easeOut" + name] = out;
  // Each half runs a whole curve at half height. For the cubic, 0.25 gives in(0.5) / 2 = 0.0625
  // and 0.75 gives out(0.5) / 2 + 0.5 = 0.9375.
  table["easeInOut" + name] = [=](double t) {
    return t < 0.5 ? in(2 * t) / 2 : out(2 * t - 1) / 2 + 0.5;
  };
  table["easeOutIn" + name] = [=](double t) {
    return t < 0.5 ? out(2 * t) / 2 : in(2 * t - 1) / 2 + 0.5;
  };
}

Table& table() {
  // Built on first use, so it is ready even for calls made while other globals are being
  // initialized.
  static Table curves = [] {
    Table curves;
    curves["linear"] = linear;
    fill(curves, "", easeIn);
    fill(curves, "Back", back);
    fill(curves, "Elastic", elastic);
    fill(curves, "Bounce", bounce);
    return curves;
  }();
  return curves;
}

}  // namespace

void add(const std::string& name, Curve curve) {
  // Map entries stay where they are, so references from get() remain valid, and their holders see
  // the replaced curve.
  table()[name] = std::move(curve);
}

void addFamily(const std::string& name, double (*easeIn)(double)) {
  fill(table(), name, easeIn);
}

bool has(std::string_view name) {
  return table().find(name) != table().end();
}

const Curve& get(std::string_view name) {
  const auto entry = table().find(name);
  if (entry == table().end())
    throw runtime::ValueError("no easing curve \"" + std::string(name) + "\"");
  return entry->second;
}

}  // namespace quorral::transitions
