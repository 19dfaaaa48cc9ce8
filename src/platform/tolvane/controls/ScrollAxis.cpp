#include "platform/tolvane/controls/ScrollAxis.h"

#include <algorithm>
#include <cmath>

namespace tolvane {

namespace {
constexpr double FRICTION = 2;    ///< part of the speed that is lost in a second, at that moment
constexpr double STIFFNESS = 12;  ///< of the edges, per second; they swing back without bouncing
constexpr double GIVE = 0.55;     ///< how readily an edge gives way to the finger
constexpr double REST_SPEED = 10, REST_DISTANCE = 0.5;
constexpr size_t MOST_VELOCITIES = 4;
constexpr double NEWEST_WEIGHT = 2.33, WEIGHTS[MOST_VELOCITIES] = {1, 1.33, 1.66, 2};
}  // namespace

bool ScrollAxis::canScroll() const {
  return policy == "on" || (policy == "auto" && maximum > minimum);
}

double ScrollAxis::inside(double place) const {
  return std::clamp(place, minimum, std::max(minimum, maximum));
}

int32_t ScrollAxis::nearestPage() const {
  if (position >= maximum) return maximumPageIndex;
  if (position <= minimum || page() <= 0) return 0;
  return std::clamp(static_cast<int32_t>(std::floor((position - minimum) / page() + 0.5)), 0,
                    maximumPageIndex);
}

double ScrollAxis::positionOfPage(int32_t index) const {
  return inside(minimum + page() * std::clamp(index, 0, maximumPageIndex));
}

void ScrollAxis::refreshPageCount() {
  constexpr double ROUNDING = 0.01;
  const double pages = page() > 0 ? (maximum - minimum) / page() : 0;
  maximumPageIndex = std::max(static_cast<int32_t>(std::ceil(pages - ROUNDING)), 0);
  pageIndex = std::clamp(pageIndex, 0, maximumPageIndex);
}

void ScrollAxis::grab(double finger) {
  stop();
  held_ = true;
  grabbedAt_ = finger_ = finger;
  origin_ = measured_ = position;
}

void ScrollAxis::drag(double finger, bool elastic) {
  finger_ = finger;
  const double wanted = origin_ - dragged(), allowed = inside(wanted), beyond = wanted - allowed;
  position = allowed;
  if (!elastic || beyond == 0 || room <= 0) return;
  // However far the finger goes, the edge stays in sight.
  position += std::copysign(room * (1 - 1 / (std::abs(beyond) * GIVE / room + 1)), beyond);
}

void ScrollAxis::measure(double seconds) {
  if (seconds <= 0) return;
  earlierVelocities.push_back(velocity);
  if (earlierVelocities.size() > MOST_VELOCITIES)
    earlierVelocities.erase(earlierVelocities.begin());
  velocity = (position - measured_) / seconds;
  measured_ = position;
}

double ScrollAxis::takeMeanVelocity() {
  double sum = velocity * NEWEST_WEIGHT, weights = NEWEST_WEIGHT;
  for (size_t i = 0; i < earlierVelocities.size(); ++i) {
    sum += earlierVelocities[i] * WEIGHTS[i];
    weights += WEIGHTS[i];
  }
  earlierVelocities.clear();
  return sum / weights;
}

void ScrollAxis::coast(double pointsPerSecond) {
  stop();
  speed_ = pointsPerSecond;
  if (std::abs(speed_) > REST_SPEED || position != inside(position)) motion_ = Motion::COAST;
}

double ScrollAxis::distanceAt(double pointsPerSecond) {
  return pointsPerSecond / FRICTION;
}

void ScrollAxis::glide(double target, double seconds) {
  stop();
  if (seconds <= 0 || target == position) {
    position = target;
    return;
  }
  motion_ = Motion::GLIDE;
  from_ = position;
  to_ = target;
  elapsed_ = 0;
  duration_ = seconds;
}

void ScrollAxis::stop() {
  motion_ = Motion::NONE;
  held_ = false;
  velocity = 0;
  earlierVelocities.clear();
}

void ScrollAxis::advance(double seconds, bool elastic) {
  if (motion_ == Motion::COAST) return run(seconds, elastic);
  if (motion_ != Motion::GLIDE) return;
  elapsed_ = std::min(elapsed_ + seconds, duration_);
  const double left = 1 - elapsed_ / duration_;
  position = to_ + (from_ - to_) * left * left * left;
  if (left <= 0) motion_ = Motion::NONE;
}

void ScrollAxis::run(double seconds, bool elastic) {
  const double edge = inside(position);
  if (position != edge) {
    if (elastic) return springBack(edge, seconds);
    position = edge;
    return stop();
  }
  const double kept = std::exp(-FRICTION * seconds);
  position += speed_ * (1 - kept) / FRICTION;
  speed_ *= kept;
  if (!elastic && position != inside(position)) {
    position = inside(position);
    return stop();
  }
  if (std::abs(speed_) < REST_SPEED && position == inside(position)) stop();
}

void ScrollAxis::springBack(double edge, double seconds) {
  // A critically damped spring, exact for steps of any length.
  const double beyond = position - edge, drive = speed_ + STIFFNESS * beyond,
               kept = std::exp(-STIFFNESS * seconds);
  double next = (beyond + drive * seconds) * kept;
  speed_ = (speed_ - STIFFNESS * drive * seconds) * kept;
  // Back at the edge it rests there and doesn't run on into the content.
  if (next * beyond <= 0 || (std::abs(next) < REST_DISTANCE && std::abs(speed_) < REST_SPEED)) {
    next = 0;
    motion_ = Motion::NONE;
  }
  position = edge + next;
}

}  // namespace tolvane
