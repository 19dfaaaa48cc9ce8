#include "scene/info/LevelUpDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LevelUpDialog::show(int32_t, Later<void()> callback) {
  notBuiltYet("LevelUpDialog");
  callback();
}

}  // namespace yolkmote
