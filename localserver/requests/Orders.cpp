// The orders that set a player's scene.

#include "localserver/Topic.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/NewPlayer.h"
#include "localserver/rules/Progress.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

using Flags = NoticeFlagData;

void orderStep(Call& call) {
  if (call.number() >= Flags::PROGRESS_YOLKMOTE_GREETING) fillInForm(call);
  advanceTutorial(call, call.number());
  openWhatIsEarned(call);
}

void orderRank(Call& call) {
  setRank(call, call.number());
  openWhatIsEarned(call);
}

void orderAllNotices(Call& call) {
  for (int32_t notice = 0; notice <= Flags::NOTICE_DECO_GUIDE; ++notice) {
    setNoticeState(call, notice, call.number());
  }
}

ItemParam orderedItem(Call& call) {
  return {call.number(0), call.number(1), call.number(2)};
}

/// No extra tells of metal or bought money: those are ordered before the login.
void tellOrderedItem(Call& call, const ItemParam& item) {
  static const IdMap<Part> PARTS = {
      {ItemParam::KIND_MONEY, Part::FREE_MONEY},      {ItemParam::KIND_RECIPE, Part::CREATURE},
      {ItemParam::KIND_YOLKMOTE, Part::CREATURE},     {ItemParam::KIND_USEFUL, Part::USEFUL},
      {ItemParam::KIND_DECORATION, Part::DECORATION}, {ItemParam::KIND_UTENSIL, Part::UTENSIL},
      {ItemParam::KIND_STAMP, Part::STAMP},           {ItemParam::KIND_AVATAR, Part::AVATAR}};
  if (PARTS.contains(item.kind)) changed(call, PARTS.at(item.kind), item.id);
}

void orderGift(Call& call) {
  grant(call, orderedItem(call));
  tellOrderedItem(call, orderedItem(call));
}

void orderStock(Call& call) {
  const ItemParam item = orderedItem(call);
  pay(call, {item.kind, item.id, held(call, item.kind, item.id)});
  orderGift(call);
}

void orderPresent(Call& call) {
  postPresent(call, orderedItem(call), call.inHisLanguage("server.present"));
}

void orderChance(World&, const std::string& text) {
  for (const std::string& draw : StringUtil::split(text, ',')) {
    const auto nameAndValue = StringUtil::split(draw, ':');
    fixDraw(nameAndValue.at(0), runtime::toInt(nameAndValue.at(1)));
  }
}

}  // namespace

void ordersTopic(Topic& topic) {
  topic.order("veteran", makeVeteran);
  topic.order("everything", giveEverything);
  topic.order("step", orderStep);           // N
  topic.order("rank", orderRank);           // N
  topic.order("notices", orderAllNotices);  // STATE
  topic.order("notice", [](Call& call) { setNoticeState(call, call.number(0), call.number(1)); });
  topic.order("give", orderGift);        // KIND,ID,NUM more
  topic.order("hold", orderStock);       // KIND,ID,NUM exactly, of what is counted
  topic.order("present", orderPresent);  // KIND,ID,NUM into the box
  topic.order("chance", orderChance);    // NAME:VALUE,...
}

}  // namespace yolkmote::server
