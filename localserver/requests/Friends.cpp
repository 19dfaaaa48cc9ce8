// Finding players, following them, and the lists of those who are followed.

#include "localserver/rules/Friends.h"

#include <charconv>

#include "data/compati/Constants.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/RuleDef.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Favours.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Portrait.h"
#include "localserver/rules/Residents.h"
#include "util/StringUtil.h"

namespace yolkmote::server {

namespace {

constexpr int8_t STRANGER = UserProfileData::FOLLOWSTATE_NONE,
                 ASKED = UserProfileData::FOLLOWSTATE_FOLLOW,
                 WAITING = UserProfileData::FOLLOWSTATE_FOLLOWER,
                 FRIEND = UserProfileData::FOLLOWSTATE_FOLLOW_MUTUAL;
constexpr size_t MOST_RECOMMENDED = 10;

/// The friends, and those in the other state.
Value withFriends(Call& call, int8_t state) {
  Value::List profiles;
  for (const int8_t each : {FRIEND, state}) {
    for (const int32_t uid : inState(call, each)) {
      profiles.push_back(profileFor(call, uid));
      // After a silent login the game doesn't read them.
      if (call.packet.type != Words::GENERAL_RELOGIN) sideOf(call, uid).isUntold = false;
    }
  }
  return profiles;
}

/// The followers or those followed, if the request's number at that index asks for them.
template <int8_t STATE, size_t INDEX>
Value listIfAsked(Call& call) {
  return INDEX < call.numbers().size() && call.number(INDEX) ? withFriends(call, STATE) : Value();
}

/// Real players first, who played last before all; then the residents.
std::vector<Call*> everybodyElse(Call& call) {
  const std::vector<Call*> village = residents(call.world);
  std::vector<Call*> all = call.world.everybody();
  std::erase_if(all, [&](Call* other) {
    return other == &call || !other->data().doneFirstLogin ||
           residentIndex(call.world, uidOf(*other));
  });
  std::ranges::stable_sort(all, std::greater(),
                           [](Call* other) { return other->player.lastActive; });
  all.insert(all.end(), village.begin(), village.end());
  return all;
}

Value recommended(Call& call) {
  Value::List profiles;
  for (Call* other : everybodyElse(call)) {
    if (profiles.size() < MOST_RECOMMENDED && followState(call, uidOf(*other)) == STRANGER)
      profiles.push_back(profileOf(*other));
  }
  return profiles;
}

bool canAssistNow(Call& call, Call& cook) {
  if (favoursToday(call).assists >= call.master.rule->maxAssistPerDay) return false;
  for (const auto& [type, slot] : cook.data().kitchenwareMap) {
    if (whyNotAssistable(slot)) continue;
    for (const int32_t id : helpfulItems(call.master, *slot)) {
      if (canPay(call, useful(id))) return true;
    }
  }
  return false;
}

/// [recommended, followers, followed, friendliness rows, assistable, money records]
Value getList(Call& call) {
  Value::List rows;
  Value::IntMap assistable, money;
  for (const int32_t uid : friendsOf(call)) {
    Call& other = *call.other(uid);
    rows.push_back(Value::List{friendliness(call, uid), Value::List{takeShownLevel(call, uid)}});
    assistable[uid] = Value::List{canAssistNow(call, other)};
    money[uid] = Value::List{sideOf(call, uid).moneyGiven, 0, moneyCap(other)};
    sideOf(call, uid).isNews = false;
  }
  return Value::List{recommended(call),
                     listIfAsked<WAITING, 0>(call),
                     listIfAsked<ASKED, 1>(call),
                     rows,
                     assistable,
                     money};
}

Value search(Call& call) {
  const std::string& key = call.text();
  int32_t uid = 0;
  const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), uid);
  Call* found = error == std::errc() && end == key.data() + key.size() ? call.other(uid) : nullptr;
  return found && found != &call && found->data().doneFirstLogin ? profileFor(call, uid) : nullptr;
}

Value searchNetwork(Call& call) {
  const int32_t network = call.number();
  require(network == TuvConstants::SNS_TWITTER || network == TuvConstants::SNS_FACEBOOK,
          "no such network");
  const std::vector<std::string> ids = StringUtil::split(call.text(), ',');
  Value::List profiles;
  for (Call* other : everybodyElse(call)) {
    const std::string& id = other->data().linkedId(network);
    if (id.empty() || std::ranges::find(ids, id) == ids.end()) continue;
    const auto profile = profileFor(call, uidOf(*other));
    const auto& pictures = other->kept<NetworkPictures>().byNetwork;
    profile->snsId = id;
    profile->snsType = static_cast<int8_t>(network);
    profile->snsProfileImage =
        pictures.contains(network) ? std::optional(pictures.at(network)) : std::nullopt;
    profiles.push_back(profile);
  }
  return profiles;
}

Value requestFollow(Call& call) {
  Call* other = call.other(call.number());
  require(other && other->data().doneFirstLogin, "no such player");
  return Value::List{follow(call, *other)};
}

Value removeFollow(Call& call) {
  unfollow(call, call.number());
  return Value::List{};
}

Value dropRequests(Call& call) {
  for (const int32_t uid : call.numbers()) {
    if (followState(call, uid) == WAITING) unfollow(call, uid);
  }
  return Value::List{};
}

Value extend(Call& call) {
  const RuleDef& rule = *call.master.rule;
  const int32_t step = call.data().numFriendsExtension++;
  require(step < rule.maxFriendsExtension, "all steps are bought");
  const int32_t price = orEmpty(rule.friendsExtensionPrices).at(step);
  require(price > 0, "the step has no price");
  pay(call, money(price));
  return Value::List{};
}

Value allFriendliness(Call& call) {
  Value::List all;
  for (const int32_t uid : friendsOf(call)) all.push_back(friendliness(call, uid));
  return all;
}

void tellCounts(Call& call) {
  using runtime::toText;
  const std::vector<int32_t> friends = friendsOf(call);
  const std::string andFriends = "," + std::to_string(friends.size());
  const auto news =
      std::ranges::count_if(friends, [&](int32_t uid) { return sideOf(call, uid).isNews; });
  call.tellIfNew(Words::RESPONSE_EXTRA_NUM_FOLLOWERS, toText(countOf(call, WAITING)) + andFriends);
  call.tellIfNew(Words::RESPONSE_EXTRA_NUM_FOLLOWS, toText(countOf(call, ASKED)) + andFriends);
  call.tellIfNew(Words::RESPONSE_EXTRA_NEW_FRIEND, std::to_string(news));
}

}  // namespace

void friendsTopic(Topic& topic) {
  topic.answer(Words::FRIEND_GET_LIST, getList);
  topic.answer(Words::FRIEND_SEARCH, search);
  topic.answer(Words::GENERAL_SEARCH_SNS_PROFILE, searchNetwork);
  topic.answer(Words::GENERAL_FRIEND_REQUEST_FOLLOW, requestFollow);
  topic.answer(Words::GENERAL_FRIEND_REMOVE_FOLLOW, removeFollow);
  topic.answer(Words::FRIEND_REMOVE_FOLLOWER_AUTO, dropRequests);
  topic.answer(Words::FRIEND_EXTENSION, extend);

  topic.fill(Topic::LOGIN, 1, [](Call& call) { return withFriends(call, ASKED); });
  topic.fill(Topic::LOGIN, 3, [](Call& call) -> Value {
    return Value::List{countOf(call, WAITING), countOf(call, FRIEND)};
  });
  topic.fill(Topic::LOGIN, 4, allFriendliness);
  topic.fill(Words::PROFILE_INIT, 1, listIfAsked<WAITING, 0>);
  topic.fill(Words::PROFILE_INIT, 2, listIfAsked<ASKED, 1>);
  topic.fill(Words::COOKING_ROULETTE, 2, listIfAsked<WAITING, 1>);
  topic.fill(Words::COOKING_ROULETTE, 3, listIfAsked<ASKED, 2>);
  topic.afterEach(tellCounts);
}

}  // namespace yolkmote::server
