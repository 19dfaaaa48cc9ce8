#include "localserver/rules/Pass.h"

#include "data/compati/ShopDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Mails.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

constexpr int32_t PASS_NOTICE_SECS = 3 * DAY;

struct Pass {
  int32_t id = 0, lastDay = 0, daysPosted = 0;
  KEPT(Pass, id, lastDay, daysPosted)
};

void endPass(Call& call, int32_t id) {
  UserData& data = call.data();
  data.finishMonthlyPremiumBonusTimeSec = 0;
  data.noticeMonthlyPremiumBonusTimeSec = now() + PASS_NOTICE_SECS;
  call.kept<Pass>().daysPosted = 0;
  call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, 0);
  call.tell(Words::RESPONSE_EXTRA_NOTICE_PREMIUM, data.noticeMonthlyPremiumBonusTimeSec);
  SystemMailData mail;
  mail.type = SystemMailData::TYPE_DIALOG_MESSAGE;
  mail.url = StringUtil::format("premium#%1!", id);
  post(call, mail);
}

}  // namespace

void beginPass(Call& call, int32_t id) {
  UserData& data = call.data();
  const int32_t days = call.master.monthlyPremiumBonusTable.at(id)->validDays;
  Pass& pass = call.kept<Pass>();
  int32_t& end = data.finishMonthlyPremiumBonusTimeSec;
  pass.id = id;
  pass.daysPosted = end > now() ? pass.daysPosted - days : 0;
  end = std::max(end, now() - PASS_MARGIN_SECS) + days * DAY;
  data.noticeMonthlyPremiumBonusTimeSec = 0;
  call.tell(Words::RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS, end);
}

void servePass(Call& call) {
  const int32_t end = call.data().finishMonthlyPremiumBonusTimeSec;
  const auto& passes = call.master.monthlyPremiumBonusTable;
  if (end <= 0 || passes.empty()) return;
  Pass& pass = call.kept<Pass>();
  // One that came as a present was not noted.
  const auto def = passes.contains(pass.id) ? passes.at(pass.id) : passes.begin()->second;
  if (end <= now()) return endPass(call, def->id);
  if (pass.daysPosted >= def->validDays || std::exchange(pass.lastDay, today()) == today()) return;
  ++pass.daysPosted;
  for (const auto& item : orEmpty(def->bonusItems))
    postPresent(call, *item, call.inHisLanguage("まいにちパックです。", "From your daily pack."));
}

}  // namespace yolkmote::server
