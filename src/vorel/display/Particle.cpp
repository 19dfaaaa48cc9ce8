#include "vorel/display/Particle.h"

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Device.h"
#include "quorralbuilder/engine/IAssetMediator.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/FrameClock.h"

namespace vorel {

using runtime::always;
using runtime::guard;

const runtime::ClassInfo& Particle::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Particle>("vorel.display.Particle", Sprite::classInfo())
          .property("particleName", &Particle::particleName, &Particle::setParticleName)
          .property("textureName", &Particle::textureName)
          .property("targetSpaceMode", &Particle::targetSpaceMode)
          .property("autoStart", &Particle::autoStart, &Particle::setAutoStart)
          .property("clearParticle", &Particle::clearParticle)
          .property("changeColor", &Particle::changeColor)
          .property("startColor", &Particle::startColor, &Particle::setStartColor)
          .property("startAlpha", &Particle::startAlpha, &Particle::setStartAlpha)
          .property("endColor", &Particle::endColor, &Particle::setEndColor)
          .property("endAlpha", &Particle::endAlpha, &Particle::setEndAlpha);
  return info;
}

Particle::Particle() {
  setDynamic(true);
  setTouchable(VorelGlobal::isBuilderMode());
}

void Particle::dispose() {
  if (isDisposed()) return;
  removeCallback_ = {};
  takeOut();
  if (system_) system_->dispose();
  Sprite::dispose();
}

// Loading

void Particle::setParticleName(const std::string& name) {
  particleName_ = name;
  if (completeListener_) onRemove();
  if (system_) system_->dispose();
  system_ = nullptr;
  loaded_ = false;
  const int32_t load = ++lastLoad_;
  if (name.empty()) return;

  if (auto* assets = VorelGlobal::assetMediator()) {
    const std::string configuration = assets->getXml(name);
    const std::string texture = ParticleSettings::textureName(configuration);
    const Ptr<Texture> found = texture.empty() ? nullptr : assets->getTexture(texture);
    if (found || VorelGlobal::isBuilderMode()) return finishLoading(configuration, found);
  }
  const Later<void(const std::string&, const Ptr<Texture>&)> finish =
      guard(this, [this, load](const std::string& configuration, const Ptr<Texture>& texture) {
        if (load == lastLoad_) finishLoading(configuration, texture);
      });
  const Ptr<TaskQueue> queue = VorelGlobal::getTaskQueue();
  queue->addTask(always([=] {
    VorelGlobal::resources()->loadParticle(
        name + ".pex", always([=](const std::string& configuration, const Ptr<Texture>& texture) {
          finish(configuration, texture);
          queue->taskDone();
        }));
  }));
}

void Particle::finishLoading(const std::string& configuration, const Ptr<Texture>& texture) {
  configuration_ = configuration;
  texture_ = texture;
  loaded_ = true;
  if (!system()) runtime::device::debugPrint("[Particle] loading data failed : " + particleName_);
  const bool wanted = std::exchange(showWhenLoaded_, false);
  if (autoStart_ || wanted) show();
}

const Ptr<ParticleSystem>& Particle::system() {
  const bool usable = system_ && !system_->isDisposed();
  if (usable || configuration_.empty() || !texture_) return system_;
  try {
    system_ = std::make_shared<ParticleSystem>(configuration_, texture_, particleName_);
  } catch (const runtime::DataError& error) {
    runtime::device::debugPrint(std::string("[Particle] ") + error.what());
    configuration_.clear();
  }
  return system_;
}

// Life on the screen

void Particle::show() {
  if (!loaded_) {
    showWhenLoaded_ = true;
    return;
  }
  if (completeListener_) return;
  if (!system()) return runtime::device::debugPrint("[Particle] data not loaded");
  applyColors();
  system_->setEmitterObject(self());
  const auto space = targetSpace_.lock();
  (space ? space.get() : this)->addChild(system_);
  completeListener_ =
      system_->addEventListener(quorral::Event::COMPLETE, guard(this, [this] { onRemove(); }));
  frameClock().add(system_);
  system_->start();
}

void Particle::hide() {
  showWhenLoaded_ = false;
  if (!completeListener_) return tellRemoved();
  system_->stop(clearParticle);
  if (clearParticle) onRemove();
}

void Particle::onRemove() {
  takeOut();
  targetSpace_.reset();
  tellRemoved();
}

void Particle::tellRemoved() {
  const auto callback = std::exchange(removeCallback_, {});
  callback();
}

void Particle::takeOut() {
  if (!completeListener_) return;
  system_->removeEventListener(quorral::Event::COMPLETE, std::exchange(completeListener_, nullptr));
  system_->stop(true);
  frameClock().remove(system_);
  system_->removeFromParent();
}

void Particle::setAutoStart(bool autoStart) {
  autoStart_ = autoStart;
  autoStart ? show() : hide();
}

// Colours

uint32_t Particle::toRgb(const ParticleColor& color) {
  const auto channel = [](double value) { return static_cast<uint32_t>(std::lround(value * 255)); };
  return channel(color.red) << 16 | channel(color.green) << 8 | channel(color.blue);
}

void Particle::change(ParticleColor& color, uint32_t rgb) {
  const auto channel = [rgb](int shift) { return (rgb >> shift & 255) / 255.0; };
  color = {channel(16), channel(8), channel(0), color.alpha};
  applyColors();
}

void Particle::setStartAlpha(double alpha) {
  start_.alpha = alpha;
  applyColors();
}
void Particle::setEndAlpha(double alpha) {
  end_.alpha = alpha;
  applyColors();
}

void Particle::applyColors() {
  if (changeColor && system_) system_->setColors(start_, end_);
}

}  // namespace vorel
