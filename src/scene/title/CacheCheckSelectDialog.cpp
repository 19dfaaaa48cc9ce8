#include "scene/title/CacheCheckSelectDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void CacheCheckSelectDialog::show(bool) {
  notBuiltYet("CacheCheckSelectDialog");
}

}  // namespace yolkmote
