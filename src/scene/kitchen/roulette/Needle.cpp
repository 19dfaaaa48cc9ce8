/*
 * Works out the needle's angle from the time passed: a quadratic start, an even run, then a
 * slowing down to rest. advance() hands each time step to the phase at hand, and the phases share
 * angle_ and the clock time_, which starts anew with each of them. The run ends by itself in
 * turn() or by a caller's stop(), and either way fixes the point that restAngle() builds on.
 */
#include "scene/kitchen/roulette/Needle.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/runtime/Text.h"

namespace yolkmote {

using runtime::toInt;

namespace {
constexpr double TURN = 2 * std::numbers::pi, POINT = TURN / 100;

/// A quick needle needs more turns to come to rest.
int32_t slowingTime(int32_t round, int32_t slip) {
  const int32_t turns = round >= 1000 ? 1 : round >= 500 ? 2 : 3;
  // Speed that falls evenly to 0 covers half the way of full speed, hence the factor 2: round 800
  // and slip 5 give 3280 ms, in which the needle makes 2.05 turns.
  return std::max(toInt((turns + 0.01 * slip) * 2 * round), 1);
}
}  // namespace

int32_t Needle::timePerRound(int32_t plainTime, int32_t slowing, int32_t lowestPercent) {
  if (slowing <= 0) return plainTime;
  // A slowing of 20 turns 1000 ms into 1250; one of 70 with a lowest percent of 50 gives 2000.
  return toInt(plainTime * (100.0 / std::max({100 - slowing, lowestPercent, 1})));
}

Needle::Needle(int32_t timePerRound, int32_t slip, int32_t autoStop)
    : round_(std::max(timePerRound, 1)),
      slip_(slip),
      autoStop_(autoStop),
      speed_(TURN / round_),
      timeUntilStop_(slowingTime(round_, slip)) {}

void Needle::advance(int32_t millis) {
  if (millis <= 0) return;
  switch (state_) {
    case STATE_ROULETTE_ACCELERATE:
      return speedUp(millis);
    case STATE_ROULETTE:
      return turn(millis);
    case STATE_ROULETTE_DECELERATE:
      return slowDown(millis);
    case STATE_RESULT:
      return;
  }
}

void Needle::speedUp(int32_t millis) {
  time_ += millis;
  const double step = TURN * std::pow(static_cast<double>(time_) / round_, 2) - angle_;
  angle_ += step;
  // The square curve reaches full speed after half a round, about a quarter turn in.
  if (step < speed_ * millis) return;
  state_ = STATE_ROULETTE;
  time_ = 0;
  stopTime_ = toInt(round_ * (TURN * (1 + 0.01 * autoStop_) - angle_) / TURN);
}

void Needle::turn(int32_t millis) {
  angle_ += speed_ * millis;
  if (!stopsItself()) return;
  time_ += millis;
  if (time_ < stopTime_) return;
  // The last step may overshoot the stop, so the excess is taken back.
  angle_ -= speed_ * (time_ - stopTime_);
  stop();
}

void Needle::stop() {
  stopAngle_ = stopsItself() ? POINT * autoStop_ : std::fmod(angle_, TURN);
  stopPercent_ = stopsItself() ? autoStop_ : toInt(100 * stopAngle_ / TURN) % 100;
  state_ = STATE_ROULETTE_DECELERATE;
  time_ = 0;
}

void Needle::slowDown(int32_t millis) {
  const auto way = [this](double time) { return speed_ * time * (1 - time / timeUntilStop_ / 2); };
  const int32_t later = std::min(time_ + millis, timeUntilStop_);
  angle_ += way(later) - way(time_);
  time_ = later;
  if (time_ == timeUntilStop_) state_ = STATE_RESULT;
}

double Needle::restAngle() const {
  return stopAngle_ + POINT * slip_;
}

}  // namespace yolkmote
