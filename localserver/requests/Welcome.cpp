// What a newcomer finds in his box.

#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Saying.h"

namespace yolkmote::server {

namespace {

struct Welcome {
  bool posted = false;
  KEPT(Welcome, posted)
};

void postNews(Call& call) {
  using Mail = SystemMailData;
  const auto news = [&](int8_t kind, Saying title, Saying message) {
    Mail mail;
    mail.type = Mail::TYPE_INFO;
    mail.kind = kind;
    mail.title = title.to(call);
    mail.message = message.to(call);
    return mail;
  };
  post(
      call,
      news(
          Mail::KIND_BUG, {},
          {R"({"title": "なおしました", "message": "黄身がおさらから\nすべりおちることがありました。\nもうだいじょうぶです。"})",
           R"({"title": "Mended", "message": "Some yolks slid off their plates. They hold on tight now."})"}));

  Mail pause = news(Mail::KIND_MAINTENANCE, {"キッチンのおそうじ", "Cleaning the kitchen"},
                    {"ときどき、キッチンをおそうじします。", "Now and then we clean the kitchen."});
  pause.url = pause.urlAndroid =
      call.inHisLanguage("rsrc/html/info_ja.html", "rsrc/html/info_en.html");
  post(call, pause);

  Mail update = news(Mail::KIND_UPDATE, {"あたらしいレシピ", "New recipes"},
                     {"レシピノートがふえました。\nたくさんつくって、見つけてね。",
                      "There are more recipe notes now. Keep cooking to find them."});
  update.noticeIconId = 2;
  post(call, update);

  Mail welcome = news(Mail::KIND_INFO, {"ようこそ！", "Welcome!"},
                      {"きてくれてありがとう。\nささやかなおいわいです。",
                       "Thank you for coming.\nHere is a little something."});
  welcome.item = shared(metal(5));
  welcome.noticeIconId = 1;
  post(call, welcome);
}

void postGift(Call& call, const ItemParam& item, const Saying& title) {
  SystemMailData mail;
  mail.item = shared(item);
  mail.title = title.to(call);
  mail.message = call.inHisLanguage("だいじにつかってね。", "Enjoy it!");
  post(call, mail);
}

void postGifts(Call& call) {
  using Item = ItemParam;
  const std::pair<Item, Saying> gifts[] = {
      {{Item::KIND_SUB_METAL, 0, 60}, {"メタルのかけら", "Metal Shards"}},
      {{Item::KIND_SUB_METAL, 0, 60}, {"もっとメタルのかけら", "More Metal Shards"}},
      {{Item::KIND_UTENSIL, 5, 1}, {"べんりなどうぐ", "A handy utensil"}},
      {{Item::KIND_RECIPE, 8, 1}, {"ひみつのレシピ", "A secret recipe"}},
      {creature(1), {"はじめてのおともだち", "A first companion"}},
      {metal(3), {"ひっこしいわい", "For your new home"}},
      {{Item::KIND_CHARGE_MONEY, 0, 200}, {"おこづかい", "Pocket money"}},
      {money(300), {"ざいりょうのおかね", "For the groceries"}}};
  for (const auto& [item, title] : gifts) postGift(call, item, title);
}

void welcome(Call& call) {
  postNews(call);
  postGifts(call);
}

}  // namespace

void welcomeTopic(Topic& topic) {
  // By then the server knows his language.
  topic.before(Words::GENERAL_ENTER_HOME, [](Call& call) {
    if (!std::exchange(call.kept<Welcome>().posted, true)) welcome(call);
  });
  topic.veteran([](Call& call) { call.kept<Welcome>().posted = true; });
  topic.order("welcome", welcome);
}

}  // namespace yolkmote::server
