#pragma once

#include <string>

#include "platform/quorral/geom/Geometry.h"

namespace vorel {

struct ParticleColor {
  double red = 1, green = 1, blue = 1, alpha = 1;  ///< 0 to 1
};

/// A value, and how far a particle may be from it to both sides.
struct Varying {
  double value = 0, variance = 0;
};

/// What a particle configuration (.pex) says. Angles in radians clockwise, y down, times in
/// seconds, lengths in points.
struct ParticleSettings {
  /// Throws DataError for a text that is no XML. Missing entries count as 0.
  static ParticleSettings read(const std::string& document);
  /// The texture that a configuration names; empty when it names none or can't be read.
  static std::string textureName(const std::string& document);

  static constexpr int32_t TYPE_GRAVITY = 0, TYPE_RADIAL = 1;

  int32_t emitterType = TYPE_GRAVITY;
  int32_t capacity = 0;  ///< the most particles that live at once
  double emissionRate = 0;
  double defaultDuration = 0;  ///< below 0 without end
  std::string blendMode;

  double placeVarianceX = 0, placeVarianceY = 0;
  Varying lifespan, startSize, endSize, startRotation, endRotation, angle;
  ParticleColor startColor, startColorVariance, endColor, endColorVariance;

  // Those of TYPE_GRAVITY.
  double gravityX = 0, gravityY = 0;
  Varying speed, radialAcceleration, tangentialAcceleration;

  // Those of TYPE_RADIAL, whose particles circle inwards.
  Varying maxRadius, minRadius, rotatePerSecond;
};

}  // namespace vorel
