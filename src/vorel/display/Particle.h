#pragma once

#include "platform/quorral/display/Sprite.h"
#include "vorel/core/TaskQueue.h"
#include "vorel/display/ParticleSystem.h"

namespace vorel {

/// A particle emitter in a layout. Its configuration lies under rsrc/particle/ and names the
/// texture.
class Particle : public quorral::Sprite {
 public:
  /// Whether particles live in this object, in what holds the effect, or in a container that the
  /// effect's user gives.
  static constexpr const char *TARGET_SPACE_SELF = "self", *TARGET_SPACE_PARENT = "parent",
                              *TARGET_SPACE_EXTRA = "extra";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Particle();
  void dispose() override;

  /// Also when there was nothing to load.
  bool isLoaded() const { return loaded_ || particleName_.empty(); }
  void show();  ///< as soon as it has loaded
  void hide();
  /// Takes the running particles away at once.
  void onRemove();
  /// Called once, when the running particles have gone.
  void setRemoveCallback(Later<void()> callback) { removeCallback_ = std::move(callback); }

  const std::string& particleName() const { return particleName_; }
  void setParticleName(const std::string& name);
  bool isTargetSpaceExtra() const { return targetSpaceMode == TARGET_SPACE_EXTRA; }
  bool isTargetSpaceParent() const { return targetSpaceMode == TARGET_SPACE_PARENT; }
  /// Where the particles of the next show() live; null is this object.
  void setTargetSpace(const Ptr<quorral::DisplayObjectContainer>& space) { targetSpace_ = space; }
  bool autoStart() const { return autoStart_; }
  void setAutoStart(bool autoStart);

  std::string targetSpaceMode = TARGET_SPACE_SELF;
  std::string textureName;     ///< for whoever loads a layout's textures in advance
  bool clearParticle = false;  ///< hiding takes the living particles away at once
  /// Whether the colours below replace those of the configuration.
  bool changeColor = false;

  uint32_t startColor() const { return toRgb(start_); }
  void setStartColor(uint32_t rgb) { change(start_, rgb); }
  uint32_t endColor() const { return toRgb(end_); }
  void setEndColor(uint32_t rgb) { change(end_, rgb); }
  double startAlpha() const { return start_.alpha; }
  void setStartAlpha(double alpha);
  double endAlpha() const { return end_.alpha; }
  void setEndAlpha(double alpha);

 private:
  static uint32_t toRgb(const ParticleColor& color);
  void change(ParticleColor& color, uint32_t rgb);
  void applyColors();
  void takeOut();  ///< of the display tree and off the clock
  void tellRemoved();
  void finishLoading(const std::string& configuration, const Ptr<Texture>& texture);
  /// The system, made anew when its target space took it along; null without anything to show.
  const Ptr<ParticleSystem>& system();

  std::string particleName_;
  int32_t lastLoad_ = 0;
  bool loaded_ = false, showWhenLoaded_ = false, autoStart_ = false;
  std::string configuration_;
  Ptr<Texture> texture_;
  Ptr<ParticleSystem> system_;
  quorral::Listener completeListener_;  ///< set while the system runs
  std::weak_ptr<quorral::DisplayObjectContainer> targetSpace_;
  Later<void()> removeCallback_;
  ParticleColor start_, end_;
};

}  // namespace vorel
