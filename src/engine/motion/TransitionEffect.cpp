#include "engine/motion/TransitionEffect.h"

#include "engine/Engine.h"
#include "engine/motion/FadeEffect.h"
#include "engine/motion/WipeEffect.h"

namespace yolkmote {

std::unique_ptr<TransitionEffect> TransitionEffect::factory(int32_t type) {
  switch (type) {
    case Engine::TRANSITION_NONE:
    case Engine::TRANSITION_KITCHENWARE:
      return std::make_unique<TransitionEffect>();
    case Engine::TRANSITION_WIPE:
      return std::make_unique<WipeEffect>();
    default:
      return std::make_unique<FadeEffect>(type == Engine::TRANSITION_INVERTED_FADE);
  }
}

}  // namespace yolkmote
