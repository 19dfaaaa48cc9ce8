/*
 * Makes a new TransitionEffect for any number; the caller owns it.
 */
#include "engine/TransitionEffect.h"

namespace yolkmote {

std::unique_ptr<TransitionEffect> TransitionEffect::factory(int32_t) {
  return std::make_unique<TransitionEffect>();
}

}  // namespace yolkmote
