// The mails that open dialogs at home, and the presents that a player gets only so often.
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/Saying.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

/// "{lang}" stands for the player's language, "{site}" for the pages as a browser finds them.
struct Sample {
  std::string_view name;
  int32_t rank;  ///< from which it comes by itself
  Saying title, message;
  const char* url = "";
};

constexpr Sample SAMPLES[] = {
    {"message",
     1,
     {"おてがみ", "A letter"},
     {"きみのともだちIDは、\n%FRIENDKEY%だよ。", "Your friend ID is %FRIENDKEY%.\nPass it on!"}},
    {"present",
     2,
     {"おくりもの", "A present"},
     {"おしらせを読むと、\nおくりものがもらえるよ。", "Read the news and get a present."},
     "image#gift!present#2!rsrc/html/info_{lang}.html"},
    {"check",
     4,
     {},
     {R"({"title": "おひさままつり", "message": "もうすぐはじまるよ。", "image": "fair", "url": "rsrc/html/farm_ja.html"})",
      R"({"title": "The egg fair", "message": "Sunny Farm is getting ready for it.", "image": "fair", "url": "rsrc/html/farm_en.html"})"}},
    {"mission",
     5,
     {"ミッション", "Missions"},
     {"ミッションを見てみよう。", "Have a look at your missions."},
     "type#10!scene#mission!"},
    {"pr",
     6,
     {},
     {"ピクニックのきせつ！\nみんなにおしえてね。", "It's picnic time! Tell your friends."},
     "pr!image#pr-1!present#1!"},
    {"plainPr",
     7,
     {},
     {"きょうもピクニックびより。", "Another fine day for a picnic."},
     "pr!image#pr-1!"},
    {"browser",
     8,
     {"ほしぞらきっさ", "The Starry Café"},
     {"きっさてんのページを見ると、\nおくりものがもらえるよ。",
      "Visit the café and get a present."},
     "navigate!present#3!{site}/cafe_{lang}.html"},
    {"ranking",
     9,
     {},
     {R"({"title": "ランキング", "message": "ランキングを見てみる？", "type": 1, "scene": "ranking"})",
      R"({"title": "Ranking", "message": "Shall we look at the ranking?", "type": 1, "scene": "ranking"})"}},
    {"share",
     10,
     {"おひさままつり", "The egg fair"},
     {"おともだちもさそってね。", "Bring your friends along."},
     "type#13!flat#share!fparam#1!image#fair!rsrc/html/farm_{lang}.html"},
    {"review", 12, {"ひとつきかせて", "One question"}, {}, "store"},
    {"page", 16, {}, {}, "direct!rsrc/html/railway_{lang}.html"},
    {"tweet",
     18,
     {"つぶやこう", "Spread the word"},
     {"みんなにおしえてね。", "Tell everybody about us."},
     "twitter:Yolkmote!"},
    {"install",
     20,
     {},
     {R"({"title": "パンダてつどう", "message": "あたらしいゲームが出たよ。", "image": "railway", "url": "rsrc/html/railway_ja.html", "urlAndroid": "install#{site}/store_ja.html!navigate!rsrc/html/railway_ja.html"})",
      R"({"title": "Panda Railway", "message": "All aboard! Our new game is out.", "image": "railway", "url": "rsrc/html/railway_en.html", "urlAndroid": "install#{site}/store_en.html!navigate!rsrc/html/railway_en.html"})"}}};

void postSample(Call& call, const Sample& sample) {
  const auto filled = [&](const std::string& text) {
    const std::string site = call.master.resourceUrl + "rsrc/html";
    return StringUtil::replaceAll(StringUtil::replaceAll(text, "{site}", site), "{lang}",
                                  call.inHisLanguage("ja", "en"));
  };
  SystemMailData mail;
  mail.type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail.title = sample.title.to(call);
  mail.message = filled(sample.message.to(call));
  mail.url = filled(sample.url);
  post(call, mail);
}

/// A newcomer has enough to take in, and nobody gets a heap at once.
constexpr int32_t PAUSE_SECS = 60 * 60;
constexpr int32_t AT_A_TIME = 2;

struct SampleMails {
  size_t nextIndex() const { return static_cast<size_t>(posted); }

  int32_t posted = 0;
  int32_t dueSecs = 0;  ///< 0 until he has come home after the tutorial
  KEPT(SampleMails, posted, dueSecs)
};

void postWhatIsEarned(Call& call) {
  if (!hasFinishedTutorial(call)) return;
  SampleMails& mails = call.kept<SampleMails>();
  if (mails.dueSecs == 0) mails.dueSecs = now() + PAUSE_SECS;
  keepWithin(mails.dueSecs, PAUSE_SECS);
  if (now() < mails.dueSecs) return;
  for (int32_t i = 0; i < AT_A_TIME && mails.nextIndex() < std::size(SAMPLES); ++i) {
    const Sample& sample = SAMPLES[mails.posted];
    if (sample.rank > call.data().rank) return;
    postSample(call, sample);
    ++mails.posted;
    mails.dueSecs = now() + PAUSE_SECS;
  }
}

/// NAME,NAME,…
void orderMails(Call& call) {
  for (const std::string& name : StringUtil::split(call.text(), ',')) {
    const auto sample = std::ranges::find(SAMPLES, name, &Sample::name);
    require(sample != std::end(SAMPLES), "no such sample mail");
    postSample(call, *sample);
  }
}

// ---- their presents ------------------------------------------------------------------------

/// As the address names it; 0 without one.
int32_t presentIn(const SystemMailData& mail) {
  constexpr std::string_view NAME = "present#";
  const size_t start = mail.url.find(NAME);
  return start == mail.url.npos ? 0 : runtime::toInt(mail.url.substr(start + NAME.size()));
}

bool isClaimable(Call& call, int32_t id) {
  const auto present = find(call.master.identifiedPresentMap, id);
  const auto& claims = call.data().numAcquiredIdentifiedPresentMap;
  const auto times = claims.find(id);
  return present && (times == claims.end() || times->second.at(0) < present->limit);
}

struct HandedOver {
  std::set<int32_t> mails;
  KEPT(HandedOver, mails)
};

/// A game may end before it has shown a mail. One that brings a present comes again after the next
/// login, until the present is claimed or has run out.
void handOver(Call& call) {
  auto& known = call.sinceLogin<HandedOver>().mails;
  for (const auto& mail : dialogMails(call)) {
    if (known.insert(mail->uniqueKey).second) call.tellExtra(mail);
  }
  std::erase_if(dialogMails(call), [&](const auto& mail) {
    return !isClaimable(call, presentIn(*mail)) ||
           now() - mail->receivedSecs > UserData::MAX_KEEP_PRESENT_SECS;
  });
}

Value claimPresent(Call& call) {
  static const IdMap<std::vector<ItemParam>> CONTENTS = {
      {1, {metal(3)}}, {2, {money(300), useful(3)}}, {3, {metal(2)}}};
  const int32_t id = call.number();
  Value::List items, records;
  if (!isClaimable(call, id) || !CONTENTS.contains(id)) return Value::List{items, records};
  std::vector<int32_t>& times = call.data().numAcquiredIdentifiedPresentMap[id];
  times.resize(1);
  ++times[0];
  std::erase_if(dialogMails(call), [&](const auto& mail) { return presentIn(*mail) == id; });
  for (const ItemParam& item : CONTENTS.at(id)) {
    if (hasRoom(call, item)) {
      records.push_back(grant(call, item));
      items.push_back(shared(item));
    } else {
      postPresent(call, item, call.inHisLanguage("おくりもの", "A present"));
    }
  }
  return Value::List{items, records};
}

}  // namespace

void dialogMailsTopic(Topic& topic) {
  topic.answer(Words::GENERAL_IDENTIFIED_PRESENT, claimPresent);
  topic.before(Words::GENERAL_ENTER_HOME, postWhatIsEarned);
  topic.after(Words::GENERAL_ENTER_HOME, handOver);
  topic.veteran([](Call& call) { call.kept<SampleMails>().posted = std::size(SAMPLES); });
  topic.order("mail", orderMails);
}

}  // namespace yolkmote::server
