#include "scene/title/TakeoverForm.h"

#include "data/compati/TuvServletConstants.h"
#include "engine/Engine.h"
#include "ui/dialogs/LocalMessageDialog.h"

namespace yolkmote {

using Words = TuvServletConstants;

namespace {

bool isHalfWidth(const std::string& text) {
  const std::u16string units = runtime::toUtf16(text);
  return std::ranges::all_of(units, [](char16_t unit) { return unit <= 0x7F; }) ||
         std::ranges::all_of(units, [](char16_t unit) { return unit >= 0xFF61 && unit <= 0xFF9F; });
}

}  // namespace

void showTakeoverMessage(const std::string& key, Later<void(int32_t)> callback) {
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE, uiText(key), std::move(callback), "",
                           MenuConstants::VISIBLE_ON_LOWER_BACK);
}

TakeoverForm::TakeoverForm()
    : ModalScene({.layout = "TakeoverPasswordDialog", .menu = VISIBLE_ON_LOWER_BACK}) {}

void TakeoverForm::layoutBuilt(const BuildResult&) {
  first_ = setupInput(*this, "input1", Words::TAKEOVER_PASSWORD_LENGTH_MAX);
  password_ = setupInput(*this, "input2", Words::TAKEOVER_PASSWORD_LENGTH_MAX);
  password_->setDisplayAsPassword(true);
  for (const auto& input : {first_, password_}) {
    input->setRestrictTo("a-zA-Z0-9");
    input->addEventListener(Event::CHANGE, [this] { judge(); });
  }
  pose("spBtm", "ios");
  setEnabled("btnOk", false);
  onTap("btnOk", [this] { submit(); });
  backOnTap("btnCancel");
}

bool TakeoverForm::isPassword(const std::string& text) {
  const int32_t length = runtime::utf16Length(text);
  return length >= Words::TAKEOVER_PASSWORD_LENGTH_MIN &&
         length <= Words::TAKEOVER_PASSWORD_LENGTH_MAX;
}

void TakeoverForm::showError(const std::string& key) {
  setText("error", key.empty() ? "" : uiText(key));
}

void TakeoverForm::setWaiting(bool waits) {
  isWaiting_ = waits;
  waits ? Engine::showLoadingWithoutLock() : Engine::hideLoading();
  judge();
}

void TakeoverForm::judge() {
  setEnabled("btnOk", false);
  if (isWaiting_) return;
  if (!isHalfWidth(first_->text()) || !isHalfWidth(password_->text()))
    return showError("takeover.mismatch.charcode");
  // While the player is still typing, the last error stays.
  if (!isComplete(first_->text()) || !isPassword(password_->text())) return;
  showError(objection());
  setEnabled("btnOk", objection().empty());
}

}  // namespace yolkmote
