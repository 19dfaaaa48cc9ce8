#include "scene/linkage/LinkageAchievementDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void LinkageAchievementDialog::show(Later<void()> callback) {
  notBuiltYet("LinkageAchievementDialog");
  callback();
}

}  // namespace yolkmote
