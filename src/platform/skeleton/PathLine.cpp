/*
 * Lays a path out as cubic curves in the world and finds the place and direction at a given
 * distance. `set` has to run before `at`, since it fills the points and the running lengths that
 * `at` searches.
 */
#include "platform/skeleton/PathLine.h"

namespace skeleton {

void PathLine::set(const PathAttachment& path, const std::vector<float>& world) {
  const size_t count = static_cast<size_t>(path.vertices().count);
  closed_ = path.closed;
  points_.clear();
  // The outer handles of an open path are dropped: 6 points leave 4, one curve. A closed path of 6
  // yields 7, ending on its first knot again, for two curves. The y is negated because `world` has
  // it pointing down.
  for (size_t i = 1; i < (closed_ ? count + 2 : count - 1); ++i) {
    points_.push_back(world[i % count * 2]);
    points_.push_back(-world[i % count * 2 + 1]);
  }

  const size_t curves = points_.size() / 6;
  if (!path.constantSpeed) {
    pieces_ = 1;
    lengths_.assign(path.lengths.begin(), path.lengths.begin() + static_cast<ptrdiff_t>(curves));
    return;
  }
  pieces_ = 16;
  lengths_.clear();
  float length = 0;
  Place from = onCurve(0, 0);
  for (size_t i = 1; i <= curves * pieces_; ++i) {
    // The end of a curve is taken as t = 1 of that curve, so the last piece does not reach for a
    // curve beyond the end.
    const Place to = onCurve(
        (i - 1) / pieces_, static_cast<float>((i - 1) % pieces_ + 1) / static_cast<float>(pieces_));
    length += std::hypot(to.x - from.x, to.y - from.y);
    lengths_.push_back(length);
    from = to;
  }
}

PathLine::Place PathLine::at(float distance) const {
  if (closed_ && length() > 0) {
    distance = std::fmod(distance, length());
    if (distance < 0) distance += length();
  }
  const float beyond = distance < 0 ? distance : std::max(0.0f, distance - length());
  // With piece ends at 10 and 30, a distance of 15 falls in piece 1 at ratio 0.25. The limit
  // catches distances at or past the end.
  const auto piece = std::min<size_t>(
      std::upper_bound(lengths_.begin(), lengths_.end(), distance) - lengths_.begin(),
      lengths_.size() - 1);
  const float start = piece == 0 ? 0 : lengths_[piece - 1];
  const float ratio = lengths_[piece] > start
                          ? std::clamp((distance - start) / (lengths_[piece] - start), 0.0f, 1.0f)
                          : 0;
  Place place = onCurve(
      piece / pieces_, (static_cast<float>(piece % pieces_) + ratio) / static_cast<float>(pieces_));
  place.x += std::cos(place.angle) * beyond;
  place.y += std::sin(place.angle) * beyond;
  return place;
}

PathLine::Place PathLine::onCurve(size_t curve, float t) const {
  const float* p = &points_[curve * 6];
  const float s = 1 - t;
  const float b0 = s * s * s, b1 = 3 * s * s * t, b2 = 3 * s * t * t, b3 = t * t * t;
  // The derivative without its factor 3, as only the direction matters.
  float dx = s * s * (p[2] - p[0]) + 2 * s * t * (p[4] - p[2]) + t * t * (p[6] - p[4]);
  float dy = s * s * (p[3] - p[1]) + 2 * s * t * (p[5] - p[3]) + t * t * (p[7] - p[5]);
  if (std::abs(dx) + std::abs(dy) < 1e-6f) {
    // A handle that lies on its knot tells no direction.
    dx = p[6] - p[0];
    dy = p[7] - p[1];
  }
  return {b0 * p[0] + b1 * p[2] + b2 * p[4] + b3 * p[6],
          b0 * p[1] + b1 * p[3] + b2 * p[5] + b3 * p[7], std::atan2(dy, dx)};
}

}  // namespace skeleton
