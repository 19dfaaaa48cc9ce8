#pragma once

#include <cstdint>

namespace yolkmote {

/// The motion of the roulette's needle through one spin. Angles are radians, clockwise from the top
/// and not reduced to one turn; times are milliseconds; a point is a hundredth of a turn.
class Needle {
 public:
  enum State {
    STATE_ROULETTE_ACCELERATE,
    STATE_ROULETTE,  ///< at its full speed
    STATE_ROULETTE_DECELERATE,
    STATE_RESULT  ///< at rest
  };

  /// A creature's time for a turn, made longer by `slowing` percent, as far as the rules let it.
  static int32_t timePerRound(int32_t plainTime, int32_t slowing, int32_t lowestPercent);

  /// It comes to rest `slip` points behind the point of its stop. With an `autoStop` of 0 or more
  /// it stops itself at that point, in its second turn.
  Needle(int32_t timePerRound, int32_t slip, int32_t autoStop);

  void advance(int32_t millis);
  /// While it turns at its full speed.
  void stop();

  State state() const { return state_; }
  double angle() const { return angle_; }
  bool stopsItself() const { return autoStop_ >= 0; }
  // These two once it was stopped.
  int32_t stopPercent() const { return stopPercent_; }
  double restAngle() const;

 private:
  void speedUp(int32_t millis);
  void turn(int32_t millis);
  void slowDown(int32_t millis);

  const int32_t round_, slip_, autoStop_;
  const double speed_;
  const int32_t timeUntilStop_;  ///< of the slowing down
  State state_ = STATE_ROULETTE_ACCELERATE;
  int32_t time_ = 0;  ///< in this state
  int32_t stopTime_ = 0, stopPercent_ = 0;
  double angle_ = 0, stopAngle_ = 0;
};

}  // namespace yolkmote
