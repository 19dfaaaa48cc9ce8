#pragma once

#include <vector>

#include "platform/skeleton/Attachment.h"

namespace skeleton {

/// A path as it lies in the world at this moment, walked by distance.
class PathLine {
 public:
  struct Place {
    float x = 0, y = 0, angle = 0;  ///< radians
  };

  /// `world` holds the points of the path, y down.
  void set(const PathAttachment& path, const std::vector<float>& world);

  float length() const { return lengths_.back(); }
  /// A closed path goes round; an open one goes on straight beyond its ends.
  Place at(float distance) const;

 private:
  Place onCurve(size_t curve, float t) const;

  bool closed_ = false;
  size_t pieces_ = 1;  ///< of each curve, as long as the next to be walked at one speed
  /// x and y of knot, handle, handle, knot, handle, …
  std::vector<float> points_;
  std::vector<float> lengths_;  ///< from the start to the end of each piece
};

}  // namespace skeleton
