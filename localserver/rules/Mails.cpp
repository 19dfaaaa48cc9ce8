#include "localserver/rules/Mails.h"

#include "localserver/MasterData.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "platform/runtime/Json.h"

namespace yolkmote::server {

namespace {

struct Post {
  Mails box, dialogs;
  int32_t lastKey = 0;
  KEPT(Post, box, dialogs, lastKey)
};

bool hasRunOut(const SystemMailData& mail, const GameDef& master) {
  // The game names the last day, which has 25 hours when summer time ends.
  constexpr int32_t LAST_DAY = 25 * HOUR;
  if (now() - mail.receivedSecs <= UserData::MAX_KEEP_PRESENT_SECS + LAST_DAY) return false;
  if (mail.type == SystemMailData::TYPE_INFO) return mail.alreadyRead;
  const bool keepsUncounted =
      master.screening && master.screening->getFlagValue(ScreeningDef::FLAG_PRESENT_WITHOUT_TERM);
  return !keepsUncounted || !mail.item || mail.item->hasNumber();
}

/// What he owns, also once he has taken another present, and what nobody knows any more.
void convertWhatIsUseless(Call& call, const Mails& mails) {
  const GameDef& issued = call.world.masterData.issued();
  std::set<std::pair<int32_t, int32_t>> waiting;
  for (const auto& mail : mails) {
    const Ptr<ItemParam> item = mail->item;
    const bool isNews = mail->type == SystemMailData::TYPE_INFO;
    if (!item) continue;
    // A server without its master data knows none of them.
    const bool isGone = !call.master.yolkmoteMap.empty() && !isKnown(issued, *item);
    if (!isGone) {
      if (isNews || !isOwnedOnce(item->kind)) continue;
      if (hasRoom(call, *item) && waiting.emplace(item->kind, item->id).second) continue;
    }
    mail->item = shared(inPlaceOf(issued, *item));
    if (!isNews)
      mail->message = call.inHisLanguage(isGone ? "server.present.gone" : "server.present.owned");
  }
}

}  // namespace

void post(Call& call, SystemMailData mail) {
  Post& post = call.kept<Post>();
  mail.uniqueKey = ++post.lastKey;
  mail.receivedSecs = now();
  Mails& place = mail.type < SystemMailData::TYPE_DIALOG_MESSAGE ? post.box : post.dialogs;
  place.push_back(std::make_shared<SystemMailData>(std::move(mail)));
  call.world.goodsMoved = true;
}

void putTextsIntoJson(SystemMailData& mail, Value::Map fields) {
  fields["title"] = std::exchange(mail.title, "");
  fields["message"] = mail.message;
  mail.message = runtime::toJson(fields);
}

void postPresent(Call& call, const ItemParam& item, const std::string& title) {
  SystemMailData mail;
  mail.item = shared(item);
  mail.title = title;
  post(call, std::move(mail));
}

Mails& box(Call& call) {
  Mails& mails = call.kept<Post>().box;
  for (const auto& mail : mails) keepWithin(mail->receivedSecs, 0);
  std::erase_if(mails, [&](const auto& mail) { return hasRunOut(*mail, call.master); });
  convertWhatIsUseless(call, mails);
  return mails;
}

Mails& dialogMails(Call& call) {
  return call.kept<Post>().dialogs;
}

}  // namespace yolkmote::server
