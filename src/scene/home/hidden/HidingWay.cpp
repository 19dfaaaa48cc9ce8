/*
 * Keeps the paths of the hidden visitors as lists of timed poses and works out the pose between
 * two of them. of() chooses the list for a kind, and at() interpolates within it for the time that
 * HideYolkmote supplies.
 */
#include "scene/home/hidden/HidingWay.h"

#include <algorithm>
#include <cmath>

namespace yolkmote {

namespace {

// The values are matched against the visitor's id, so their order matters: counting on from 1
// makes KAPPA 6.
enum Kind { DOCTOR = 1, MARS, RION, PICTURE, THINKER, KAPPA };

/// Five hops to the left; between two of them he skips a step.
HidingWay walk() {
  constexpr double HOP[] = {-2, -5, -9, -14, -20, -20, -14, -9, -5, -2, 0};
  HidingWay way = {.poses = {{0, 1400, 280}}, .repeats = false};
  for (int32_t step = 0; step < 55; ++step) {
    // Eleven steps of 0.2 seconds make a hop. Step 10 ends at x 1070 and step 11 at 1010, twice
    // the usual 30; the last, step 54, ends at x -370 after 11 seconds.
    way.poses.push_back({0.2 * (step + 1), 1400.0 - 360 * (step / 11) - 30 * (step % 11 + 1),
                         280 + HOP[step % 11]});
  }
  return way;
}

}  // namespace

HidingWay HidingWay::of(int32_t kind) {
  switch (kind) {
    // clang-format off
    case DOCTOR:
      return {.poses = {{0, 188, 870}, {0.4, 218, 870}, {0.5, 213, 870}, {0.6, 218, 870},
                        {0.7, 213, 870}, {0.8, 218, 870}, {1.2, 188, 870}, {1.6, 158, 870},
                        {1.7, 163, 870}, {1.8, 158, 870}, {1.9, 163, 870}, {2, 158, 870},
                        {2.4, 188, 870}},
              .easesIn = true};
    case MARS:
      return {{{0, 1050, 120}, {0.8, 1030, 150}, {1.6, 1010, 120}, {2.4, 990, 150}, {3.2, 970, 120},
               {4, 990, 150}, {4.8, 1010, 120}, {5.6, 1030, 150}, {6.4, 1050, 120}}};
    case RION:
      return {{{0, 1400, 750}, {1, 1400, 750}, {1.8, 1300, 750}, {2, 1320, 750}, {2.6, 1265, 750},
               {3.1, 1265, 750}, {3.85, 1400, 750}}};
    case PICTURE:
      return {.poses = {{0, 460, 162}, {0.05, 460, 162, 0.05}, {0.1, 460, 162, -0.05},
                        {0.15, 460, 162, 0.05}, {0.2, 460, 162}, {0.5, 460, 162},
                        {0.55, 460, 162, 0.1}, {0.6, 460, 162, -0.1}, {0.65, 460, 162, 0.1},
                        {0.7, 460, 162}},
              .easesIn = true, .byItsCentre = true};
    case THINKER:
      return {{{0, 300, 1050}, {1, 300, 1050}, {1.5, 300, 900}, {2, 300, 900}, {2.5, 300, 1050},
               {3, 300, 950}, {3.25, 300, 950}, {4, 300, 1150}}};
    // clang-format on
    case KAPPA:
      // A straight line, at (800, 650) after 2.5 seconds; on repeating he jumps back to the start.
      return {{{0, 1400, 100}, {5, 200, 1200}}};
    default:
      return walk();
  }
}

HidingWay::Pose HidingWay::at(double time) const {
  // Finds the first pose later than the time. The time must not be negative: the first pose is at
  // 0, so there is then a pose before the one found.
  const auto to = std::ranges::upper_bound(poses, time, {}, &Pose::time);
  if (to == poses.end()) return poses.back();
  const Pose& from = *std::prev(to);
  // The divisor is above 0, since from is not later than the time and to is. For DOCTOR at 0.2
  // seconds, half the way eases to 0.125 and x is 191.75.
  const double rate = std::pow((time - from.time) / (to->time - from.time), easesIn ? 3 : 1);
  return {time, std::lerp(from.x, to->x, rate), std::lerp(from.y, to->y, rate),
          std::lerp(from.rotation, to->rotation, rate)};
}

}  // namespace yolkmote
