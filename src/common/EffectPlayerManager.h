#pragma once

#include <string>
#include <vector>

#include "vorel/core/TaskQueue.h"

namespace vorel {
class EffectPlayer;
}

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// The pool of effects, by the names of their layouts. Whoever acquires an effect owns it until it
/// is released; an effect with its cache on releases itself when it has ended.
class EffectPlayerManager {
 public:
  using EffectPlayer = vorel::EffectPlayer;
  /// Told when all parts of the effect have loaded, unless the scene changes before.
  using Callback = Later<void(Ptr<EffectPlayer>)>;

  /// An idle effect of that name, or a new one, which may still load. `enableCache` counts only for
  /// one whose layout is not at hand; any other keeps what its layout says.
  static Ptr<EffectPlayer> acquireEffectPlayer(const std::string& effectName,
                                               bool enableCache = true, Callback onLoaded = {});
  /// The same; a new one loads as a task of the queue.
  static Ptr<EffectPlayer> acquireEffectPlayerForTask(const Ptr<vorel::TaskQueue>& queue,
                                                      const std::string& effectName,
                                                      bool enableCache = true,
                                                      Callback onLoaded = {});
  /// Puts one loaded effect of each name into the pool.
  static void prepareEffectPlayersForTask(const Ptr<vorel::TaskQueue>& queue,
                                          const std::vector<std::string>& effectNames);
  static void releaseEffectPlayer(const Ptr<EffectPlayer>& player);
  static void disposeCache();
};

}  // namespace yolkmote
