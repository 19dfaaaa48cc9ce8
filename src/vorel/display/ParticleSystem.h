#pragma once

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/DisplayObject.h"
#include "platform/quorral/rendering/MeshData.h"
#include "platform/quorral/textures/Texture.h"
#include "vorel/display/ParticleSettings.h"

namespace vorel {

using quorral::DisplayObject;
using quorral::Texture;
using runtime::Ptr;

/// Emits particles and draws them at once, while it is on a clock. Sends Event::COMPLETE when it
/// has stopped and the last particle has died.
class ParticleSystem : public DisplayObject, public quorral::Animatable {
 public:
  /// The document is read for the first system of a name; others copy its settings.
  ParticleSystem(const std::string& configuration, Ptr<Texture> texture, const std::string& name);
  static void disposeConfigPool();
  void dispose() override;

  /// Particles leave from this object's place; null is the system's own. They live in the system's
  /// space.
  void setEmitterObject(const Ptr<DisplayObject>& object) { emitterObject_ = object; }
  void setColors(const ParticleColor& start, const ParticleColor& end);
  const ParticleSettings& settings() const { return settings_; }

  void start();  ///< for as long as the configuration says
  void stop(bool clearParticles = false);
  int32_t numParticles() const { return static_cast<int32_t>(particles_.size()); }

  void advanceTime(double seconds) override;
  bool isFinished() const override { return isDisposed(); }
  /// Particles take no room.
  quorral::Rectangle getBounds(const DisplayObject* targetSpace) const override;
  void render(quorral::Painter& painter) override;

 private:
  struct Particle {
    double time = 0, lifespan = 0;
    quorral::Point place, start, velocity;
    double radialAcceleration = 0, tangentialAcceleration = 0;
    double radius = 0, radiusDelta = 0, orbit = 0, orbitDelta = 0;
    double size = 0, sizeDelta = 0, rotation = 0, rotationDelta = 0;
    ParticleColor color, colorDelta;
  };

  void emit(double seconds);
  Particle makeParticle(const quorral::Point& source) const;
  void advance(Particle& particle, double seconds) const;
  quorral::Point source() const;

  ParticleSettings settings_;
  Ptr<Texture> texture_;
  std::weak_ptr<DisplayObject> emitterObject_;
  std::vector<Particle> particles_;
  double emissionTime_ = 0;  ///< seconds left; infinite without an end
  double untilNext_ = 0;     ///< seconds to the next particle
  bool running_ = false;
  std::vector<quorral::Vertex> vertices_;
  std::vector<uint16_t> indices_;
};

}  // namespace vorel
