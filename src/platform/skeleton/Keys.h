#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace skeleton {

/// The way from one key to the next: a Bézier curve through (0, 0) and (1, 1), kept as points that
/// are joined by lines.
class Curve {
 public:
  Curve(float x1, float y1, float x2, float y2);
  float at(float ratio) const;

 private:
  static constexpr int POINTS = 9;
  std::array<float, POINTS> x_, y_;
};

/// Values over time: `width` numbers for each key.
class Keys {
 public:
  explicit Keys(int32_t width) : width_(width) {}

  /// Throws DataError when the time is before that of the last key.
  void add(float time, const float* values = nullptr);
  /// How the last key added leads to the next one; linear unless told.
  void setStepped() { curves_.back() = STEPPED; }
  void setCurve(const Curve& curve);

  bool empty() const { return times_.empty(); }
  float duration() const { return times_.empty() ? 0 : times_.back(); }
  /// The last key at or before the time, or -1.
  int32_t indexAt(float time) const;
  /// How far the time has come from key `index` to the next one.
  float ratioAt(int32_t index, float time) const;
  const float* values(int32_t index) const { return &values_[static_cast<size_t>(index) * width_]; }
  /// Writes `width` numbers; false before the first key.
  bool read(float time, float* values) const;

 private:
  static constexpr int32_t LINEAR = -1, STEPPED = -2;

  int32_t width_;
  std::vector<float> times_, values_;
  std::vector<int32_t> curves_;  ///< an index into the Béziers, or one of the two above
  std::vector<Curve> beziers_;
};

}  // namespace skeleton
