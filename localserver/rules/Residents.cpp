#include "localserver/rules/Residents.h"

#include "data/compati/Constants.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/networks/DiscPicture.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Friends.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/NewPlayer.h"
#include "localserver/rules/Places.h"
#include "localserver/rules/Portrait.h"
#include "localserver/rules/Recipes.h"
#include "platform/runtime/Crypto.h"

namespace yolkmote::server {

using enum Resident::Manner;

// clang-format off
const std::array<Resident, 14> RESIDENTS = {{
//   name               manner      rank area avatar comment room creature away wanted
    {"Mochi",           ASKS_FIRST,  7,  12,  2,     1,      1,   2,       3,   {1, 2, 10}},
    {"Hana",            ACCEPTS,    14,  26,  4,     4,      4,   10,      12,  {6, 3, 13}, "7001", 0},
    {"Benedict",        ACCEPTS,    22,   0,  5,     5,      3,   12,      95,  {1, 19, 0}, "7002", 1},
    {"Pip",             ACCEPTS,     5,  39,  0,     2,      1,   3,       40,  {6, 18, 7}, "7003"},
    {"たまごやきがすき",  ACCEPTS,    18,  13,  3,     3,      2,   7,       300, {3, 13, 32}},
    {"Sunny",           ACCEPTS,     9,  46,  1,     6,      2,   20,      25,  {1, 4, 22}},
    {"Dozy",            SILENT,      6,   3,  6,     2,      1,   5,       40000, {1, 0, 0}},
    {"Kinako",          ACCEPTS,    11,  25,  2,     3,      4,   18,      600, {6, 2, 28}},
    {"Chef Ovo",        FULL,       26,  27,  5,     6,      3,   32,      8,   {30, 32, 0}},
    {"Toast",           ACCEPTS,     8,  22,  3,     1,      1,   9,       1500, {3, 19, 12}},
    {"Meringue",        ACCEPTS,    16,  33,  4,     5,      3,   22,      180, {1, 7, 25}},
    {"Stella",          BESIEGED,   24,  12,  6,     4,      4,   30,      2,   {10, 13, 0}},
    {"Nori",            ACCEPTS,    12,   9,  1,     2,      2,   13,      2900, {6, 20, 0}},
    {"Quiche",          ACCEPTS,    20,  42,  5,     4,      1,   28,      60,  {2, 3, 8}},
}};
// clang-format on

namespace {

/// More than a machine will ever see.
constexpr int32_t PLENTY = 10'000;

struct Village {
  IdMap<int32_t> uids;  ///< by place in the table
  KEPT(Village, uids)
};

/// What he shows on the networks: a fried egg on a ground of his own colour.
Bytes snapshot(size_t index) {
  constexpr uint32_t GROUNDS[] = {0xFF7CC26B, 0xFFF2684A, 0xFF9B7BB8};
  return discPicture(GROUNDS[index % std::size(GROUNDS)], {{44, 46, 32, 0xFFFFFDF6},
                                                           {58, 56, 26, 0xFFFFFDF6},
                                                           {48, 48, 19, 0xFFFFAE33},
                                                           {41, 48, 3.5, 0xFF4A3328},
                                                           {55, 48, 3.5, 0xFF4A3328}});
}

void joinNetworks(Call& call, size_t index) {
  const Resident& who = RESIDENTS[index];
  UserData& data = call.data();
  data.snsTwitterUid = data.snsFacebookUid = who.networkId;
  data.snsInterlockType = who.shownNetwork;
  for (const int32_t network : {TuvConstants::SNS_TWITTER, TuvConstants::SNS_FACEBOOK})
    call.kept<NetworkPictures>().byNetwork[network] = snapshot(index);
}

void moveIn(Call& call, size_t index) {
  const Resident& who = RESIDENTS[index];
  UserData& data = call.data();
  makeVeteran(call);
  setRank(call, who.rank);
  data.playerName = who.name;
  data.area = who.area;
  data.avatar = who.avatar;
  data.comment = static_cast<int16_t>(who.comment);
  data.decorationId = who.room;
  data.placedYolkmoteId = who.creature;
  for (size_t slot = 0; slot < who.wanted.size(); ++slot)
    data.wantedYolkmotes->at(slot)->id = who.wanted[slot];
  for (const auto& [id, def] : call.master.kitchenwareMap) {
    if (def->grade == 0) openKitchenware(call, id);
  }
  if (*who.networkId) joinNetworks(call, index);
  if (who.manner != FULL) data.numFriendsExtension = PLENTY;
  call.kept<Acquaintances>() = {who.manner == FULL ? PLENTY : 0,
                                who.manner == BESIEGED ? PLENTY : 0};
  clearPlaces(call);
}

/// The four kinds of slot take turns through a kitchen, so that each has all of them.
void tend(const GameDef& master, KitchenwareData& slot, size_t index) {
  enum Role { AIMS_AT_SUCCESS, AIMS_AT_HAPPENING, FINISHED, IDLE, ROLES };
  const auto role = (slot.type + index) % ROLES;
  const bool isAsItShouldBe = slot.isCooking() && (slot.restTimeSecs < 0) == (role == FINISHED);
  if (role == IDLE || isAsItShouldBe) return;
  const auto ware = valueAt(master.kitchenwareMap, slot.paramMap.begin()->first);
  if (!ware || orEmpty(ware->recipeNoteIds).empty()) return;
  const auto note = valueAt(master.recipeNoteMap, ware->recipeNoteIds->front());
  if (!note || orEmpty(note->defaults).empty()) return;
  slot.recipeNoteId = note->id;
  slot.yolkmoteId = note->defaults->front();
  const int32_t round = HOUR + slot.type * 10 * MINUTE;
  slot.restTimeSecs = role == FINISHED ? -1 : HOUR + round - now() % round;
  slot.target = role == AIMS_AT_HAPPENING ? KitchenwareData::TARGET_HAPPENING
                                          : KitchenwareData::TARGET_SUCCESS;
  slot.assistUsefulIds = slot.assistEncodedUids = std::nullopt;
}

}  // namespace

Call& resident(World& world, size_t index) {
  require(index < RESIDENTS.size(), "no such resident");
  int32_t& uid = world.kept<Village>().uids[static_cast<int32_t>(index)];
  if (uid != 0) return *world.find(uid);
  // Nobody knows this id, so nobody can log in as him.
  Call& call = world.add(runtime::randomUuid());
  uid = uidOf(call);
  moveIn(call, index);
  keepHouse(call);
  return call;
}

std::vector<Call*> residents(World& world) {
  std::vector<Call*> all;
  for (size_t index = 0; index < RESIDENTS.size(); ++index) all.push_back(&resident(world, index));
  return all;
}

std::optional<size_t> residentIndex(World& world, int32_t encodedUid) {
  for (const auto& [index, uid] : world.kept<Village>().uids) {
    if (uid == encodedUid) return index;
  }
  return std::nullopt;
}

void keepHouse(Call& call) {
  const auto index = residentIndex(call.world, uidOf(call));
  if (!index) return;
  call.player.lastActive = now() - RESIDENTS[*index].minutesAway * MINUTE;
  call.player.untold.clear();
  box(call).clear();
  dialogMails(call).clear();
  call.kept<FriendsDeeds>() = {};
  for (const auto& [type, slot] : call.data().kitchenwareMap) tend(call.master, *slot, *index);
}

}  // namespace yolkmote::server
