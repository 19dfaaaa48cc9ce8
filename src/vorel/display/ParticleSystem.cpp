#include "vorel/display/ParticleSystem.h"

#include "platform/quorral/rendering/Painter.h"
#include "platform/runtime/Clock.h"

namespace vorel {

using quorral::Point;

namespace {

constexpr double SMALLEST_SIZE = 0.1;

std::map<std::string, ParticleSettings>& configPool() {
  static std::map<std::string, ParticleSettings> pool;
  return pool;
}

const ParticleSettings& settingsOf(const std::string& name, const std::string& configuration) {
  const auto kept = configPool().find(name);
  if (kept != configPool().end()) return kept->second;
  return configPool().emplace(name, ParticleSettings::read(configuration)).first->second;
}

double spread(double variance) {
  return variance * (runtime::random() * 2 - 1);
}
double any(const Varying& value) {
  return value.value + spread(value.variance);
}
ParticleColor any(const ParticleColor& color, const ParticleColor& variance) {
  const auto channel = [](double value, double variance) {
    return std::clamp(value + spread(variance), 0.0, 1.0);
  };
  return {channel(color.red, variance.red), channel(color.green, variance.green),
          channel(color.blue, variance.blue), channel(color.alpha, variance.alpha)};
}

uint32_t toVertexColor(const ParticleColor& color) {
  const auto channel = [](double value) {
    return static_cast<uint32_t>(std::lround(std::clamp(value, 0.0, 1.0) * 255));
  };
  return quorral::vertexColor(
      channel(color.red) << 16 | channel(color.green) << 8 | channel(color.blue),
      std::clamp(color.alpha, 0.0, 1.0));
}

}  // namespace

ParticleSystem::ParticleSystem(const std::string& configuration, Ptr<Texture> texture,
                               const std::string& name)
    : settings_(settingsOf(name, configuration)), texture_(std::move(texture)) {
  setDynamic(true);
  setTouchable(false);
  setBlendMode(settings_.blendMode);
}

void ParticleSystem::disposeConfigPool() {
  configPool().clear();
}

void ParticleSystem::dispose() {
  if (isDisposed()) return;
  stop(true);
  // Whoever waits for the end must not wait for ever.
  if (std::exchange(running_, false)) dispatchEventWith(quorral::Event::COMPLETE);
  texture_ = nullptr;
  DisplayObject::dispose();
}

void ParticleSystem::setColors(const ParticleColor& start, const ParticleColor& end) {
  settings_.startColor = start;
  settings_.endColor = end;
}

void ParticleSystem::start() {
  const double duration = settings_.defaultDuration;
  emissionTime_ = duration < 0 ? HUGE_VAL : duration;
  untilNext_ = 0;
  running_ = true;
}

void ParticleSystem::stop(bool clearParticles) {
  emissionTime_ = 0;
  if (clearParticles) particles_.clear();
}

void ParticleSystem::advanceTime(double seconds) {
  if (!running_) return;
  for (Particle& particle : particles_) advance(particle, seconds);
  std::erase_if(particles_, [](const Particle& p) { return p.time >= p.lifespan; });
  if (emissionTime_ > 0) emit(seconds);
  setRequiresRedraw();
  if (emissionTime_ > 0 || !particles_.empty()) return;
  running_ = false;
  dispatchEventWith(quorral::Event::COMPLETE);
}

void ParticleSystem::emit(double seconds) {
  const double emitting = std::min(seconds, emissionTime_);
  emissionTime_ -= emitting;
  const Point from = source();
  // A full system skips the particles for which it has no room.
  for (int32_t tries = 0; untilNext_ < emitting && tries < settings_.capacity; ++tries) {
    if (numParticles() < settings_.capacity) {
      Particle particle = makeParticle(from);
      advance(particle, seconds - untilNext_);
      if (particle.time < particle.lifespan) particles_.push_back(particle);
    }
    untilNext_ += 1 / settings_.emissionRate;
  }
  untilNext_ = std::max(0.0, untilNext_ - emitting);
}

Point ParticleSystem::source() const {
  const auto object = emitterObject_.lock();
  return object ? object->getTransformationMatrix(this).transform(0, 0) : Point();
}

ParticleSystem::Particle ParticleSystem::makeParticle(const Point& source) const {
  const ParticleSettings& s = settings_;
  Particle p;
  p.lifespan = any(s.lifespan);
  const double share = p.lifespan > 0 ? 1 / p.lifespan : 0;  // of a change in each second
  p.start = source;
  p.place = {source.x + spread(s.placeVarianceX), source.y + spread(s.placeVarianceY)};

  const double angle = any(s.angle), speed = any(s.speed);
  p.velocity = {speed * std::cos(angle), speed * std::sin(angle)};
  p.radialAcceleration = any(s.radialAcceleration);
  p.tangentialAcceleration = any(s.tangentialAcceleration);

  p.radius = any(s.maxRadius);
  p.radiusDelta = (any(s.minRadius) - p.radius) * share;
  p.orbit = angle;
  p.orbitDelta = any(s.rotatePerSecond);

  p.size = std::max(any(s.startSize), SMALLEST_SIZE);
  p.sizeDelta = (std::max(any(s.endSize), SMALLEST_SIZE) - p.size) * share;
  p.rotation = any(s.startRotation);
  p.rotationDelta = (any(s.endRotation) - p.rotation) * share;
  p.color = any(s.startColor, s.startColorVariance);
  const ParticleColor end = any(s.endColor, s.endColorVariance);
  p.colorDelta = {(end.red - p.color.red) * share, (end.green - p.color.green) * share,
                  (end.blue - p.color.blue) * share, (end.alpha - p.color.alpha) * share};
  return p;
}

void ParticleSystem::advance(Particle& p, double seconds) const {
  seconds = std::min(seconds, p.lifespan - p.time);
  p.time += seconds;
  if (settings_.emitterType == ParticleSettings::TYPE_RADIAL) {
    p.orbit += p.orbitDelta * seconds;
    p.radius += p.radiusDelta * seconds;
    p.place = {p.start.x - std::cos(p.orbit) * p.radius, p.start.y - std::sin(p.orbit) * p.radius};
  } else {
    const double x = p.place.x - p.start.x, y = p.place.y - p.start.y;
    const double distance = std::max(std::hypot(x, y), 0.01);
    const double outX = x / distance, outY = y / distance;
    const double radial = p.radialAcceleration, tangential = p.tangentialAcceleration;
    p.velocity.x += seconds * (settings_.gravityX + outX * radial - outY * tangential);
    p.velocity.y += seconds * (settings_.gravityY + outY * radial + outX * tangential);
    p.place = {p.place.x + p.velocity.x * seconds, p.place.y + p.velocity.y * seconds};
  }
  p.size += p.sizeDelta * seconds;
  p.rotation += p.rotationDelta * seconds;
  p.color = {p.color.red + p.colorDelta.red * seconds, p.color.green + p.colorDelta.green * seconds,
             p.color.blue + p.colorDelta.blue * seconds,
             p.color.alpha + p.colorDelta.alpha * seconds};
}

quorral::Rectangle ParticleSystem::getBounds(const DisplayObject* targetSpace) const {
  const Point place = getTransformationMatrix(targetSpace).transform(0, 0);
  return {place.x, place.y, 0, 0};
}

void ParticleSystem::render(quorral::Painter& painter) {
  vertices_.clear();
  indices_.clear();
  const quorral::Rectangle content = texture_->content();
  const double middleX = texture_->width() / 2, middleY = texture_->height() / 2;
  for (const Particle& p : particles_) {
    quorral::appendQuadIndices(indices_, vertices_.size());
    const double scale = p.size / texture_->width();
    const double cos = std::cos(p.rotation) * scale, sin = std::sin(p.rotation) * scale;
    const uint32_t color = toVertexColor(p.color);
    for (int corner = 0; corner < 4; ++corner) {
      const int right = corner % 2, bottom = corner / 2;
      const double x = content.x + right * content.width - middleX;
      const double y = content.y + bottom * content.height - middleY;
      const Point uv = texture_->toGpu(right, bottom);
      vertices_.push_back({static_cast<float>(p.place.x + x * cos - y * sin),
                           static_cast<float>(p.place.y + x * sin + y * cos),
                           static_cast<float>(uv.x), static_cast<float>(uv.y), color});
    }
  }
  if (vertices_.empty()) return;
  painter.drawMesh(vertices_.data(), vertices_.size(), indices_.data(), indices_.size(),
                   texture_.get());
}

}  // namespace vorel
