/*
 * Compares two player records by turning each into a flat table from the name of a thing to its
 * amount. Both tables are then walked under the same keys, and each unequal amount becomes one
 * readable line. Neither record is changed.
 */
#include "journeys/harness/Stock.h"

#include "data/compati/OwnedData.h"
#include "data/compati/UserData.h"

using namespace yolkmote;

namespace {

/// How many of each thing; none of it is the same as no entry.
using Stock = std::map<std::string, int32_t>;

Stock stockOf(const UserData& player) {
  Stock stock = {{"free money", player.freeMoney},
                 {"bought money", player.chargeMoney},
                 {"free metal", player.freeMetal},
                 {"bought metal", player.chargeMetal}};
  const auto add = [&](const std::string& kind, const auto& things, auto amount) {
    // The kind goes into the key, so a creature and a stamp with the same id stay apart.
    for (const auto& [id, thing] : things) stock[kind + " " + std::to_string(id)] = *thing.*amount;
  };
  add("creature", player.yolkmoteMap, &YolkmoteData::num);
  add("useful item", player.usefulMap, &UsefulData::num);
  add("stamp", player.stampMap, &StampData::num);
  add("avatar", player.avatarMap, &AvatarData::acquired);
  add("utensil", player.utensilMap, &UtensilData::acquired);
  add("decoration", player.decorationMap, &DecorationData::acquired);
  add("recipe note", player.recipeNoteMap, &RecipeNoteData::purchased);
  return stock;
}

}  // namespace

std::vector<std::string> stockDifferences(const UserData& inGame, const UserData& onServer) {
  Stock here = stockOf(inGame), there = stockOf(onServer);
  // Gives the server's table a zero for whatever the game alone has, so one walk over it sees both
  // sides. The reverse gap is closed by `here[thing]`, which yields 0 for a missing key: no entry
  // here and 0 there make no line.
  for (const auto& [thing, amount] : here) there.try_emplace(thing, 0);
  std::vector<std::string> lines;
  for (const auto& [thing, amount] : there) {
    if (here[thing] == amount) continue;
    lines.push_back(thing + ": " + std::to_string(here[thing]) + " in the game, " +
                    std::to_string(amount) + " on the server");
  }
  return lines;
}
