#pragma once

#include "platform/quorral/animation/Juggler.h"

namespace yolkmote {

/// A clock that can bring everything on it to its end.
class JugglerEx : public quorral::Juggler {
 public:
  /// Completes all tweens and calls, and those that their completions start; gives up with a
  /// warning after seven passes. What one of them throws is logged, and the others go on.
  void purgeWithComplete();
};

}  // namespace yolkmote
