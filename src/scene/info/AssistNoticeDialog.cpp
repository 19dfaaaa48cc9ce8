#include "scene/info/AssistNoticeDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void AssistNoticeDialog::show(Later<void()> callback) {
  notBuiltYet("AssistNoticeDialog");
  callback();
}

}  // namespace yolkmote
