/*
 * Flattens two records into maps from place to text and lists the places where they disagree.
 * collect walks through fields, pointers, maps and lists by recursion and adds a part to the place
 * at each level, so a difference deep inside is reported with its full path. recordDifferences
 * compares the two maps and drops the places that mayDiffer knows as harmless.
 */
#include "journeys/harness/Records.h"

#include "data/compati/Fields.h"
#include "data/compati/Friends.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/UserData.h"
#include "util/StringUtil.h"

using namespace yolkmote;
using runtime::toText;

namespace {

/// What stands at each place, as "yolkmoteMap.3.num"; nothing where it is zero or empty.
using Texts = std::map<std::string, std::string>;

std::string inside(const std::string& place, std::string_view name) {
  return place + (place.empty() ? "" : ".") + std::string(name);
}

// The order of the branches matters: a string is also a range, and a map would pass as a plain
// list, so both are caught before the last branch.
template <class T>
void collect(const std::string& place, const T& value, Texts& texts) {
  if constexpr (requires { T::fieldNames(); }) {
    // The list of fields is the same for both ways, but only reading changes them.
    wire::forEachField(const_cast<T&>(value), [&](std::string_view name, const auto& field) {
      collect(inside(place, name), field, texts);
    });
  } else if constexpr (std::is_arithmetic_v<T>) {
    // Zero leaves no entry, so a number that is zero on one side and absent on the other counts as
    // equal.
    if (value != T()) texts[place] = toText(value);
  } else if constexpr (std::is_same_v<T, std::string>) {
    if (!value.empty()) texts[place] = value;
  } else if constexpr (requires { *value; }) {
    if (value) collect(place, *value, texts);
  } else if constexpr (requires { value.begin()->second; }) {
    for (const auto& [key, element] : value) collect(inside(place, toText(key)), element, texts);
  } else {
    int32_t index = 0;
    for (const auto& element : value) collect(inside(place, toText(index++)), element, texts);
  }
}

/// Beginnings of places, in which a star stands for any key.
constexpr std::pair<const char*, const char*> MAY_DIFFER[] = {
    {"usefulMap.*.id", "whoever has none of a thing may have an entry for it or not"},
    {"recipeNoteMap.*.id", "likewise whoever can't see a note yet"},
    {"yolkmoteMap.*.id", "likewise whoever hasn't met a creature"},
    {"kitchenwareMap.*.restTimeSecs", "the game counts it down when it looks at it"},
    {"userAbilities", "likewise; at the end of one it asks the server for the others"},
    {"friendPresentMoneyParamMap", "it comes with the friends, and not with the record"},
    {"gachaMap.*.prices", "the day's draws come with the machines"},
    {"gachaMap.*.onceMorePlayCount", "likewise"},
    {"videoAdRewardUpdateTimeSecs", "the game keeps it among the device's settings"},
};

bool mayDiffer(const std::string& place) {
  const auto fits = [](const std::string& key, const std::string& meant) {
    return meant == "*" || key == meant;
  };
  const std::vector<std::string> keys = StringUtil::split(place, '.');
  return std::ranges::any_of(MAY_DIFFER, [&](const auto& entry) {
    const std::vector<std::string> meant = StringUtil::split(entry.first, '.');
    // The place fits once all parts of the entry are matched, and may go on after them:
    // "userAbilities.4.num" fits "userAbilities", but "usefulMap.7.num" fails at "id".
    return std::ranges::mismatch(keys, meant, fits).in2 == meant.end();
  });
}

}  // namespace

std::vector<std::string> recordDifferences(const UserData& inGame, const UserData& onServer) {
  Texts here, there;
  collect("", inGame, here);
  collect("", onServer, there);
  // Adds the places that just the game has, with empty text; try_emplace leaves the server's texts
  // alone. After this one pass over there covers both sides.
  for (const auto& [place, text] : here) there.try_emplace(place);
  std::vector<std::string> lines;
  for (const auto& [place, text] : there) {
    if (here[place] == text || mayDiffer(place)) continue;
    lines.push_back(place + ": \"" + here[place] + "\" in the game, \"" + text +
                    "\" on the server");
  }
  return lines;
}
