#pragma once

namespace yolkmote {

/// The pool of effects.
class EffectPlayerManager {
 public:
  static void disposeCache();
};

}  // namespace yolkmote
