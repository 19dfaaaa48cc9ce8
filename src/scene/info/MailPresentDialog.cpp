#include "scene/info/MailPresentDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {

namespace {

std::string captionOf(const ItemParam& item) {
  if (item.kind != ItemParam::KIND_RECIPE) return YolkmoteUtil::getItemParamNameAndNum(item);
  const auto creature = GameSetting::getYolkmote(item.id);
  if (!creature) return "";
  if (creature->type != YolkmoteDef::TYPE_NUMBERING) return creature->name;
  return uiText("friendPresent.num.yolkmote", creature->number, creature->name);
}

}  // namespace

void MailPresentDialog::show(const Ptr<SystemMailData>& mail, const Later<void()>& callback) {
  push<MailPresentDialog>(mail, callback);
}

MailPresentDialog::MailPresentDialog(Ptr<SystemMailData> mail, const Later<void()>& callback)
    : ModalScene({.layout = "MailPresentDialog", .sound = "MaxComboSuccess"}, callback),
      mail_(std::move(mail)) {}

void MailPresentDialog::layoutBuilt(const BuildResult&) {
  const ItemParam& item = *mail_->item;
  setText("title", mail_->title);
  setPictureOrOwn("icon", YolkmoteUtil::getItemImageName(item.kind, item.id));
  setText("num", captionOf(item));
  setText("desc", YolkmoteUtil::getSystemMailMessage(*mail_));
  turn("rotate");
  closeOnTap("btn_back");
}

}  // namespace yolkmote
