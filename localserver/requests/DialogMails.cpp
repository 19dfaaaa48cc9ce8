// The mails that open dialogs at home, and the presents that a player gets only so often.
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Favours.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Progress.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

/// "{lang}" stands for the player's language. The game puts the server's address for "{server}":
/// that may be another by the time a mail is read.
struct Sample {
  std::string_view name;
  int32_t rank;                           ///< from which it comes by itself
  const char *title = "", *message = "";  ///< the keys of its texts
  const char* url = "";
  const char* fields = "";  ///< of a message in JSON, without the texts
};

constexpr Sample SAMPLES[] = {
    {"message", 1, "server.mail.message", "server.mail.message.message"},
    {"present", 2, "server.present.mail", "server.mail.present.message",
     "image#gift!present#2!rsrc/html/info_{lang}.html"},
    {"check", 4, "server.mail.farm", "server.mail.farm.message", "",
     R"({"image": "fair", "url": "rsrc/html/farm_{lang}.html"})"},
    {"mission", 5, "server.mail.mission", "server.mail.mission.message", "type#10!scene#mission!"},
    {"pr", 6, "", "server.mail.pr.message", "pr!image#pr-1!present#1!"},
    {"plainPr", 7, "", "server.mail.plainPr.message", "pr!image#pr-1!"},
    {"browser", 8, "server.mail.browser", "server.mail.browser.message",
     "navigate!present#3!{server}/ykm/static/rsrc/html/cafe_{lang}.html"},
    {"ranking", 9, "server.mail.ranking", "server.mail.ranking.message", "",
     R"({"type": 1, "scene": "ranking"})"},
    {"share", 10, "server.mail.farm", "server.mail.farm.share",
     "type#13!flat#share!fparam#1!image#fair!rsrc/html/farm_{lang}.html"},
    {"review", 12, "server.mail.review", "", "store"},
    {"page", 16, "", "", "direct!rsrc/html/railway_{lang}.html"},
    {"tweet", 18, "server.mail.tweet", "server.mail.tweet.message", "twitter:Yolkmote!"},
    {"install", 20, "server.mail.install", "server.mail.install.message", "",
     R"({"image": "railway", "url": "rsrc/html/railway_{lang}.html", "urlAndroid": "install#{server}/ykm/static/rsrc/html/store_{lang}.html!navigate!rsrc/html/railway_{lang}.html"})"}};

void postSample(Call& call, const Sample& sample) {
  const auto textOf = [&](const std::string& key) {
    return key.empty() ? "" : call.inHisLanguage(key);
  };
  const auto filled = [&](const std::string& text) {
    return StringUtil::replaceAll(text, "{lang}", call.data().locale);
  };
  SystemMailData mail;
  mail.type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail.title = textOf(sample.title);
  mail.message = textOf(sample.message);
  mail.url = filled(sample.url);
  if (const std::string fields = filled(sample.fields); !fields.empty())
    putTextsIntoJson(mail, runtime::parseJson(fields).asMap());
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
  const auto present = valueAt(call.master.identifiedPresentMap, id);
  const auto& claims = call.data().numAcquiredIdentifiedPresentMap;
  const auto times = claims.find(id);
  return present && (times == claims.end() || times->second.at(0) < present->limit);
}

struct HandedOver {
  std::set<int32_t> mails, unshown;
  bool isAtHome = false;
  KEPT(HandedOver, mails, unshown, isAtHome)
};

/// At how many logins each mail was shown that has been told and is still here.
struct Offers {
  IdMap<int32_t> logins;
  KEPT(Offers, logins)
};

/// A mail comes again until it was shown. A present may be declined for now, so one that brings a
/// present comes until that is claimed or has run out. Both wait for logins that have little else
/// to say.
void handOver(Call& call) {
  constexpr size_t ENOUGH = 2;
  HandedOver& handedOver = call.sinceLogin<HandedOver>();
  handedOver.isAtHome = true;
  auto& logins = call.kept<Offers>().logins;
  const auto tell = [&](const Ptr<SystemMailData>& mail) {
    if (!handedOver.mails.insert(mail->uniqueKey).second) return;
    handedOver.unshown.insert(mail->uniqueKey);
    logins.try_emplace(mail->uniqueKey, 0);
    call.tellExtra(mail);
  };
  for (const auto& mail : dialogMails(call)) {
    if (!logins.contains(mail->uniqueKey)) tell(mail);
  }
  for (const auto& mail : dialogMails(call)) {
    if (handedOver.mails.size() < ENOUGH) tell(mail);
  }
}

void leaveHome(Call& call) {
  call.sinceLogin<HandedOver>().isAtHome = false;
}

/// Home asks for cleared missions right behind its mails. Until then a talk of the guide may have
/// taken their place, or the game may have ended. The kitchen asks, too, and shows no mail.
void noteShown(Call& call) {
  constexpr int32_t MOST_LOGINS = 3;
  HandedOver& handedOver = call.sinceLogin<HandedOver>();
  if (!handedOver.isAtHome) return;
  answerShown(call);
  auto& logins = call.kept<Offers>().logins;
  const std::set<int32_t> shown = std::exchange(handedOver.unshown, {});
  for (const int32_t key : shown) ++logins[key];
  std::erase_if(dialogMails(call), [&](const auto& mail) {
    return shown.contains(mail->uniqueKey) &&
           (!isClaimable(call, presentIn(*mail)) || logins[mail->uniqueKey] >= MOST_LOGINS ||
            now() - mail->receivedSecs > UserData::MAX_KEEP_PRESENT_SECS);
  });
  std::erase_if(logins, [&](const auto& entry) {
    return !std::ranges::count(dialogMails(call), entry.first, &SystemMailData::uniqueKey);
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
      postPresent(call, item, call.inHisLanguage("server.present.mail"));
    }
  }
  return Value::List{items, records};
}

}  // namespace

void dialogMailsTopic(Topic& topic) {
  topic.answer(Words::GENERAL_IDENTIFIED_PRESENT, claimPresent);
  topic.before(Words::GENERAL_ENTER_HOME, postWhatIsEarned);
  topic.after(Words::GENERAL_ENTER_HOME, handOver);
  topic.after(Words::GENERAL_ENTER_COOKING, leaveHome);
  topic.after(Words::GENERAL_CHECK_CLEARED_MISSION, noteShown);
  topic.veteran([](Call& call) { call.kept<SampleMails>().posted = std::size(SAMPLES); });
  topic.order("mail", orderMails);
}

}  // namespace yolkmote::server
