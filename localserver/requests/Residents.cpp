// What the residents do for a player, by the clock, whenever a request of his comes.

#include "localserver/rules/Residents.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Favours.h"
#include "localserver/rules/Friends.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

constexpr int32_t SECONDS_TO_APPROVE = 5, SECONDS_TO_FIRST_VISIT = 2 * MINUTE;

/// The days on which a resident last did each for the player.
struct LastDays {
  int32_t room = 0, present = 0, assist = 0;
  KEPT(LastDays, room, present, assist)
};

struct Neighbourhood {
  bool wasAsked = false;
  IdMap<LastDays> byFriend;
  KEPT(Neighbourhood, wasAsked, byFriend)
};

/// Tops up what a resident is about to give away.
void stock(Call& giver, const ItemParam& item) {
  if (!canPay(giver, item)) grant(giver, item);
}

void playInRoom(Call& visitor, Call& owner) {
  giveMoney(visitor, owner, owner.data().rank * draw("residentTouches", 10, 40));
  if (const int32_t id = questionFor(visitor, owner)) {
    const auto choices =
        static_cast<int32_t>(orEmpty(owner.master.questionMap.at(id)->params).size());
    answerQuestion(visitor, owner, id, draw("residentAnswer", 0, choices - 1));
  }
}

void bringCreature(Call& giver, Call& receiver, int32_t id) {
  stock(giver, creature(id));
  giveCreature(giver, receiver, id);
}

int32_t helpWith(Call& helper, Call& cook, int32_t type, int32_t usefulId) {
  stock(helper, useful(usefulId));
  return assist(helper, cook, type, usefulId);
}

/// Each waits, within its day, until there is something to do. The resident is read only then.
void doFavours(Call& call, int32_t uid) {
  LastDays& last = call.kept<Neighbourhood>().byFriend[uid];
  if (std::exchange(last.room, today()) != today()) playInRoom(*call.other(uid), call);

  std::vector<int32_t> wanted;
  for (const auto& slot : orEmpty(call.data().wantedYolkmotes)) {
    if (slot->id > 0 && hasRoom(call, creature(slot->id))) wanted.push_back(slot->id);
  }
  if (!wanted.empty() && std::exchange(last.present, today()) != today())
    bringCreature(*call.other(uid), call, pick("residentPresent", wanted));

  for (const auto& [type, slot] : call.data().kitchenwareMap) {
    if (whyNotAssistable(slot) || !orEmpty(slot->assistUsefulIds).empty()) continue;
    const std::vector<int32_t> items = helpfulItems(call.master, *slot);
    if (!items.empty() && std::exchange(last.assist, today()) != today())
      helpWith(*call.other(uid), call, type, pick("residentAssist", items));
  }
}

void askNewcomer(Call& call) {
  if (std::exchange(call.kept<Neighbourhood>().wasAsked, true)) return;
  const auto first = std::ranges::find(RESIDENTS, Resident::ASKS_FIRST, &Resident::manner);
  Call& asker = resident(call.world, first - RESIDENTS.begin());
  // Past the limit of open requests: he asks everybody.
  if (followState(call, uidOf(asker)) == UserProfileData::FOLLOWSTATE_NONE)
    sideOf(asker, uidOf(call)).followsSince = now();
}

/// The friend scene learns its lists when it opens: whoever answers meanwhile would be counted, but
/// not listed. So nobody answers to what is sent from there.
bool maySendAmongFriends(int32_t request) {
  constexpr int32_t GENERAL[] = {
      Words::GENERAL_PING,
      Words::GENERAL_FRIEND_REQUEST_FOLLOW,
      Words::GENERAL_FRIEND_REMOVE_FOLLOW,
      Words::GENERAL_FRIEND_DETAIL,
      Words::GENERAL_PRESENT_TO_FRIEND,
      Words::GENERAL_PRESENT_TO_FRIEND_AT_FREE,
      Words::GENERAL_PRESENT_TO_FRIEND_AT_YP,
      Words::GENERAL_PRESENT_MONEY_TO_FRIEND,
  };
  return request >> 24 == Words::TAG_FRIEND || std::ranges::count(GENERAL, request) > 0;
}

void act(Call& call) {
  if (maySendAmongFriends(call.packet.type) || !hasFeature(call, FeatureDef::TYPE_FRIEND)) return;
  askNewcomer(call);
  const auto waited = [&](int32_t uid) {
    int32_t& since = sideOf(call, uid).followsSince;
    keepWithin(since, 0);
    return now() - since;
  };
  for (const int32_t uid : inState(call, UserProfileData::FOLLOWSTATE_FOLLOW)) {
    const auto index = residentIndex(call.world, uid);
    if (index && RESIDENTS[*index].manner != Resident::SILENT && waited(uid) >= SECONDS_TO_APPROVE)
      follow(*call.other(uid), call);
  }
  for (const int32_t uid : friendsOf(call)) {
    if (residentIndex(call.world, uid) && waited(uid) >= SECONDS_TO_FIRST_VISIT)
      doFavours(call, uid);
  }
}

// ---- orders: each begins with a resident's place in the table, or any player's public id -------

Call& named(Call& call) {
  Call* other = call.other(call.number());
  return other ? *other : resident(call.world, call.number());
}

/// Makes them friends unless they are, and answers the friend.
Call& befriended(Call& call) {
  Call& other = named(call);
  follow(other, call);
  follow(call, other);
  require(findFriend(call, uidOf(other)), "they can't be friends");
  return other;
}

}  // namespace

void residentsTopic(Topic& topic) {
  topic.beforeEach(act);
  topic.countdown([](Call& call, int32_t) { keepHouse(call); });

  topic.order("want", [](Call& call) {
    call.data().wantedYolkmotes.value().at(call.number(0))->id = call.number(1);
  });
  topic.order("friend", [](Call& call) { befriended(call); });
  topic.order("unfriend", [](Call& call) { unfollow(call, uidOf(named(call))); });
  topic.order("friendly",
              [](Call& call) { addFriendliness(call, befriended(call), call.number(1)); });
  topic.order("visited", [](Call& call) { playInRoom(befriended(call), call); });
  topic.order("given", [](Call& call) { bringCreature(befriended(call), call, call.number(1)); });
  topic.order("assisted", [](Call& call) {
    require(helpWith(befriended(call), call, call.number(1), call.number(2)) == 0,
            "the assist was refused");
  });
}

}  // namespace yolkmote::server
