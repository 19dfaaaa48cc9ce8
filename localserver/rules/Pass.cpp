#include "localserver/rules/Pass.h"

#include "data/compati/ItemParam.h"
#include "data/compati/ShopDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Mails.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

constexpr int32_t PASS_NOTICE_SECS = 3 * DAY;
/// So that the game, which works the end out by itself, is never the later one.
constexpr int32_t PASS_MARGIN_SECS = 10;

struct Pass {
  int32_t id = 0;
  int32_t lastDay = 0;     ///< up to which the days' items are posted
  int32_t daysPosted = 0;  ///< below 0 for the days of a pass that was added to a running one
  KEPT(Pass, id, lastDay, daysPosted)
};

const MonthlyPremiumBonusDef& definitionOf(Call& call, const Pass& pass) {
  const auto& all = call.master.monthlyPremiumBonusTable;
  return all.contains(pass.id) ? *all.at(pass.id) : *all.begin()->second;
}

void postDays(Call& call, const MonthlyPremiumBonusDef& def, int32_t days) {
  for (const auto& item : orEmpty(def.bonusItems)) {
    postPresent(call, {item->kind, item->id, item->num * days},
                call.inHisLanguage("server.present.pass"));
  }
}

void endPass(Call& call, int32_t id) {
  UserData& data = call.data();
  data.finishMonthlyPremiumBonusTimeSec = 0;
  data.noticeMonthlyPremiumBonusTimeSec = now() + PASS_NOTICE_SECS;
  call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, 0);
  call.tell(Words::RESPONSE_EXTRA_NOTICE_PREMIUM, data.noticeMonthlyPremiumBonusTimeSec);
  SystemMailData mail;
  mail.type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail.url = StringUtil::format("premium#%1!", id);
  post(call, mail);
}

}  // namespace

void beginPass(Call& call, int32_t id) {
  servePass(call);
  const int32_t days = call.master.monthlyPremiumBonusTable.at(id)->validDays;
  Pass& pass = call.kept<Pass>();
  int32_t& end = call.data().finishMonthlyPremiumBonusTimeSec;
  if (end > 0) {
    pass.daysPosted -= days;
  } else {
    pass = {.lastDay = today() - 1};
    end = now() - PASS_MARGIN_SECS;
  }
  pass.id = id;
  end += days * DAY;
  call.data().noticeMonthlyPremiumBonusTimeSec = 0;
  call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, end);
  // The old one's end is no news any more.
  std::erase_if(dialogMails(call),
                [](const auto& mail) { return mail->url.starts_with("premium#"); });
  servePass(call);
}

void servePass(Call& call) {
  int32_t& end = call.data().finishMonthlyPremiumBonusTimeSec;
  if (end <= 0 || call.master.monthlyPremiumBonusTable.empty()) return;
  Pass& pass = call.kept<Pass>();
  const MonthlyPremiumBonusDef& def = definitionOf(call, pass);
  const int32_t left = def.validDays - pass.daysPosted;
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
    postDays(call, def, days);
    pass.daysPosted += days;
    pass.lastDay = today();
  }
  if (isOver) endPass(call, def.id);
}

}  // namespace yolkmote::server
