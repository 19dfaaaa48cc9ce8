// The box of presents and informations, and what friends have left.
#include "data/compati/Results.h"
#include "localserver/Topic.h"
#include "localserver/rules/Friends.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

bool isInformation(const SystemMailData& mail) {
  return mail.type == SystemMailData::TYPE_INFO;
}

Ptr<SystemMailData> askedMail(Call& call) {
  const Mails& mails = box(call);
  const auto mail = std::ranges::find(mails, call.number(), &SystemMailData::uniqueKey);
  require(mail != mails.end(), "no such mail");
  return *mail;
}

Ptr<MailPresentResult> nothingYet() {
  const auto result = std::make_shared<MailPresentResult>();
  result->items.emplace();
  result->params.emplace();
  return result;
}

void receive(Call& call, const Ptr<ItemParam>& item, MailPresentResult& result) {
  result.params->push_back(grant(call, *item));
  result.items->push_back(item);
}

bool canTake(Call& call, const SystemMailData& mail) {
  return !isInformation(mail) && mail.item && hasRoom(call, *mail.item);
}

Value readInformation(Call& call) {
  const auto result = nothingYet();
  // An old one is gone as soon as it was read, though his list may still show it as unread.
  if (!std::ranges::count(box(call), call.number(), &SystemMailData::uniqueKey)) return result;
  const auto mail = askedMail(call);
  require(isInformation(*mail), "a present is not read");
  if (std::exchange(mail->alreadyRead, true) || !mail->item) return result;
  if (hasRoom(call, *mail->item)) {
    receive(call, mail->item, *result);
  } else {
    postPresent(call, *mail->item, mail->title);
  }
  return result;
}

Value takePresent(Call& call) {
  const auto mail = askedMail(call);
  require(canTake(call, *mail), "the present can't be taken");
  const auto result = nothingYet();
  receive(call, mail->item, *result);
  std::erase(box(call), mail);
  Call* sender = mail->type == SystemMailData::TYPE_PRESENT_TO_FRIEND
                     ? call.other(mail->senderEncodedUid)
                     : nullptr;
  const bool isUnknown =
      sender && (!findFriend(call, uidOf(*sender)) || sideOf(call, uidOf(*sender)).isUntold);
  return Value::List{result, isUnknown ? Value(profileFor(call, uidOf(*sender))) : Value()};
}

Value takeAll(Call& call) {
  const auto result = nothingYet();
  Value::List taken;
  Mails staying;
  // What is taken may post further presents.
  for (const auto& mail : std::exchange(box(call), {})) {
    if (canTake(call, *mail)) {
      receive(call, mail->item, *result);
      taken.push_back(mail);
    } else {
      staying.push_back(mail);
    }
  }
  Mails& posted = box(call);
  posted.insert(posted.begin(), staying.begin(), staying.end());
  return Value::List{toList(box(call)), taken, result};
}

Value takeDeeds(Call& call) {
  const FriendsDeeds deeds = std::exchange(call.kept<FriendsDeeds>(), {});
  const auto listOf = [&](const auto& all) {
    for (const auto& deed : all) {
      if (Call* doer = call.other(deed->encodedUid)) introduce(*doer, *deed);
    }
    return all.empty() ? Value() : Value(toList(all));
  };
  return Value::List{listOf(deeds.assists), listOf(deeds.money)};
}

/// What no operator should send: news that only begin like JSON, and a present of nothing.
void orderOddMails(Call& call) {
  SystemMailData mail;
  mail.title = "Nothing";
  post(call, mail);
  mail.type = SystemMailData::TYPE_INFO;
  mail.title = "Smile";
  mail.message = "{:-)";
  post(call, mail);
}

}  // namespace

void boxTopic(Topic& topic) {
  topic.answer(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS,
               [](Call& call) -> Value { return toList(box(call)); });
  topic.answer(Words::GENERAL_READ_INFORMATION, readInformation);
  topic.answer(Words::GENERAL_GET_PRESENT, takePresent);
  topic.answer(Words::GENERAL_GET_PRESENT_BULK, takeAll);
  topic.answer(Words::HOME_ASSIST_FROM_FRIEND, takeDeeds);
  topic.order("oddMails", orderOddMails);
}

}  // namespace yolkmote::server
