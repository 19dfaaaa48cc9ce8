// A friend's room, his page, and the presents for him.

#include "data/compati/Constants.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "data/player/DeliverPoints.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Favours.h"
#include "localserver/rules/Friends.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Points.h"
#include "localserver/rules/Portrait.h"

namespace yolkmote::server {

namespace {

constexpr int32_t FOR_MONEY_TO_EACH = 3, FOR_MONEY_IN_ALL = 10, FOR_VIDEO = 2;

/// What a favour has made of a friendliness.
struct Gain {
  int32_t before = 0, added = 0, shownLevel = 0;
};

/// The game shows the rewards only after a gain, so only then they count as seen.
Gain gainSince(Call& call, int32_t uid, int32_t before) {
  const int32_t added = friendliness(call, uid)->friendly - before;
  return {before, added, added > 0 ? takeShownLevel(call, uid) : sideOf(call, uid).shownLevel};
}

// ---- the room ----------------------------------------------------------------------------------

/// The last room that the player entered.
struct Visit {
  int32_t owner = 0, question = 0;
  KEPT(Visit, owner, question)
};

Ptr<UserRoomInfo> roomOf(Call& call, Call& owner) {
  const auto room = std::make_shared<UserRoomInfo>();
  const Side& side = sideOf(call, uidOf(owner));
  room->placedYolkmoteId = owner.data().placedYolkmoteId;
  room->decorationId = owner.data().decorationId;
  room->kitchenwareMap = owner.data().kitchenwareMap;
  room->questionId = questionFor(call, owner);
  room->friendlyData = friendliness(call, uidOf(owner));
  room->lastFriendlyLevel = side.shownLevel;
  room->friendPresentMoneyParam = {side.moneyGiven, 0, moneyCap(owner)};
  room->assistData = std::make_shared<UserAssistData>();
  room->assistData->num = favoursToday(call).assists;
  return room;
}

Value enterRoom(Call& call) {
  Call* owner = findFriend(call, call.number());
  if (!owner) return nullptr;
  const auto room = roomOf(call, *owner);
  takeShownLevel(call, call.number());
  call.kept<Visit>() = {call.number(), room->questionId};
  return room;
}

Value answerInRoom(Call& call) {
  const Visit& visit = call.kept<Visit>();
  require(visit.question > 0, "nothing was asked");
  if (Call* owner = findFriend(call, visit.owner))
    answerQuestion(call, *owner, visit.question, call.number());
  return Value::List{};
}

Value assistInRoom(Call& call) {
  const int32_t uid = call.number(0);
  const bool isFriend = findFriend(call, uid);
  require(isFriend || uid == call.kept<Visit>().owner, "he is not in that room");
  Call* cook = call.other(uid);
  require(cook, "no such player");
  require(favoursToday(call).assists < call.master.rule->maxAssistPerDay,
          "no assist is left today");
  const int32_t before = friendliness(call, uid)->friendly;
  const int32_t refusal = isFriend ? assist(call, *cook, call.number(1), call.number(2))
                                   : Words::FRIEND_ASSIST_WARN_NOT_COOKING;
  if (refusal) return Value::List{Value::List{refusal}, roomOf(call, *cook)};

  const Gain gain = gainSince(call, uid, before);
  const auto result = std::make_shared<FriendAssistResult>();
  result->userRoomInfo = roomOf(call, *cook);
  result->lastFriendly = gain.before;
  result->addFriendly = gain.added;
  result->lastFriendlyLevel = gain.shownLevel;
  return result;
}

/// [[money], friendliness, [before, added, level shown]]
Value presentMoney(Call& call) {
  const Value::List nothingGiven = {Words::FRIEND_PRESENT_MONEY_WARN_ZERO};
  const int32_t uid = call.number(0);
  Call* receiver = findFriend(call, uid);
  if (!receiver) return nothingGiven;
  const int32_t before = friendliness(call, uid)->friendly;
  const int32_t given = giveMoney(call, *receiver, call.number(1));
  if (given == 0) return nothingGiven;
  const Gain gain = gainSince(call, uid, before);
  return Value::List{Value::List{given}, friendliness(call, uid),
                     Value::List{gain.before, gain.added, gain.shownLevel}};
}

// ---- presents ----------------------------------------------------------------------------------

Value detail(Call& call) {
  Call* other = findFriend(call, call.number());
  if (!other) return nullptr;
  const auto info = std::make_shared<FriendInfo>();
  info->friendlyData = friendliness(call, call.number());
  info->wantedYolkmotes = other->data().wantedYolkmotes;
  info->friendPresentLogDiff = takeUnsentLog(call, *other, YolkmoteConstants::MAX_OTHERS_LOGS);
  info->lastFriendlyLevel = takeShownLevel(call, call.number());
  return info;
}

Value wantingFriends(Call& call) {
  Value::List profiles;
  for (const int32_t uid : friendsOf(call)) {
    Call& other = *call.other(uid);
    if (wants(other, call.number())) profiles.push_back(profileFor(call, uidOf(other)));
  }
  return profiles;
}

/// [for money to this friend, for a video, for money in all]
Value presentsLeft(Call& call) {
  const int32_t hoursLeft = (endOfDay() - now() + HOUR - 1) / HOUR;
  const auto orWait = [&](int32_t left) { return left > 0 ? left : -hoursLeft; };
  const FavoursToday& favours = favoursToday(call);
  require(call.other(call.number()), "no such player");
  const int32_t leftInAll = FOR_MONEY_IN_ALL - favours.presentsForMoney,
                leftForHim = FOR_MONEY_TO_EACH - sideOf(call, call.number()).presentsForMoney;
  return Value::List{orWait(std::min(leftForHim, leftInAll)),
                     orWait(FOR_VIDEO - favours.presentsForVideo), leftInAll};
}

void payWithMoney(Call& call, int32_t uid, bool delivers, FriendPresentResult& result) {
  const RuleDef& rule = *call.master.rule;
  require(rule.friendPresentYp > 0, "money buys no present");
  require(++sideOf(call, uid).presentsForMoney <= FOR_MONEY_TO_EACH &&
              ++favoursToday(call).presentsForMoney <= FOR_MONEY_IN_ALL,
          "no present for money is left today");
  pay(call, money(rule.friendPresentYp));
  if (!delivers) return;
  const int32_t event = rankingEventOf(thisRound()),
                limit = rule.maximumFriendPresentForYPWhileEvent;
  std::vector<int32_t>& given = call.data().numFriendPresentForYPWhileEventMap[event];
  given.resize(1);
  require(++given[0] <= limit || limit <= 0, "no present for money is left in this event");
  result.deliveredEventIds = {event};
}

Value present(Call& call) {
  const int32_t uid = call.number(0), id = call.number(1), type = call.packet.type;
  const bool delivers = call.number(2) != 0;
  Call* receiver = findFriend(call, uid);
  if (!receiver) return Value::List{Words::FRIEND_PRESENT_WARN_NOT_MUTUAL};
  if (!wants(*receiver, id)) return Value::List{Words::FRIEND_PRESENT_WARN_NOT_WANTED};
  if (delivers && !rankingCounts(call)) return Words::FAIL_RANKING_INVALID;

  const auto result = std::make_shared<FriendPresentResult>();
  if (type == Words::GENERAL_PRESENT_TO_FRIEND_AT_YP) {
    payWithMoney(call, uid, delivers, *result);
  } else if (type == Words::GENERAL_PRESENT_TO_FRIEND_AT_FREE) {
    require(++favoursToday(call).presentsForVideo <= FOR_VIDEO,
            "no present for a video is left today");
  } else if (call.master.rule->friendPresentCost > 0) {
    pay(call, metal(call.master.rule->friendPresentCost));
  }
  const int32_t before = friendliness(call, uid)->friendly;
  giveCreature(call, *receiver, id);
  const auto points =
      deliverPoints(call.master, rankingOf(thisRound()), receiver->data().area, id, true);
  if (delivers && points > 0) addPoints(call, *points);

  const Gain gain = gainSince(call, uid, before);
  result->friendlyData = friendliness(call, uid);
  result->consumedYolkmote = call.data().yolkmoteMap.at(id);
  result->lastFriendly = gain.before;
  result->addFriendly = gain.added;
  result->lastFriendlyLevel = gain.shownLevel;
  result->friendPresentLogDiff = takeUnsentLog(call, *receiver, YolkmoteConstants::MAX_OTHERS_LOGS);
  return result;
}

}  // namespace

void visitsTopic(Topic& topic) {
  topic.answer(Words::FRIEND_ENTER_ROOM, enterRoom);
  topic.answer(Words::FRIEND_ANSWER_QUESTION, answerInRoom);
  topic.answer(Words::FRIEND_ASSIST, assistInRoom);
  topic.answer(Words::GENERAL_PRESENT_MONEY_TO_FRIEND, presentMoney);
  topic.fill(Words::HOME_GET_INFO, 1, [](Call& call) -> Value { return tellAnswer(call); });

  topic.answer(Words::GENERAL_FRIEND_DETAIL, detail);
  topic.answer(Words::GENERAL_GET_WANTED_FRIENDS, wantingFriends);
  topic.answer(Words::GENERAL_CHECK_YOLKO_PRESENT, presentsLeft);
  for (const int32_t type :
       {Words::GENERAL_PRESENT_TO_FRIEND, Words::GENERAL_PRESENT_TO_FRIEND_AT_FREE,
        Words::GENERAL_PRESENT_TO_FRIEND_AT_YP}) {
    topic.answer(type, present);
  }
}

}  // namespace yolkmote::server
