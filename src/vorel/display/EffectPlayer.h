#pragma once

#include "platform/quorral/display/Sprite.h"
#include "vorel/display/Effect.h"

namespace vorel {

using quorral::DisplayObjectContainer;
using quorral::Point;

/// Plays a short composition of images, clips, particles, models and further players, each at the
/// times that its layout node tells ("effectData"). Sends EFFECT_COMPLETED when all have ended, and
/// then leaves its parent: back to the pool, or for good.
class EffectPlayer : public quorral::Sprite {
 public:
  static constexpr const char* EFFECT_COMPLETED = "effect_completed";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  explicit EffectPlayer(std::string effectName = "", bool cacheEnabled = false);
  void dispose() override;

  /// Takes the times of its children from its own layout node.
  void setup(const Value& node);

  virtual bool isLoaded() const;
  /// Puts it on top of the parent; particles may live in a container of their own.
  virtual void init(const Ptr<DisplayObjectContainer>& parent,
                    const Ptr<DisplayObjectContainer>& targetSpace = nullptr);
  void setTargetSpace(const Ptr<DisplayObjectContainer>& targetSpace = nullptr);
  virtual void start();  ///< as soon as everything has loaded
  virtual void finishAll();
  /// Moves by a tween template that knows "deltaX", "deltaY" and "time".
  void movePos(const Point& start, const Point& end, double seconds,
               const std::string& twName = "MOVE_POS");
  /// Tints the images up to the first part that has ended.
  virtual void changeColor(uint32_t color);

  std::string effectName;     ///< that of its layout, and of its place in the pool
  bool cacheEnabled = false;  ///< it goes back to the pool
  bool inLayout = false;  ///< part of a screen: it takes children's times as they come, and stays

 private:
  friend class Effect;
  void onAdded(DisplayObject& object);
  void startEffects(const Later<void(Effect&)>& onEnd);
  void finishEffects(bool cache);
  bool hasEnded() const;
  void onEffectEnd(Effect& effect);
  void complete();

  std::vector<Ptr<Effect>> effects_;
  quorral::Listener leaveListener_;
  Ptr<quorral::DelayedCall> waiting_;  ///< for the loads
};

}  // namespace vorel
