#include "localserver/rules/Pass.h"

#include "data/compati/ItemParam.h"
#include "data/compati/ShopDefs.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Mails.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

constexpr int32_t PASS_NOTICE_SECS = 3 * DAY;
/// So that the game, which works the end out by itself, is never the later one.
constexpr int32_t PASS_MARGIN_SECS = 10;

struct Pass {
  int32_t id = 0;                     ///< all that an earlier server kept of the terms
  int32_t lastDay = 0;                ///< up to which the days' items are posted
  int32_t daysPosted = 0;             ///< below 0 where an earlier server made a running one longer
  Ptr<MonthlyPremiumBonusDef> terms;  ///< as he bought it
  std::vector<Ptr<MonthlyPremiumBonusDef>> later;  ///< bought meanwhile, for the days behind it
  KEPT(Pass, id, lastDay, daysPosted, terms, later)
};

/// Without terms when nobody knows them any more.
Pass& passOf(Call& call) {
  Pass& pass = call.kept<Pass>();
  if (!pass.terms)
    pass.terms = valueAt(call.world.masterData.issued().monthlyPremiumBonusTable, pass.id);
  return pass;
}

int32_t daysLeftOf(const Pass& pass) {
  int32_t days = std::max(pass.terms->validDays - pass.daysPosted, 0);
  for (const auto& each : pass.later) days += each->validDays;
  return days;
}

void postDays(Call& call, Pass& pass, int32_t days) {
  while (days > 0) {
    if (pass.daysPosted >= pass.terms->validDays) {
      pass.terms = pass.later.front();
      pass.later.erase(pass.later.begin());
      pass.daysPosted = 0;
    }
    const int32_t part = std::min(days, pass.terms->validDays - pass.daysPosted);
    for (const auto& item : orEmpty(pass.terms->bonusItems)) {
      postPresent(call, {item->kind, item->id, item->num * part},
                  call.inHisLanguage("server.present.pass"));
    }
    pass.daysPosted += part;
    days -= part;
  }
}

void endPass(Call& call, int32_t id) {
  UserData& data = call.data();
  data.finishMonthlyPremiumBonusTimeSec = 0;
  data.noticeMonthlyPremiumBonusTimeSec = now() + PASS_NOTICE_SECS;
  tellPass(call);
  SystemMailData mail;
  mail.type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail.url = StringUtil::format("premium#%1!", id);
  post(call, mail);
}

}  // namespace

void tellPass(Call& call) {
  const UserData& data = call.data();
  call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, data.finishMonthlyPremiumBonusTimeSec);
  call.tell(Words::RESPONSE_EXTRA_NOTICE_PREMIUM, data.noticeMonthlyPremiumBonusTimeSec);
}

void beginPass(Call& call, const Ptr<MonthlyPremiumBonusDef>& terms) {
  servePass(call);
  Pass& pass = passOf(call);
  int32_t& end = call.data().finishMonthlyPremiumBonusTimeSec;
  if (end > 0 && pass.terms) {
    pass.later.push_back(terms);
  } else {
    pass = {.lastDay = today() - 1, .terms = terms};
    end = now() - PASS_MARGIN_SECS;
  }
  end += terms->validDays * DAY;
  call.data().noticeMonthlyPremiumBonusTimeSec = 0;
  call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, end);
  // The old one's end is no news any more.
  std::erase_if(dialogMails(call),
                [](const auto& mail) { return mail->url.starts_with("premium#"); });
  servePass(call);
}

void servePass(Call& call) {
  int32_t& end = call.data().finishMonthlyPremiumBonusTimeSec;
  if (end <= 0) return;
  Pass& pass = passOf(call);
  if (!pass.terms) return;
  const int32_t left = daysLeftOf(pass);
  // The clock may have been put back.
  pass.lastDay = std::min(pass.lastDay, today());
  const int32_t before = end;
  keepWithin(end, (left + 2) * DAY);  // it may have begun later in its day than it is now
  if (end != before) call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, end);
  // An earlier server noted the last day only once it had posted one. The end tells it.
  if (pass.daysPosted == 0) {
    const int32_t dayBefore = (end + PASS_MARGIN_SECS) / DAY - left - 1;
    pass.lastDay = std::max(pass.lastDay, std::min(today() - 1, dayBefore));
  }
  const bool isOver = end <= now();
  const int32_t days = isOver ? left : std::min(today() - pass.lastDay, left);
  if (days > 0) {
    postDays(call, pass, days);
    pass.lastDay = today();
  }
  if (isOver) endPass(call, pass.terms->id);
}

}  // namespace yolkmote::server
