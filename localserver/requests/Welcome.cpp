// What a newcomer finds in his box.

#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"

namespace yolkmote::server {

namespace {

// One flag for the whole set of mails: news and gifts are posted together or not at all.
struct Welcome {
  bool posted = false;
  KEPT(Welcome, posted)
};

void postNews(Call& call) {
  using Mail = SystemMailData;
  // The message's key follows from the title's: "server.news.bug" takes its message from
  // "server.news.bug.message", so a new kind of news needs both texts.
  const auto news = [&](int8_t kind, const std::string& key) {
    Mail mail;
    mail.type = Mail::TYPE_INFO;
    mail.kind = kind;
    mail.title = call.inHisLanguage(key);
    mail.message = call.inHisLanguage(key + ".message");
    return mail;
  };
  Mail mended = news(Mail::KIND_BUG, "server.news.bug");
  // Works on the finished texts, so it belongs after news has filled them in and before the mail
  // is posted.
  putTextsIntoJson(mended);
  post(call, mended);

  post(call, news(Mail::KIND_MAINTENANCE, "server.news.maintenance"));

  Mail update = news(Mail::KIND_UPDATE, "server.news.update");
  update.noticeIconId = 2;
  post(call, update);

  Mail welcome = news(Mail::KIND_INFO, "server.news.welcome");
  welcome.item = shared(metal(5));
  welcome.noticeIconId = 1;
  post(call, welcome);
}

// Each gift goes in a mail of its own, all with the same message and a title each. The list is
// built anew for each call, since the companion depends on the creature that this player has
// placed.
void postGifts(Call& call) {
  using Item = ItemParam;
  const std::pair<Item, const char*> gifts[] = {
      {{Item::KIND_SUB_METAL, 0, 60}, "server.gift.shards"},
      {{Item::KIND_SUB_METAL, 0, 60}, "server.gift.shards.more"},
      {{Item::KIND_UTENSIL, 5, 1}, "server.gift.utensil"},
      {{Item::KIND_RECIPE, 8, 1}, "server.gift.recipe"},
      {creature(call.data().placedYolkmoteId), "server.gift.companion"},
      {metal(3), "server.gift.home"},
      {{Item::KIND_CHARGE_MONEY, 0, 200}, "server.gift.money"},
      {money(300), "server.gift.groceries"}};
  for (const auto& [item, title] : gifts) {
    SystemMailData mail;
    mail.item = shared(item);
    mail.title = call.inHisLanguage(title);
    mail.message = call.inHisLanguage("server.gift.message");
    post(call, mail);
  }
}

void welcome(Call& call) {
  postNews(call);
  postGifts(call);
}

}  // namespace

void welcomeTopic(Topic& topic) {
  // By then the server knows his language.
  topic.before(Words::GENERAL_ENTER_HOME, [](Call& call) {
    // The flag is set before anything is posted, and its old value decides. Entering home again
    // therefore posts nothing more.
    if (!std::exchange(call.kept<Welcome>().posted, true)) welcome(call);
  });
  topic.veteran([](Call& call) { call.kept<Welcome>().posted = true; });
  // The order calls welcome directly, past the flag: it posts the mails even to a player who has
  // had them, and leaves the flag as it was.
  topic.order("welcome", welcome);
}

}  // namespace yolkmote::server
