/*
 * Carries out what one player does for another: giving money or a creature, assisting a dish,
 * answering a question. Each function takes the calls of both players and changes both records, so
 * that the receiver finds a mail, a deed or an answer when he looks. Limits for a day rest on
 * sideOf, which counts for one pair, and on favoursToday, which counts for one player; both start
 * over by themselves on a new day. Refusals come before the first change, so a refused favour
 * leaves no half of itself behind.
 */
#include "localserver/rules/Favours.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "data/compati/YolkmoteDefs.h"
#include "data/player/Assists.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Friends.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

constexpr int32_t FRIENDLY_BY_PRESENT = 30, TOUCHES_FOR_FRIENDLY = 10;
/// Older answers are dropped: home tells one at a time.
constexpr size_t MOST_ANSWERS = 5;

// An answer moves from the unheard ones to the told one, and is dropped from there once it was
// shown.
struct Answers {
  std::vector<Ptr<QuestionInfo>> unheard;
  Ptr<QuestionInfo> told;  ///< and not shown yet
  KEPT(Answers, unheard, told)
};

void postFromFriend(Call& giver, Call& receiver, const ItemParam& item,
                    const std::string& message) {
  SystemMailData mail;
  mail.type = SystemMailData::TYPE_PRESENT_TO_FRIEND;
  mail.senderEncodedUid = uidOf(giver);
  mail.item = shared(item);
  mail.message = message;
  post(receiver, std::move(mail));
}

/// All that he gives in one day lies in one mail.
void postMoney(Call& giver, Call& receiver, int32_t amount) {
  // Sender, day and kind must all match. Dividing by DAY turns the time of receipt into a day's
  // number, comparable with today().
  const auto isTodays = [&](const auto& mail) {
    return mail->senderEncodedUid == uidOf(giver) && mail->receivedSecs / DAY == today() &&
           mail->item->kind == ItemParam::KIND_MONEY;
  };
  const Mails& mails = box(receiver);
  // A mail of 300 becomes one of 350 when 50 more are given. If the receiver has removed today's
  // mail, a new one is posted.
  if (const auto known = std::ranges::find_if(mails, isTodays); known != mails.end()) {
    (*known)->item = shared(money((*known)->item->num + amount));
    // This way does without post, so the change to the box is marked here.
    receiver.world.goodsMoved = true;
    return;
  }
  postFromFriend(giver, receiver, money(amount), receiver.inHisLanguage("server.present.visit"));
}

/// All that he gives until the receiver comes home is one deed.
void noteMoney(Call& giver, Call& receiver, int32_t amount) {
  auto& deeds = receiver.kept<FriendsDeeds>().money;
  auto known = std::ranges::find(deeds, uidOf(giver), &UserPresentMoneyData::encodedUid);
  if (known == deeds.end()) {
    // The number is taken from the size after the insertion, so the first deed has 1.
    known = deeds.insert(known, std::make_shared<UserPresentMoneyData>());
    (*known)->pid = static_cast<double>(deeds.size());
    (*known)->encodedUid = uidOf(giver);
  }
  (*known)->money += amount;
  (*known)->presentTimeSecs = now();
}

void append(MaybeList<int32_t>& list, int32_t element) {
  (list ? *list : list.emplace()).push_back(element);
}

}  // namespace

FavoursToday& favoursToday(Call& call) {
  FavoursToday& favours = call.kept<FavoursToday>();
  // Only the day is given, so all counts fall back to 0. Callers get a reference and count up in
  // it directly.
  if (favours.day != today()) favours = {today()};
  return favours;
}

int32_t moneyCap(Call& receiver) {
  // A receiver of rank 12 with 50 per rank can get 600 a day from one giver.
  return receiver.data().rank * receiver.master.rule->maxFriendPresentMoneyPerRank;
}

int32_t giveMoney(Call& giver, Call& receiver, int32_t amount) {
  // What this giver has given this receiver today. With a cap of 600 and 580 given, 50 are cut to
  // 20; at the cap nothing is posted or noted. A rank of 0 makes the cap 0 and so ends here,
  // before the division by the step below.
  int32_t& given = sideOf(giver, uidOf(receiver)).moneyGiven;
  amount = std::min(amount, moneyCap(receiver) - given);
  if (amount <= 0) return 0;
  // A touch gives as much as the receiver's rank; the day's touches add up over several visits.
  const int32_t step = receiver.data().rank * TOUCHES_FOR_FRIENDLY;
  // Counts the full steps crossed by this gift, not those within it. At rank 12 a step is 120:
  // going from 100 to 150 crosses one, though 50 alone would not. The old total is needed for
  // this, so it is raised only afterwards.
  const int32_t friendly = (given + amount) / step - given / step;
  given += amount;

  postMoney(giver, receiver, amount);
  noteMoney(giver, receiver, amount);
  addFriendliness(giver, receiver, friendly);
  return amount;
}

bool wants(Call& call, int32_t creatureId) {
  // An id of 0 or less is never wanted, even if a slot of the list holds that number.
  return creatureId > 0 &&
         std::ranges::any_of(orEmpty(call.data().wantedYolkmotes),
                             [&](const auto& slot) { return slot->id == creatureId; });
}

void giveCreature(Call& giver, Call& receiver, int32_t creatureId) {
  // Paid for first: if the giver holds none, this refuses before anything is posted or logged.
  pay(giver, creature(creatureId));
  postFromFriend(giver, receiver, creature(creatureId),
                 SystemMailData::MSG_PREFIX_USER_PRESENT + giver.data().playerName);
  logPresent(receiver, giver, creatureId);
  addFriendliness(giver, receiver, FRIENDLY_BY_PRESENT);
}

int32_t whyNotAssistable(const Ptr<KitchenwareData>& slot) {
  if (!slot || !slot->isCooking()) return Words::FRIEND_ASSIST_WARN_NOT_COOKING;
  // The dish is done only below 0. At exactly 0 it still counts as cooking and can be assisted.
  return slot->restTimeSecs < 0 ? Words::FRIEND_ASSIST_WARN_COMPLETED : 0;
}

std::vector<int32_t> helpfulItems(const GameDef& master, const KitchenwareData& slot) {
  std::vector<int32_t> ids;
  for (const auto& [id, def] : master.usefulMap) {
    if (canAssist(*def, slot)) ids.push_back(id);
  }
  return ids;
}

// A refusal that the game can show is returned as a code, while an item that can't assist at all
// fails the call. The item is paid last of the checks, and only then does the cook's slot change.
int32_t assist(Call& helper, Call& cook, int32_t type, int32_t usefulId) {
  const auto slot = valueAt(cook.data().kitchenwareMap, type);
  if (const int32_t refusal = whyNotAssistable(slot)) return refusal;
  // One useful item helps a dish once, whoever brought it.
  if (slot->existsUsefulIdInAssist(usefulId)) return Words::FRIEND_ASSIST_WARN_EXISTS_USEFUL;
  const auto def = valueAt(helper.master.usefulMap, usefulId);
  require(def && def->assistAbilities, "the item can't assist");
  pay(helper, useful(usefulId));
  // Both lists grow together: the same index in them names the item and its helper.
  append(slot->assistUsefulIds, usefulId);
  append(slot->assistEncodedUids, uidOf(helper));
  changed(cook, Part::SLOT, type);
  ++favoursToday(helper).assists;
  count(helper, Deed::ASSISTED);

  auto& deeds = cook.kept<FriendsDeeds>().assists;
  const auto deed = std::make_shared<AssistInfo>();
  deed->encodedUid = uidOf(helper);
  deed->aid = static_cast<double>(deeds.size() + 1);
  deed->kitchenwareType = type;
  deed->yolkmoteId = slot->yolkmoteId;
  // A moment, not a duration: with 600 seconds left at 1000 it is 1600. It is not adjusted if the
  // dish is hurried later.
  deed->finishTimeSecs = now() + slot->restTimeSecs;
  deed->usefulId = usefulId;
  deed->assistTimeSecs = now();
  deeds.push_back(deed);
  addFriendliness(helper, cook, assistFriendliness(*def, *helper.master.rule));
  return 0;
}

int32_t questionFor(Call& visitor, Call& owner) {
  const auto& questions = owner.master.questionMap;
  if (questions.empty() || sideOf(visitor, uidOf(owner)).answered) return 0;
  // The same question stays all day, and the next day brings the following one. On day 100 an
  // owner with id 7 and five questions comes to 107 % 5 = 2, the third question. The check for an
  // empty map above also keeps this from dividing by 0.
  return std::next(questions.begin(), (today() + uidOf(owner)) % std::ssize(questions))->first;
}

void answerQuestion(Call& visitor, Call& owner, int32_t questionId, int32_t choice) {
  const auto question = valueAt(owner.master.questionMap, questionId);
  require(question && choice >= 0 && choice < std::ssize(orEmpty(question->params)),
          "no such answer");
  // Only the first answer of the day to this owner counts. Later ones are dropped without an
  // error.
  if (std::exchange(sideOf(visitor, uidOf(owner)).answered, true)) return;
  const auto answer = std::make_shared<QuestionInfo>();
  portray(visitor, *answer);
  answer->friendName = visitor.data().playerName;
  answer->questionId = questionId;
  answer->choiceIndex = choice;
  auto& unheard = owner.kept<Answers>().unheard;
  unheard.push_back(answer);
  // With five waiting, a sixth pushes out the oldest. The one being told is held apart and doesn't
  // count.
  if (unheard.size() > MOST_ANSWERS) unheard.erase(unheard.begin());
}

Ptr<QuestionInfo> tellAnswer(Call& owner) {
  auto& [unheard, told] = owner.kept<Answers>();
  // A new answer is taken only while none is being told, so repeated calls give the same one until
  // answerShown clears it.
  if (!told && !unheard.empty()) {
    told = unheard.front();
    unheard.erase(unheard.begin());
  }
  return told;
}

void answerShown(Call& owner) {
  owner.kept<Answers>().told = nullptr;
}

}  // namespace yolkmote::server
