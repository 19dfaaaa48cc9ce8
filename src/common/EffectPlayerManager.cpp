#include "common/EffectPlayerManager.h"

namespace yolkmote {

void EffectPlayerManager::disposeCache() {}

}  // namespace yolkmote
