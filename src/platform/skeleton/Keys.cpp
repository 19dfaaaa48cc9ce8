/*
 * Stores values at points in time and blends between neighbouring keys. Keys are appended in order
 * of time, and the curve setters change the one added last, so they need a key to be there.
 * Reading finds the key at or before the time, lets its curve bend the ratio and mixes the two
 * sets of values.
 */
#include "platform/skeleton/Keys.h"

#include "platform/runtime/ByteStream.h"

namespace skeleton {

Curve::Curve(float x1, float y1, float x2, float y2) {
  for (int i = 0; i < POINTS; ++i) {
    // Samples t from 0.1 to 0.9; `at` supplies both ends itself.
    const float t = static_cast<float>(i + 1) / (POINTS + 1), s = 1 - t;
    x_[i] = 3 * s * s * t * x1 + 3 * s * t * t * x2 + t * t * t;
    y_[i] = 3 * s * s * t * y1 + 3 * s * t * t * y2 + t * t * t;
  }
}

float Curve::at(float ratio) const {
  float fromX = 0, fromY = 0;
  for (int i = 0; i <= POINTS; ++i) {
    const float x = i < POINTS ? x_[i] : 1, y = i < POINTS ? y_[i] : 1;
    // The second test keeps the division from meeting a segment without width.
    if (x >= ratio && x > fromX) return fromY + (y - fromY) * (ratio - fromX) / (x - fromX);
    fromX = x;
    fromY = y;
  }
  return 1;
}

void Keys::add(float time, const float* values) {
  if (time < duration()) throw runtime::DataError("keys are not in the order of time");
  times_.push_back(time);
  values_.insert(values_.end(), values, values + width_);
  curves_.push_back(LINEAR);
}

void Keys::setCurve(const Curve& curve) {
  curves_.back() = static_cast<int32_t>(beziers_.size());
  beziers_.push_back(curve);
}

int32_t Keys::indexAt(float time) const {
  // Among keys of equal time the last wins: for times 0, 1, 1, 2 a time of 1 gives index 2.
  const auto next = std::upper_bound(times_.begin(), times_.end(), time);
  return static_cast<int32_t>(next - times_.begin()) - 1;
}

float Keys::ratioAt(int32_t index, float time) const {
  const size_t next = static_cast<size_t>(index) + 1;
  if (next >= times_.size() || curves_[index] == STEPPED) return 0;
  const float ratio = (time - times_[index]) / (times_[next] - times_[index]);
  return curves_[index] == LINEAR ? ratio : beziers_[curves_[index]].at(ratio);
}

bool Keys::read(float time, float* values) const {
  const int32_t index = indexAt(time);
  if (index < 0) return false;
  const float ratio = ratioAt(index, time);
  const float* from = this->values(index);
  // The last key has a ratio of 0 and no successor to read.
  const float* to = ratio == 0 ? from : from + width_;
  for (int32_t i = 0; i < width_; ++i) values[i] = from[i] + (to[i] - from[i]) * ratio;
  return true;
}

}  // namespace skeleton
