#include "scene/title/TakeoverSelectDialog.h"

#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/title/TakeoverCodeConfirmDialog.h"
#include "scene/title/TakeoverDialog.h"
#include "scene/title/TakeoverPasswordDialog.h"

namespace yolkmote {

void TakeoverSelectDialog::show(Login login) {
  push<TakeoverSelectDialog>(std::move(login));
}

TakeoverSelectDialog::TakeoverSelectDialog(Login login)
    : ModalScene({.layout = "TakeoverSelectDialog", .menu = VISIBLE_ON_LOWER_BACK}),
      login_(std::move(login)) {}

void TakeoverSelectDialog::layoutBuilt(const BuildResult&) {
  setLongText("scroll", "message", part<quorral::TextField>("message")->text());
  onTap("btnGenerate", [this] { generate(); });
  onTap("btnInput", [this] { TakeoverDialog::show(login_); });
  backOnTap("btnClose");
}

void TakeoverSelectDialog::generate() {
  // The record of a game that has moved away stays until the next login.
  if (UserDataWrapper::isInitialized() && HttpConnector::main().isLoggedIn()) return askForCode();
  login_(always([ask = Later<void()>(guard(this, [this] { askForCode(); }))] {
    Engine::hideLoading();
    ask();
  }));
}

void TakeoverSelectDialog::askForCode() {
  if (!UserDataWrapper::data()->doneFirstLogin)
    return showTakeoverMessage("takeover.err.noaccount");
  request(PacketUtil::create(TuvServletConstants::GENERAL_CHECK_TAKEOVER_CODE), Answer(),
          guard(this, [this](const Value& issued) {
            if (!issued.isNull()) return showCode(issued.asText(), true);
            TakeoverPasswordDialog::show(guard(this, [this](const std::string& code) {
              if (!code.empty()) showCode(code, false);
            }));
          }));
}

void TakeoverSelectDialog::showCode(const std::string& code, bool needResetPw) {
  closeThen(always([code, needResetPw] { TakeoverCodeConfirmDialog::show(code, needResetPw); }));
}

}  // namespace yolkmote
