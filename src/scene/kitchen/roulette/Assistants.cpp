/*
 * Finds out which friend gave an item and composes the ribbon text about the boosters of a spin.
 * describe() names the effects of the player's own items first, then the friends, then the effects
 * of their items, joining each piece to the text so far.
 */
#include "scene/kitchen/roulette/Assistants.h"

#include "data/compati/Friends.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

namespace {

void append(std::string& text, const std::string& part) {
  text = text.empty() ? part : uiText("roulette.message.connect", text, part);
}

/// Each kind of effect once.
void appendEffects(std::string& text, const std::vector<Ptr<UsefulDef>>& items) {
  // Kept for one call only, so a kind found among both the own and the friends' items is named
  // once in each part.
  std::set<int32_t> named;
  for (const auto& item : items) {
    for (const auto& ability : orEmpty(item->abilities)) {
      if (named.insert(ability->getKind()).second)
        append(text, uiText("roulette.message.useful." + std::to_string(ability->getKind())));
    }
  }
}

}  // namespace

Ptr<UserProfileData> Assistants::giverOf(size_t index) const {
  // This also covers describe(), which asks for index 0 without looking whether there is a giver.
  if (index >= encodedUids.size()) return nullptr;
  const auto sent = assistantMap.find(encodedUids[index]);
  // An entry that holds null counts as missing, and the friend list is asked instead.
  if (sent != assistantMap.end() && sent->second) return sent->second;
  return UserDataWrapper::friendPart().getFriendProfile(encodedUids[index]);
}

std::string Assistants::describe(const Boosters& boosters) const {
  std::string text;
  appendEffects(text, boosters.own);
  if (boosters.assists.empty()) return text;
  // Counts different friends, not items: uids 7, 7 are one helper, 7, 9 are several.
  const bool several = std::set(encodedUids.begin(), encodedUids.end()).size() > 1;
  const auto first = giverOf(0);
  append(text, uiText(several ? "roulette.message.assist.more" : "roulette.message.assist.one",
                      first ? first->playerName : ""));
  appendEffects(text, boosters.assists);
  return text;
}

}  // namespace yolkmote
