/*
 * Sends requests to the server in the name of other players, while the player's own game runs. The
 * constructor orders their accounts, and each act() draws a deed by weight, fills in what it needs
 * from the player's present state and asks through the story. The story is held by reference and
 * must outlive this object.
 */
#include "journeys/harness/Neighbours.h"

#include "data/GameSetting.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/WantedPart.h"

using namespace yolkmote;
using Words = TuvServletConstants;
using Numbers = std::vector<int32_t>;

namespace {

constexpr const char* NAMES[] = {"neighbour-1", "neighbour-2", "neighbour-3"};
constexpr int32_t GIFT = 500;

// An outer list without entries means that the deed is impossible now. One empty entry, the
// default, means that it is possible and nothing follows the id.
struct Deed {
  int32_t weight;  ///< how much more likely than others
  const char* what;
  int32_t request;
  /// What may follow the player's id.
  std::vector<Numbers> (*choices)() = [] { return std::vector<Numbers>{{}}; };
};

std::vector<Numbers> wishes() {
  std::vector<Numbers> presents;
  for (const int32_t id : UserDataWrapper::wantedPart().getAllWantedIds())
    presents.push_back({id, 0});
  return presents;
}

// Pairs each useful item that has assist abilities with each kitchenware that is cooking: 2 such
// items and 3 busy kitchenwares make 6 choices, and an idle kitchen makes none.
std::vector<Numbers> helps() {
  const KitchenwarePart& kitchen = UserDataWrapper::kitchenwarePart();
  std::vector<Numbers> helps;
  for (const auto& [id, useful] : GameSetting::def().usefulMap) {
    if (!useful->assistAbilities) continue;
    for (const auto& [type, slot] : kitchen.getKitchenwareMap()) {
      if (kitchen.isCookingByKitchenware(slot)) helps.push_back({type, id});
    }
  }
  return helps;
}

// The weights add up to 19, so a visit is drawn 2 times in 19.
const Deed DEEDS[] = {
    {4, "asks to be his friend", Words::GENERAL_FRIEND_REQUEST_FOLLOW},
    {1, "parts with him", Words::GENERAL_FRIEND_REMOVE_FOLLOW},
    {2, "visits him", Words::FRIEND_ENTER_ROOM},
    {4, "gives him money", Words::GENERAL_PRESENT_MONEY_TO_FRIEND,
     [] { return std::vector<Numbers>{{GIFT}}; }},
    {4, "gives him what he seeks", Words::GENERAL_PRESENT_TO_FRIEND, wishes},
    {4, "helps him cook", Words::FRIEND_ASSIST, helps},
};

}  // namespace

Neighbours::Neighbours(Playthrough& story) : story_(story) {
  for (const char* name : NAMES)
    story.order({{"player", Playthrough::idOf(name)}, {"veteran"}, {"quietMissions"}});
}

// The deed is drawn before it is known to be possible, so an empty answer is common and no
// failure.
std::string Neighbours::act(Chance& chance) {
  if (!UserDataWrapper::isInitialized() || !UserDataWrapper::data()->doneFirstLogin) return "";
  const Deed& deed = chance.anyOf(DEEDS);
  const auto choices = deed.choices();
  if (choices.empty()) return "";
  const std::string name = chance.anyOf(NAMES);
  // Not by PacketUtil, which adds the touches of the player.
  const auto packet = std::make_shared<Packet>();
  packet->type = deed.request;
  // The player's id comes first and the drawn choice after it: a gift of money sends the id and
  // 500.
  packet->payloadInt = {UserDataWrapper::data()->encodedUid};
  std::ranges::copy(chance.anyOf(choices), std::back_inserter(*packet->payloadInt));
  try {
    // A refusal arrives as an exception, so the deed is reported only when the request went
    // through.
    story_.ask(name, packet);
    return name + " " + deed.what;
  } catch (const std::exception&) {
    return "";  // there is no such friend, nothing cooks, or he has done enough for today
  }
}
