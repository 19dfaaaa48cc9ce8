#include "vorel/text/PartialBitmapFont.h"

namespace vorel {

void PartialBitmapFont::disposeKeepBitmapData() {}

}  // namespace vorel
