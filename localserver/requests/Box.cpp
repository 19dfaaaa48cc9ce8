// The box of presents and informations, and what friends have left.
#include "data/compati/Results.h"
#include "localserver/Topic.h"
#include "localserver/rules/Friends.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"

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
  const auto mail = askedMail(call);
  require(isInformation(*mail), "a present is not read");
  const auto result = nothingYet();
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
  const bool isStranger = sender && !findFriend(call, uidOf(*sender));
  return Value::List{result, isStranger ? Value(profileFor(call, *sender)) : Value()};
}

Value takeAll(Call& call) {
  const auto result = nothingYet();
  Value::List taken;
  for (const auto& mail : Mails(box(call))) {
    if (!canTake(call, *mail)) continue;
    receive(call, mail->item, *result);
    std::erase(box(call), mail);
    taken.push_back(mail);
  }
  return Value::List{toList(box(call)), taken, result};
}

Value takeDeeds(Call& call) {
  const FriendsDeeds deeds = std::exchange(call.kept<FriendsDeeds>(), {});
  const auto listOf = [](const auto& all) { return all.empty() ? Value() : Value(toList(all)); };
  return Value::List{listOf(deeds.assists), listOf(deeds.money)};
}

// ---- what a newcomer finds -----------------------------------------------------------------

struct Welcome {
  bool posted = false;
  KEPT(Welcome, posted)
};

struct Saying {
  const char *ja = "", *en = "";
};

void postNews(Call& call) {
  using Mail = SystemMailData;
  const auto news = [&](int8_t kind, Saying title, Saying message) {
    Mail mail;
    mail.type = Mail::TYPE_INFO;
    mail.kind = kind;
    mail.title = call.inHisLanguage(title.ja, title.en);
    mail.message = call.inHisLanguage(message.ja, message.en);
    return mail;
  };
  post(
      call,
      news(
          Mail::KIND_BUG, {},
          {R"({"title": "なおしました", "message": "きみが おさらから\nすべりおちる ことが ありました。\nもう だいじょうぶです。"})",
           R"({"title": "Mended", "message": "Some yolks slid off their plates. They hold on tight now."})"}));

  Mail pause = news(Mail::KIND_MAINTENANCE, {"キッチンの おそうじ", "Cleaning the kitchen"},
                    {"ときどき キッチンを おそうじします。\nよていは おしらせページを みてね。",
                     "Now and then we clean the kitchen.\nThe news page tells when."});
  pause.url = pause.urlAndroid =
      call.inHisLanguage("rsrc/html/info_ja.html", "rsrc/html/info_en.html");
  post(call, pause);

  Mail update = news(Mail::KIND_UPDATE, {"あたらしい レシピ", "New recipes"},
                     {"りょうりノートが ふえました。\nたくさん つくって みつけてね。",
                      "There are more recipe notes now. Keep cooking to find them."});
  update.noticeIconId = 2;
  post(call, update);

  Mail welcome = news(Mail::KIND_INFO, {"ようこそ！", "Welcome!"},
                      {"きてくれて ありがとう。\nささやかな おいわいです。",
                       "Thank you for coming.\nHere is a little something."});
  welcome.item = shared(metal(5));
  welcome.noticeIconId = 1;
  post(call, welcome);
}

void postGifts(Call& call) {
  using Item = ItemParam;
  const std::pair<Item, Saying> gifts[] = {
      {{Item::KIND_DECORATION, 1, 1}, {"おへやの よび", "A spare room"}},
      {{Item::KIND_SUB_METAL, 0, 60}, {"メタルの かけら", "Shards of metal"}},
      {{Item::KIND_SUB_METAL, 0, 60}, {"もっと メタルの かけら", "More shards of metal"}},
      {{Item::KIND_UTENSIL, 5, 1}, {"べんりな どうぐ", "A handy utensil"}},
      {{Item::KIND_RECIPE, 8, 1}, {"ひみつの レシピ", "A secret recipe"}},
      {creature(1), {"はじめての おともだち", "A first companion"}},
      {metal(3), {"ひっこし いわい", "For your new home"}},
      {{Item::KIND_CHARGE_MONEY, 0, 200}, {"おこづかい", "Pocket money"}},
      {money(300), {"ざいりょうの おかね", "For the groceries"}}};
  for (const auto& [item, title] : gifts) {
    SystemMailData mail;
    mail.item = shared(item);
    mail.title = call.inHisLanguage(title.ja, title.en);
    mail.message = call.inHisLanguage("だいじに つかってね。", "Enjoy it!");
    post(call, mail);
  }
}

void welcome(Call& call) {
  postNews(call);
  postGifts(call);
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
  // By then the server knows his language.
  topic.before(Words::GENERAL_ENTER_HOME, [](Call& call) {
    if (!std::exchange(call.kept<Welcome>().posted, true)) welcome(call);
  });
  topic.veteran([](Call& call) { call.kept<Welcome>().posted = true; });
  topic.order("welcome", welcome);
  topic.order("oddMails", orderOddMails);
}

}  // namespace yolkmote::server
