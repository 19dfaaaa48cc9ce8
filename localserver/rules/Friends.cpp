/*
 * Keeps who follows whom and how friendly two players are. Each two share one record in the world,
 * filed under the lower id and then the higher one, with a side for each of them. The follow state
 * isn't stored but derived from both sides, and friends are those who follow each other.
 * Friendliness belongs to the pair and outlasts an end of the friendship, while a side also holds
 * the counts of the day.
 */
#include "localserver/rules/Friends.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Residents.h"

namespace yolkmote::server {

namespace {

using Profile = UserProfileData;

// The first limits the unanswered requests that a player can receive, the second those he can have
// open himself.
constexpr int32_t MOST_WAITING = 20, MOST_ASKED = 10;

struct Pair {
  Side lower, higher;  ///< by public id
  int32_t friendly = 0;
  KEPT(Pair, lower, higher, friendly)
};

struct Pairs {
  IdMap<IdMap<Pair>> byIds;  ///< the lower one first
  KEPT(Pairs, byIds)
};

Pair& pairOf(Call& call, int32_t otherUid) {
  const int32_t own = uidOf(call);
  // Players 5 and 9 both arrive at byIds[5][9]. The entry is made if it is missing, so mere
  // questions about the state go through followState, which adds nothing.
  return call.world.kept<Pairs>().byIds[std::min(own, otherUid)][std::max(own, otherUid)];
}

int8_t stateIn(const Pair& pair, bool isLower) {
  // A time other than 0 means that this side follows. Seen from the other player the two bits
  // swap.
  const Side &own = isLower ? pair.lower : pair.higher, &other = isLower ? pair.higher : pair.lower;
  return static_cast<int8_t>((own.followsSince ? Profile::FOLLOWSTATE_FOLLOW : 0) |
                             (other.followsSince ? Profile::FOLLOWSTATE_FOLLOWER : 0));
}

bool isFull(Call& call) {
  // Extensions that the player has bought or won raise the limit by a fixed value each. The
  // acquaintances take up room beside the real friends.
  const int32_t limit = UserData::DEFAULT_MAX_FRIENDS +
                        call.data().numFriendsExtension * call.master.rule->friendsExtensionValue;
  return countOf(call, Profile::FOLLOWSTATE_FOLLOW_MUTUAL) + call.kept<Acquaintances>().friends >=
         limit;
}

/// Newer master data may have none.
const FriendlyDef& levelsIn(const GameDef& master) {
  // Static, because a reference to it is handed out. Without levels and borders, friendliness
  // neither rises nor earns rewards.
  static const FriendlyDef none;
  return master.friendly ? *master.friendly : none;
}

int32_t levelOf(const GameDef& master, int32_t friendly) {
  // The level is the number of maxima reached, the exact value included: with 10, 30 and 60, a
  // friendliness of 30 is level 2.
  return static_cast<int32_t>(std::ranges::count_if(
      orEmpty(levelsIn(master).params), [&](const auto& level) { return friendly >= level->max; }));
}

}  // namespace

Side& sideOf(Call& call, int32_t otherUid) {
  Pair& pair = pairOf(call, otherUid);
  Side& side = uidOf(call) < otherUid ? pair.lower : pair.higher;
  // On a new day only the fields named here are carried over. The rest, such as the money given
  // and the answer to the question, start over. A new field that should outlast the day must be
  // added to this list.
  if (side.day != today())
    side = {side.followsSince, side.isNews, side.isUntold, side.shownLevel, today()};
  return side;
}

int8_t followState(Call& call, int32_t otherUid) {
  const int32_t own = uidOf(call);
  const auto& pairs = call.world.kept<Pairs>().byIds;
  const auto lower = pairs.find(std::min(own, otherUid));
  if (lower == pairs.end()) return Profile::FOLLOWSTATE_NONE;
  const auto pair = lower->second.find(std::max(own, otherUid));
  return pair == lower->second.end() ? Profile::FOLLOWSTATE_NONE
                                     : stateIn(pair->second, own < otherUid);
}

std::vector<int32_t> inState(Call& call, int8_t state) {
  const int32_t own = uidOf(call);
  std::vector<int32_t> found;
  for (const auto& [lower, pairs] : call.world.kept<Pairs>().byIds) {
    for (const auto& [higher, pair] : pairs) {
      // The player may be on either side, so all pairs of the world are gone through. The state
      // must match exactly: asking for followers leaves out mutual friends.
      if ((lower == own || higher == own) && stateIn(pair, lower == own) == state)
        found.push_back(lower == own ? higher : lower);
    }
  }
  return found;
}

Call* findFriend(Call& call, int32_t otherUid) {
  const bool isFriend = followState(call, otherUid) == Profile::FOLLOWSTATE_FOLLOW_MUTUAL;
  return isFriend ? call.other(otherUid) : nullptr;
}

Ptr<UserProfileData> profileFor(Call& call, int32_t otherUid) {
  // How long a resident has been away is known only once he is read.
  if (residentIndex(call.world, otherUid)) call.other(otherUid);
  const auto profile = call.world.profile(otherUid);
  if (!profile) return nullptr;
  profile->followState = followState(call, otherUid);
  // The time of the request is filled in only if the player follows the other.
  if (profile->followState & Profile::FOLLOWSTATE_FOLLOW)
    profile->followRequestSecs = sideOf(call, otherUid).followsSince;
  return profile;
}

int32_t follow(Call& call, Call& other) {
  require(&call != &other, "nobody follows himself");
  const int8_t state = followState(call, uidOf(other));
  if (state & Profile::FOLLOWSTATE_FOLLOW) return Words::FAIL_ALREADY_FOLLOW;
  if (isFull(call)) return Words::FAIL_OVER_FRIENDS_SELF;
  if (isFull(other)) return Words::FAIL_OVER_FRIENDS;
  // The limits on requests hold only for a new one. Answering a request that is already waiting
  // makes a friendship, and needs just the room for it on both sides.
  if (state == Profile::FOLLOWSTATE_NONE) {
    const int32_t waiting =
        countOf(other, Profile::FOLLOWSTATE_FOLLOWER) + other.kept<Acquaintances>().requests;
    if (waiting >= MOST_WAITING) return Words::FAIL_OVER_FOLLOWERS;
    if (countOf(call, Profile::FOLLOWSTATE_FOLLOW) >= MOST_ASKED)
      return Words::FAIL_OVER_FOLLOWERS_SELF;
  }
  sideOf(call, uidOf(other)).followsSince = now();
  // The state is the one from before this call. None means that a request has now been made;
  // otherwise the other was already following, and both are friends from here on.
  if (state == Profile::FOLLOWSTATE_NONE) return Words::SUCCESS;
  // The other asked first and isn't the one calling now, so the news is marked on that side.
  Side& asker = sideOf(other, uidOf(call));
  asker.isNews = asker.isUntold = true;
  count(call, Deed::MADE_FRIEND);
  count(other, Deed::MADE_FRIEND);
  return Words::SUCCESS_MUTUAL;
}

void unfollow(Call& call, int32_t otherUid) {
  // Leaves before pairOf, which would make an entry for two strangers.
  if (followState(call, otherUid) == Profile::FOLLOWSTATE_NONE) return;
  Pair& pair = pairOf(call, otherUid);
  // Both directions end at once, so the other isn't left with an open request. Friendliness stays,
  // and counts again if they become friends anew.
  for (Side* side : {&pair.lower, &pair.higher}) {
    side->followsSince = 0;
    side->isNews = false;
  }
}

Ptr<FriendlyData> friendliness(Call& call, int32_t otherUid) {
  const auto data = std::make_shared<FriendlyData>();
  data->encodedUid = otherUid;
  data->friendly = pairOf(call, otherUid).friendly;
  data->friendlyLevel = levelOf(call.master, data->friendly);
  return data;
}

void addFriendliness(Call& call, Call& other, int32_t amount) {
  const FriendlyDef& levels = levelsIn(call.master);
  const auto& borders = orEmpty(levels.heartBorders);
  int32_t& friendly = pairOf(call, uidOf(other)).friendly;
  const int32_t before = levelOf(call.master, friendly);
  // Theirs stays where it is though the highest border is a lower one by now.
  if (!borders.empty()) friendly = std::max(friendly, std::min(friendly + amount, borders.back()));
  // Goes through each level passed, so a jump from 1 to 3 pays the rewards at 1 and 2. Both
  // players get every one, each with a text in his own language.
  for (int32_t level = before; level < levelOf(call.master, friendly); ++level) {
    for (const auto& reward : orEmpty(levels.getParam(level)->rewards)) {
      for (Call* each : {&call, &other})
        postPresent(*each, *reward, each->inHisLanguage("server.present.friendship"));
    }
  }
}

int32_t takeShownLevel(Call& call, int32_t otherUid) {
  const int32_t level = friendliness(call, otherUid)->friendlyLevel;
  // Answers the level shown last and notes the present one in its place. A caller sees a rise by
  // comparing, but just once.
  return std::exchange(sideOf(call, otherUid).shownLevel, level);
}

}  // namespace yolkmote::server
