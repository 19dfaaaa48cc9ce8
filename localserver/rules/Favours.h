#pragma once

#include "data/compati/Friends.h"
#include "localserver/Call.h"

/// What a player does for a friend. Each tells the friend, and raises their friendliness.
namespace yolkmote::server {

/// Of one player, towards all his friends.
struct FavoursToday {
  int32_t day = 0;
  int32_t assists = 0, presentsForVideo = 0, presentsForMoney = 0;
  KEPT(FavoursToday, day, assists, presentsForVideo, presentsForMoney)
};
FavoursToday& favoursToday(Call& call);

/// What touches in the friend's room can give him in a day.
int32_t moneyCap(Call& receiver);
/// Cut to what the day has left; answers how much that was. It costs the giver nothing.
int32_t giveMoney(Call& giver, Call& receiver, int32_t amount);

bool wants(Call& call, int32_t creatureId);
/// Refuses when the giver holds none.
void giveCreature(Call& giver, Call& receiver, int32_t creatureId);

/// 0 while the slot cooks, else a refusal of FRIEND_ASSIST.
int32_t whyNotAssistable(const Ptr<KitchenwareData>& slot);
/// The useful items that would still help that slot towards its target.
std::vector<int32_t> helpfulItems(const GameDef& master, const KitchenwareData& slot);
/// Answers 0 or a refusal of FRIEND_ASSIST. Refuses when the helper lacks the item.
int32_t assist(Call& helper, Call& cook, int32_t type, int32_t usefulId);

/// What the owner's creature asks the visitor today; 0 once he has answered.
int32_t questionFor(Call& visitor, Call& owner);
void answerQuestion(Call& visitor, Call& owner, int32_t questionId, int32_t choice);
/// The oldest answer that the owner has not heard, or null. It is told again until it was shown.
Ptr<QuestionInfo> tellAnswer(Call& owner);
void answerShown(Call& owner);

}  // namespace yolkmote::server
