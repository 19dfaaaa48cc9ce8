/*
 * Shows one campaign with either the player's code or a lock, and the condition for it.
 * layoutBuilt() fills the texts once and wires the buttons; the copy button asks for the code anew
 * at each tap. The link button wraps the campaign's link as a system mail, so that
 * DialogSystemMailChecker can process it.
 */
#include "scene/linkage/LinkageDetailDialog.h"

#include "common/DialogSystemMailChecker.h"
#include "data/GameSetting.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/player/LinkagePart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "platform/runtime/Device.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

void LinkageDetailDialog::show(int32_t id) {
  // An id without a definition opens nothing.
  if (const auto def = GameSetting::getLinkage(id)) push<LinkageDetailDialog>(def);
}

void LinkageDetailDialog::layoutBuilt(const BuildResult&) {
  setText("title", def_->title);
  setText("descUpper", uiText("linkageDetail.desc.upper", def_->name));
  setText("descLower", uiText("linkageDetail.desc.lower", def_->name));
  const bool isUnlocked = UserDataWrapper::linkagePart().exists(def_->id);
  setShown("codeSprite", isUnlocked);
  setShown("lockSprite", !isUnlocked);
  setText("code", code());
  setText("condition", def_->conditionDesc);
  onTap("copyButton", [this] {
    if (!code().empty()) runtime::device::setClipboardText(code());
  });
  onTap("getButton", [this] { openLink(); });
  backOnTap("btn_back");
}

std::string LinkageDetailDialog::code() const {
  const auto record = UserDataWrapper::linkagePart().getLinkage(def_->id);
  return record ? record->code : "";
}

void LinkageDetailDialog::openLink() const {
  const auto mail = std::make_shared<SystemMailData>();
  mail->type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail->title = def_->linkTitle;
  mail->message = def_->linkMessage;
  mail->url = def_->getUrl(Engine::platform());
  const auto says = [&](const char* prefix) { return mail->url.find(prefix) != std::string::npos; };
  // Only a link that has both marks, anywhere in it, asks first; with one or none it is processed
  // at once.
  if (!says("direct!") || !says("navigate!"))
    return DialogSystemMailChecker::processDialogMail(mail);
  // Such a link leaves for the browser without a word of its own.
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM,
                      uiText("linkageDetail.toURL.confirm.desc"), always([mail](int32_t answer) {
                        // The shared mail is captured by value, as the answer may come after this
                        // function has returned; anything but NO goes ahead.
                        if (answer != NO) DialogSystemMailChecker::processDialogMail(mail);
                      }));
}

}  // namespace yolkmote
