#pragma once

#include "platform/quorral/display/Canvas.h"

namespace vorel {

/// A sector of the regular polygon around a circle, whose edges touch the circle. `from` and `to`
/// are fractions of the full turn, clockwise from the top.
quorral::Polygon pieSlice(const quorral::Point& center, double radius, double sides, double from,
                          double to);

}  // namespace vorel
