/*
 * Shows plain messages and questions through LocalMessageDialog and passes the outcome to the
 * caller's callback.
 */
#include "ui/kit/Tell.h"

#include "ui/dialogs/LocalMessageDialog.h"

namespace yolkmote {

void tell(const std::string& text, const std::string& title, Later<void()> closed, int32_t menu) {
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE, text, always([closed] { closed(); }),
                           title, menu);
}

void confirm(const std::string& text, const std::string& title, Later<void()> yes, int32_t menu) {
  // An answer other than the positive one is dropped here, so callers don't hear of a refusal.
  const auto answered = always([yes](int32_t answer) {
    if (answer == LocalMessageDialog::RESULT_POSITIVE) yes();
  });
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_CONFIRM, text, answered, title, menu);
}

}  // namespace yolkmote
