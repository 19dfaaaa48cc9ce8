// What opens when, and the orders that set a player's scene.
#include "localserver/rules/Progress.h"
#include "localserver/Topic.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/NewPlayer.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

using Flags = NoticeFlagData;

Value finishNotice(Call& call) {
  setNoticeState(call, call.number(), Flags::FLAG_DONE);
  return nullptr;
}

template <int32_t NOTICE>
void raise(Call& call) {
  raiseNotice(call, NOTICE);
}

// ---- orders --------------------------------------------------------------------------------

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
  postPresent(call, orderedItem(call),
              call.inHisLanguage("プレゼントです。", "A present for you."));
}

void orderChance(World&, const std::string& text) {
  for (const std::string& draw : StringUtil::split(text, ',')) {
    const auto nameAndValue = StringUtil::split(draw, ':');
    fixDraw(nameAndValue.at(0), runtime::toInt(nameAndValue.at(1)));
  }
}

}  // namespace

void progressTopic(Topic& topic) {
  topic.answer(Words::PACKET_DONE_NOTICE_GUIDE, finishNotice);
  topic.after(Words::GENERAL_ENTER_SHOP, raise<Flags::NOTICE_FIRST_SHOPPING>);
  topic.after(Words::GENERAL_ENTER_COLLECTION, raise<Flags::NOTICE_FIRST_PICTURE_BOOK>);
  topic.after(Words::GENERAL_ENTER_DECORATION, raise<Flags::NOTICE_ROOM_DECORATION>);
  topic.after(Words::GENERAL_ENTER_HOME, raiseHomeNotice);
  topic.after(Words::PACKET_FINISHED_TUTORIAL_GUIDE, raiseHomeNotice);
  topic.afterEach(openWhatIsEarned);

  topic.order("veteran", makeVeteran);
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
