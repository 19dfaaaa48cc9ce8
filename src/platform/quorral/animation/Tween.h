#pragma once

#include <string>

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/animation/Transitions.h"

namespace quorral {

/// Moves properties of an object, by name, to their target values. Start values are read when the
/// delay has passed. Colours ("color" and names ending in "Color") run for each channel.
class Tween : public Animatable {
 public:
  Tween(Ptr<runtime::Object> target, double seconds, const std::string& transition = "linear");

  /// Ignored when the target has no such property.
  void animate(const std::string& property, double endValue);
  void moveTo(double x, double y);
  void scaleTo(double factor);

  double delay = 0;         ///< seconds before the first run
  int32_t repeatCount = 1;  ///< 0 repeats without end
  double repeatDelay = 0;
  bool reverse = false;  ///< every second run goes back
  Later<void()> onComplete;

  void advanceTime(double seconds) override;
  bool isFinished() const override { return finished_; }
  /// Takes the end values and completes at the next advance at the latest, whatever the repeats.
  void forceFinish();
  /// Leaves its clock without completing.
  void cancel() { finished_ = true; }
  /// Takes over the time of another looping tween of equal total time, so that both run in step.
  void synchronize(const Tween& other);

  double totalTime() const { return totalTime_; }

 private:
  struct Track {
    std::string name;
    const runtime::Property* property;
    double start, end;
    bool color;
  };
  void readStartValues();
  void apply(double ratio);
  void finishRun();

  Ptr<runtime::Object> target_;
  double totalTime_;
  const transitions::Curve* curve_;
  std::vector<Track> tracks_;
  double currentTime_ = 0;
  int32_t cycle_ = -1;
  bool started_ = false, finished_ = false, forced_ = false;
};

}  // namespace quorral
