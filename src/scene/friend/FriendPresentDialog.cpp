#include "scene/friend/FriendPresentDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/Mails.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/collection/CreatureParts.h"
#include "scene/friend/FriendRoomScene.h"
#include "scene/friend/FriendWords.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

namespace {

bool isCreature(const SystemMailData& mail) {
  return mail.item->kind == ItemParam::KIND_YOLKMOTE;
}

std::string captionOf(const SystemMailData& mail) {
  const auto def = isCreature(mail) ? GameSetting::getYolkmote(mail.item->id) : nullptr;
  return def ? numberAndName(*def) : YolkmoteUtil::getItemParamNameAndNum(*mail.item);
}

/// Narrows the field to its words and a gap; answers where it ends.
double fit(quorral::TextField& field, const std::string& text) {
  constexpr double GAP = 10;
  field.setText(text);
  field.setWidth(text.empty() ? 0 : field.textBounds().width + GAP);
  return field.x() + field.width();
}

}  // namespace

FriendPresentDialog::FriendPresentDialog(Ptr<SystemMailData> mail, Profile sender,
                                         const Later<void()>& callback)
    : ModalScene(
          {.layout = isCreature(*mail) ? "FriendPresentYolkmoteDialog" : "FriendPresentMoneyDialog",
           .sound = SoundEffectConstants::DIALOG_PRESENT},
          callback),
      mail_(std::move(mail)),
      sender_(std::move(sender)) {}

void FriendPresentDialog::layoutBuilt(const BuildResult&) {
  setText("title", uiText("friendPresent.title"));
  setPictureOrOwn("icon", YolkmoteUtil::getItemImageName(mail_->item->kind, mail_->item->id));
  setText("num", captionOf(*mail_));
  setText("desc",
          uiText(isCreature(*mail_) ? "friendPresent.desc.yolkmote" : "friendPresent.desc.money"));
  turn("light");
  const Profile known = sender_ ? nullptr : friends().getFriendProfile(mail_->senderEncodedUid);
  showSentence(known ? known : sender_);
  setShown("btn0", known != nullptr);
  setShown("btn1", known != nullptr);
  setShown("btn_back", !known);
  onTap("btn0", [this] { visitSender(); });
  closeOnTap("btn1");
  closeOnTap("btn_back");
}

/// The sender's picture and name stand where the text has its "%1"; the line is centred.
void FriendPresentDialog::showSentence(const Profile& sender) {
  using quorral::TextField;
  const std::string sentence = uiText("friendPresent.prefix");
  const size_t blank = std::min(sentence.find("%1"), sentence.size());
  if (sender) setPlayer("avatar", *sender);
  const auto group = part("profileGroup");
  const auto post = part<TextField>("post");
  group->setX(fit(*part<TextField>("pre"), sentence.substr(0, blank)));
  post->setX(group->x() + fit(*part<TextField>("name"), sender ? sender->playerName : ""));
  part("sentence")
      ->setPivotX(fit(*post, sentence.substr(std::min(blank + 2, sentence.size()))) / 2);
}

void FriendPresentDialog::visitSender() {
  const Profile sender = friends().getFriendProfile(mail_->senderEncodedUid);
  if (!sender) return close();
  goTo(STATE_FRIEND,
       [sender] { return std::make_shared<FriendRoomScene>(sender, always([] { goHome(); })); });
}

}  // namespace yolkmote
