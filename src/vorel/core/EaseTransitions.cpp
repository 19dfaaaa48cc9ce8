/*
 * Registers seven easing curves with the display framework, each under a family name and as one
 * function of the ratio r. Every curve starts at 0 for r = 0 and reaches 1 at r = 1.
 */
#include "vorel/core/EaseTransitions.h"

#include <numbers>

#include "platform/quorral/animation/Transitions.h"

namespace vorel {

void EaseTransitions::setup() {
  using quorral::transitions::addFamily;
  addFamily("Quad", [](double r) { return r * r; });
  addFamily("Cubic", [](double r) { return r * r * r; });
  addFamily("Quart", [](double r) { return r * r * r * r; });
  addFamily("Quint", [](double r) { return r * r * r * r * r; });
  addFamily("Sine", [](double r) { return 1 - std::cos(r * std::numbers::pi / 2); });
  // The plain formula misses 0 by 2 to the power -10.
  addFamily("Expo", [](double r) { return r == 0 ? 0 : std::pow(2, 10 * (r - 1)); });
  // Needs r from -1 to 1; beyond that the root is of a negative number and gives NaN.
  addFamily("Circ", [](double r) { return 1 - std::sqrt(1 - r * r); });
}

}  // namespace vorel
