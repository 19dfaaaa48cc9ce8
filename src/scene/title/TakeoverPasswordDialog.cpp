#include "scene/title/TakeoverPasswordDialog.h"

#include "data/compati/TuvServletConstants.h"
#include "net/PacketUtil.h"

namespace yolkmote {

using Words = TuvServletConstants;

void TakeoverPasswordDialog::show(Later<void(const std::string&)> callback) {
  push<TakeoverPasswordDialog>(std::move(callback));
}

void TakeoverPasswordDialog::layoutBuilt(const BuildResult& result) {
  TakeoverForm::layoutBuilt(result);
  first_->setDisplayAsPassword(true);
  setLongText("scroll", "message",
              uiText("takeover.pw.desc", Words::TAKEOVER_PASSWORD_LENGTH_MIN,
                     Words::TAKEOVER_PASSWORD_LENGTH_MAX));
}

std::string TakeoverPasswordDialog::objection() const {
  return first_->text() == password_->text() ? "" : "takeover.pw.mismatch";
}

void TakeoverPasswordDialog::submit() {
  request(PacketUtil::createWithObject(Words::GENERAL_REQUEST_TAKEOVER_CODE, first_->text()),
          Answer(),
          guard(this, [this](const Value& code) { answer(code.isNull() ? "" : code.asText()); }));
}

void TakeoverPasswordDialog::answer(const std::string& code) {
  closeThen(always([callback = callback_, code] { callback(code); }));
}

}  // namespace yolkmote
