#include "vorel/display/EffectPlayer.h"

#include "vorel/core/VorelGlobal.h"
#include "vorel/display/FrameClock.h"
#include "vorel/display/Particle.h"

namespace vorel {

using quorral::Event;
using runtime::guard;

const runtime::ClassInfo& EffectPlayer::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<EffectPlayer>("vorel.display.EffectPlayer", Sprite::classInfo())
          .property("effectName", &EffectPlayer::effectName)
          .property("cacheEnabled", &EffectPlayer::cacheEnabled)
          .property("inLayout", &EffectPlayer::inLayout);
  return info;
}

EffectPlayer::EffectPlayer(std::string effectName, bool cacheEnabled)
    : effectName(std::move(effectName)), cacheEnabled(cacheEnabled) {
  setTouchable(VorelGlobal::isBuilderMode());
  addEventListener(Event::ADDED,
                   [this](Event& event) { onAdded(dynamic_cast<DisplayObject&>(*event.target)); });
  leaveListener_ = addEventListener(Event::REMOVED_FROM_STAGE, [this] { finishAll(); });
}

void EffectPlayer::dispose() {
  if (isDisposed()) return;
  removeEventListener(Event::REMOVED_FROM_STAGE, leaveListener_);
  if (waiting_) waiting_->cancel();
  Sprite::dispose();
  for (const auto& effect : std::exchange(effects_, {})) effect->dispose();
}

// The parts

void EffectPlayer::setup(const Value& node) {
  if (!node["children"].isList()) return;
  for (const Value& childNode : node["children"].asList()) {
    const auto child = getChildByName(childNode["params"]["name"].toText());
    const auto player = std::dynamic_pointer_cast<EffectPlayer>(child);
    if (player) player->setup(childNode);
    if (player || childNode.has("effectData"))
      effects_.push_back(std::make_shared<Effect>(child, childNode));
  }
}

void EffectPlayer::onAdded(DisplayObject& object) {
  if (inLayout && object.parent() == this && object.userObject().contains("effectData"))
    effects_.push_back(std::make_shared<Effect>(object.self(), object.userObject()));
}

bool EffectPlayer::isLoaded() const {
  return std::ranges::all_of(effects_, [](const auto& effect) { return effect->isLoaded(); });
}

bool EffectPlayer::hasEnded() const {
  return std::ranges::all_of(effects_, [](const auto& effect) { return effect->hasEnded(); });
}

void EffectPlayer::init(const Ptr<DisplayObjectContainer>& parent,
                        const Ptr<DisplayObjectContainer>& targetSpace) {
  parent->addChild(self());
  setTargetSpace(targetSpace);
}

void EffectPlayer::setTargetSpace(const Ptr<DisplayObjectContainer>& targetSpace) {
  for (const auto& effect : effects_) {
    const auto particle = std::dynamic_pointer_cast<Particle>(effect->child());
    if (!particle) continue;
    Ptr<DisplayObjectContainer> space;
    if (particle->isTargetSpaceExtra()) space = targetSpace;
    if (particle->isTargetSpaceParent() && parent())
      space = parent()->self<DisplayObjectContainer>();
    particle->setTargetSpace(space);
  }
}

void EffectPlayer::changeColor(uint32_t color) {
  for (const auto& effect : effects_) {
    if (effect->hasEnded()) return;
    if (const auto image = std::dynamic_pointer_cast<quorral::Image>(effect->child()))
      image->setColor(color);
  }
}

void EffectPlayer::movePos(const Point& start, const Point& end, double seconds,
                           const std::string& twName) {
  setX(start.x);
  setY(start.y);
  if (auto* tweens = VorelGlobal::tweenAnimator()) {
    tweens->startTween(
        self(), twName,
        Value::Map{{"deltaX", end.x - start.x}, {"deltaY", end.y - start.y}, {"time", seconds}});
  }
}

// Playing

void EffectPlayer::start() {
  if (waiting_) waiting_->cancel();
  if (isDisposed()) return;
  if (!isLoaded()) {
    waiting_ = frameClock().delayCall(guard(this, [this] { start(); }), 0);
    return;
  }
  startEffects(guard(this, [this](Effect& effect) { onEffectEnd(effect); }));
}

void EffectPlayer::startEffects(const Later<void(Effect&)>& onEnd) {
  for (const auto& effect : std::vector(effects_)) effect->start(onEnd);
}

void EffectPlayer::finishAll() {
  if (waiting_) waiting_->cancel();
  finishEffects(cacheEnabled);
}

void EffectPlayer::finishEffects(bool cache) {
  for (const auto& effect : std::vector(effects_)) effect->finish(cache);
}

void EffectPlayer::onEffectEnd(Effect& effect) {
  effect.finish(cacheEnabled);
  if (hasEnded()) complete();
}

void EffectPlayer::complete() {
  dispatchEventWith(EFFECT_COMPLETED);
  if (cacheEnabled) {
    if (auto* effects = VorelGlobal::effects()) effects->releaseEffectPlayer(self<EffectPlayer>());
  }
  if (!inLayout) removeFromParent(!cacheEnabled);
}

}  // namespace vorel
