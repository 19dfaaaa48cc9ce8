#include "ui/share/SnsShareDialog.h"

#include "util/NotBuiltYet.h"

namespace yolkmote {

void SnsShareDialog::show(const Ptr<runtime::Bitmap>&, int32_t, bool, Later<void()> closeCallback,
                          const std::optional<std::string>&, int32_t) {
  notBuiltYet("SnsShareDialog");
  closeCallback();
}

void SnsShareDialog::showShareVideo(const std::string&, int32_t, bool, Later<void()> closeCallback,
                                    const std::optional<std::string>&) {
  notBuiltYet("SnsShareDialog");
  closeCallback();
}

void SnsShareDialog::showShareBonus(const Ptr<ItemParam>&, const std::string&,
                                    Later<void()> callback) {
  notBuiltYet("SnsShareDialog");
  callback();
}

}  // namespace yolkmote
