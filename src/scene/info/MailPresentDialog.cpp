#include "scene/info/MailPresentDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/YolkmoteDefs.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/collection/CreatureParts.h"

namespace yolkmote {

namespace {

std::string captionOf(const ItemParam& item) {
  if (item.kind != ItemParam::KIND_RECIPE) return YolkmoteUtil::getItemParamNameAndNum(item);
  const auto creature = GameSetting::getYolkmote(item.id);
  return creature ? numberAndName(*creature) : "";
}

}  // namespace

void MailPresentDialog::show(const Ptr<SystemMailData>& mail, const Later<void()>& callback) {
  push<MailPresentDialog>(mail, callback);
}

MailPresentDialog::MailPresentDialog(Ptr<SystemMailData> mail, const Later<void()>& callback)
    : ModalScene({.layout = "MailPresentDialog", .sound = SoundEffectConstants::DIALOG_PRESENT},
                 callback),
      mail_(std::move(mail)) {}

void MailPresentDialog::layoutBuilt(const BuildResult&) {
  const ItemParam& item = *mail_->item;
  setText("title", mail_->title);
  setPictureOrOwn("icon", YolkmoteUtil::getItemImageName(item.kind, item.id));
  setText("num", captionOf(item));
  const std::string message = YolkmoteUtil::getSystemMailMessage(*mail_);
  setText("desc", message);
  if (message.empty()) pose("dialogSprite", "silent");
  turn("rotate");
  closeOnTap("btn_back");
}

}  // namespace yolkmote
