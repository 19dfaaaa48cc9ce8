#include "ui/ads/VideoAdConfirmDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void VideoAdConfirmDialog::show(const std::string&, const std::string&, const std::string&,
                                const std::string&, runtime::Later<void(int32_t)>, int32_t, int32_t,
                                runtime::Later<void(int32_t)>) {
  notBuiltYet("VideoAdConfirmDialog");
}

}  // namespace yolkmote
