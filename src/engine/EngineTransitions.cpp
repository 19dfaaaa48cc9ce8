// Which transition effect covers the screen.
#include "engine/EngineState.h"

namespace yolkmote {

void Engine::closeTransition(Later<void()> callback, int32_t type, bool priority) {
  Impl& s = state();
  TransitionEffect* covering = s.lastTransitionEffect;
  // When nothing is to be shown, or a priority effect already covers the screen, the caller goes
  // on at once.
  if (type == TransitionEffect::TYPE_NONE || (covering && covering->priority && !priority))
    return callback();
  TransitionEffect* effect = s.transitionEffects.at(type).get();
  if (covering == effect) {
    // Already covered by this effect: priority can be gained here but not lost.
    effect->priority |= priority;
    return callback();
  }
  if (covering) {
    covering->finish(*singleton());
    covering->priority = false;
  }
  effect->priority = priority;
  s.lastTransitionEffect = effect;
  effect->close(*singleton(), std::move(callback));
}

void Engine::openTransition(Later<void()> callback, int32_t type, bool priority) {
  hideLoading("ping_lock");
  Impl& s = state();
  TransitionEffect* covering = s.lastTransitionEffect;
  if (!covering || type == TransitionEffect::TYPE_NONE || (covering->priority && !priority))
    return callback();
  // A negative type opens whichever effect is covering now.
  TransitionEffect* effect = type < 0 ? covering : s.transitionEffects.at(type).get();
  if (effect != covering) covering->finish(*singleton());
  // Cleared before the opening plays, so that a closeTransition() made meanwhile starts an effect
  // instead of counting as already covered.
  s.lastTransitionEffect = nullptr;
  effect->priority = false;
  effect->open(*singleton(), always([callback] {
    resetMask();
    callback();
  }));
}

}  // namespace yolkmote
