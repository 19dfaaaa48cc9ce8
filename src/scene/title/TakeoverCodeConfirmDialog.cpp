#include "scene/title/TakeoverCodeConfirmDialog.h"

#include "platform/runtime/Device.h"
#include "scene/title/TakeoverPasswordDialog.h"

namespace yolkmote {

void TakeoverCodeConfirmDialog::show(const std::string& code, bool needResetPw) {
  push<TakeoverCodeConfirmDialog>(code, needResetPw);
}

TakeoverCodeConfirmDialog::TakeoverCodeConfirmDialog(std::string code, bool needResetPw)
    : ModalScene({.layout = "TakeoverCodeConfirmDialog", .menu = VISIBLE_ON_LOWER_BACK}),
      code_(std::move(code)),
      needResetPw_(needResetPw) {}

void TakeoverCodeConfirmDialog::layoutBuilt(const BuildResult&) {
  setLongText("scroll", "message", part<quorral::TextField>("message")->text());
  setText("btnCode.text", code_);
  onTap("btnCode", [this] {
    runtime::device::setClipboardText(code_);
    showTakeoverMessage("takeover.code.copy");
  });
  onTap("btnPw", [] {
    TakeoverPasswordDialog::show(always([](const std::string& code) {
      if (!code.empty()) showTakeoverMessage("takeover.pw.reset.success");
    }));
  });
  backOnTap("btnClose");
  setShown("btnPw", needResetPw_);
  if (!needResetPw_) pose("btnClose", "btn1");
}

}  // namespace yolkmote
