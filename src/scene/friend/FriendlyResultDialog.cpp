/*
 * Keeps the texts and the gain from construction until the layout is built, then writes them into
 * its parts; the callback is handed to ModalScene, and btn_back closes the dialog.
 */
#include "scene/friend/FriendlyResultDialog.h"

namespace yolkmote {

FriendlyResultDialog::FriendlyResultDialog(std::string title, std::string desc, int32_t value,
                                           const Later<void()>& callback, int32_t state)
    : ModalScene({.layout = "FriendlyResultDialog", .menu = state}, callback),
      title_(std::move(title)),
      desc_(std::move(desc)),
      value_(value) {}

void FriendlyResultDialog::layoutBuilt(const BuildResult&) {
  setText("title", title_);
  setText("desc", desc_);
  setText("friendly", uiText("friendlyResult.value", value_));
  turn("light");
  closeOnTap("btn_back");
}

}  // namespace yolkmote
