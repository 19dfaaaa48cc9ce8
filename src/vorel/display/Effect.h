#pragma once

#include <memory>

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/DisplayObject.h"

namespace vorel {

using quorral::DisplayObject;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

class EffectPlayer;

/// The part of one child in an effect: when it is shown, when it is hidden, whether that repeats.
/// Runs on the frame clock. A child that is an effect player has its own parts instead.
class Effect : public quorral::Animatable, public std::enable_shared_from_this<Effect> {
 public:
  /// `node` has the child's "effectData" and "tweenData". Without a child only time passes.
  Effect(Ptr<DisplayObject> child, const Value& node);
  ~Effect() override;
  void dispose();

  const Ptr<DisplayObject>& child() const { return child_; }
  bool isLoaded() const;
  bool hasEnded() const;

  /// Begins anew and tells once when its time is over.
  void start(Later<void(Effect&)> onEnd);
  /// Ends it now. `cache` keeps skeletons for the next time.
  void finish(bool cache);
  void advanceTime(double seconds) override;

  /// What appearing and vanishing mean for a kind of child.
  class Actor;

 private:
  enum class State { NONE, SHOW, HIDE };

  void reset();
  void hide();
  void leaveClock();
  void tellEnd();

  const Ptr<DisplayObject> child_;
  const Ptr<EffectPlayer> player_;  ///< the child, when it is one
  const std::unique_ptr<Actor> actor_;
  const double appearTime_, disappearTime_;  ///< seconds from the start
  const bool loop_, hasStartTween_, hasFinishTween_;

  double currentTime_ = 0;
  State state_ = State::NONE;
  bool ended_ = false;
  Later<void(Effect&)> onEnd_;
  runtime::Life life_;

 public:
  const runtime::Life& life() const { return life_; }
};

}  // namespace vorel
