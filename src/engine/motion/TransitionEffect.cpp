/*
 * Maps a transition type to a new effect that the caller owns; numbers without a case of their
 * own, such as 4, get the ordinary fade.
 */
#include "engine/motion/TransitionEffect.h"

#include "engine/motion/FadeEffect.h"
#include "engine/motion/WipeEffect.h"

namespace yolkmote {

std::unique_ptr<TransitionEffect> TransitionEffect::factory(int32_t type) {
  switch (type) {
    case TYPE_NONE:
    case TYPE_KITCHENWARE_CHANGE:
      return std::make_unique<TransitionEffect>();
    case TYPE_WIPE:
      return std::make_unique<WipeEffect>();
    default:
      return std::make_unique<FadeEffect>(type == TYPE_FADE_INVERT);
  }
}

}  // namespace yolkmote
