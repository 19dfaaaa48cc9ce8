#include "scene/title/TakeoverDialog.h"

#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "net/HttpConnector.h"
#include "net/ResponseMismatchError.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

using Words = TuvServletConstants;

namespace {

const char* errorOf(int32_t result) {
  switch (result) {
    case Words::TAKEOVER_RESPONSE_INVALID_CODE:
      return "takeover.err.use.invalid.code";
    case Words::TAKEOVER_RESPONSE_CODE_PUBLISHED_SAME_UIID:
      return "takeover.err.use.same.user";
    default:
      return "takeover.err.use";
  }
}

void becomePlayer(const Value& uiid, const TakeoverDialog::Login& login) {
  // What came may be the key to an account: the error, which is logged, doesn't repeat it.
  const int32_t length = uiid.isText() ? runtime::utf16Length(uiid.asText()) : 0;
  if (length != Words::UIID_LENGTH) {
    throw ResponseMismatchError(
        "useTakeoverCode invalid uiid: " +
        (uiid.isText() ? "a text of " + runtime::toText(length) : "no text"));
  }
  DataStorage::changeUiidByTakeover(uiid.asText());
  showTakeoverMessage("takeover.success", always([login] { login(always(goHome)); }));
}

}  // namespace

void TakeoverDialog::show(Login login) {
  push<TakeoverDialog>(std::move(login));
}

void TakeoverDialog::layoutBuilt(const BuildResult& result) {
  TakeoverForm::layoutBuilt(result);
  first_->setMaxChars(Words::TAKEOVER_CODE_LENGTH);
  setText("title", uiText("takeover.use.title"));
  setText("txtInput1", uiText("%takeover.code"));
  setText("txtInput2", uiText("%takeover.pw"));
  setLongText("scroll", "message",
              uiText("takeover.use.desc") + "\n" + uiText("takeover.caution") + "\n" +
                  uiText("%takeover.caution.egg"));
}

bool TakeoverDialog::isComplete(const std::string& code) const {
  return runtime::utf16Length(code) == Words::TAKEOVER_CODE_LENGTH;
}

void TakeoverDialog::submit() {
  confirm(uiText("takeover.goldegg.caution"), uiText("takeover.goldegg.caution.title"),
          guard(this, [this] { send(); }), VISIBLE_ON_LOWER_BACK);
}

/// Once the server has moved the account, its id is kept whatever has become of the dialog.
void TakeoverDialog::send() {
  setWaiting(true);
  const Later<void(int32_t)> refused = guard(this, [this](int32_t result) {
    setWaiting(false);
    showError(errorOf(result));
  });
  HttpConnector::main().useTakeoverCode(
      first_->text(), password_->text(), DataStorage::getUiid(),
      always([refused, login = login_](const Value& answer) {
        const int32_t result = answer.at(0).asInt();
        if (result != Words::TAKEOVER_RESPONSE_SUCCESS) return refused(result);
        becomePlayer(answer.asList().size() > 1 ? answer.at(1) : Value(), login);
      }),
      // The account may have moved all the same, and the code still works.
      guard(this, [refused] { refused(Words::TAKEOVER_RESPONSE_UNKNOWN_ERROR); }));
}

}  // namespace yolkmote
