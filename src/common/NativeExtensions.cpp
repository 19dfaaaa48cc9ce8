#include "common/NativeExtensions.h"

namespace yolkmote {

void NativeExtensions::setup() {}

}  // namespace yolkmote
