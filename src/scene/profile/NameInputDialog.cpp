#include "scene/profile/NameInputDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void NameInputDialog::show(const std::string&, Later<void(const std::string&)>, bool) {
  notBuiltYet("NameInputDialog");
}

}  // namespace yolkmote
