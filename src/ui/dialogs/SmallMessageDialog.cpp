/*
 * Asks a question with two buttons and an optional message. show() pushes the dialog, and the tap
 * on a button closes it with that button's result.
 */
#include "ui/dialogs/SmallMessageDialog.h"

namespace yolkmote {

void SmallMessageDialog::show(const std::string& title, Later<void(int32_t)> callback,
                              const std::string& message) {
  push<SmallMessageDialog>(title, message, callback);
}

SmallMessageDialog::SmallMessageDialog(std::string title, std::string message,
                                       Later<void(int32_t)> callback)
    : ModalScene({.layout = "SmallMessageDialog"}, callback), title_(title), message_(message) {}

void SmallMessageDialog::layoutBuilt(const BuildResult&) {
  setText("title", title_);
  if (!message_.empty()) setText("message", message_);
  // The pose depends on whether there is a message, since an empty one is never set.
  pose("", message_.empty() ? "pos0" : "pos1");
  pose("", "ios");
  closeOnTap("btn0", YES);
  closeOnTap("btn1", NO);
}

}  // namespace yolkmote
