/*
 * Keeps a pool of loaded skeleton animations that take turns on the stage. init() queues the
 * loading tasks that fill it; show() takes one out, plays it once and leaves it to the juggler and
 * the stage, until its completion listener puts it back through takeBack().
 */
#include "engine/motion/TouchEffect.h"

#include "engine/resources/TextureCollector.h"
#include "platform/quorral/core/Display.h"
#include "platform/runtime/Shutdown.h"
#include "platform/skeleton/SkeletonAnimation.h"
#include "vorel/display/SpineUtil.h"

namespace yolkmote {

using runtime::always;
using skeleton::SkeletonAnimation;

namespace {

constexpr size_t NUM_EFFECTS = 10;

std::vector<Ptr<SkeletonAnimation>>& pool() {
  static runtime::Lasting<std::vector<Ptr<SkeletonAnimation>>> effects;
  return *effects;
}

void keep(Ptr<SkeletonAnimation> effect) {
  // A full pool drops the newcomer, so running init() again can't make it grow beyond the limit.
  if (pool().size() < NUM_EFFECTS) pool().push_back(std::move(effect));
}

void takeBack(const Ptr<SkeletonAnimation>& effect) {
  quorral::Display::current().juggler().remove(effect);
  effect->removeFromParent();
  keep(effect);
}

}  // namespace

void TouchEffect::init(const vorel::Ptr<vorel::TaskQueue>& queue) {
  const auto make = always([queue](const vorel::LoadedSkeleton& loaded) {
    if (loaded.skeleton) {
      auto effect = std::make_shared<SkeletonAnimation>(loaded.skeleton, loaded.state);
      effect->setTouchable(false);
      keep(std::move(effect));
    }
    // Reported after a failed load as well, since the queue would otherwise wait for this task;
    // the pool is then just smaller.
    queue->taskDone();
  });
  for (size_t i = 0; i < NUM_EFFECTS; ++i) {
    queue->addTask(always([make] {
      vorel::SpineUtil::loadSkeletonAnimation("efx_spine-tap_spine", make,
                                              TextureCollector::CACHEMODE_GLOBAL);
    }));
  }
}

void TouchEffect::show(double x, double y) {
  if (pool().empty()) return;
  const Ptr<SkeletonAnimation> effect = std::move(pool().back());
  pool().pop_back();
  effect->setX(x);
  effect->setY(y);
  // The effect owns the listener, which therefore holds no share in it.
  effect->state().setAnimation(0, "start", false)->onComplete([effect = effect.get()] {
    takeBack(effect->self<SkeletonAnimation>());
  });
  effect->pose();
  auto& display = quorral::Display::current();
  display.juggler().add(effect);
  display.stage().addChild(effect);
}

}  // namespace yolkmote
