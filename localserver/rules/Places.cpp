#include "localserver/rules/Places.h"

#include "data/compati/OwnedData.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Dishes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "localserver/rules/NewPlayer.h"
#include "localserver/rules/Recipes.h"

namespace yolkmote::server {

namespace {

/// The first that is his, or just the first.
template <class Defs, class IsHis>
int32_t another(const Defs& defs, IsHis isHis) {
  const auto his = std::ranges::find_if(defs, [&](const auto& def) { return isHis(def.first); });
  return (his == defs.end() ? defs.begin() : his)->first;
}

void clearPans(Call& call) {
  for (const auto& [type, slot] : call.data().kitchenwareMap) {
    if (!slot->isCooking() || (call.master.yolkmoteMap.contains(slot->yolkmoteId) &&
                               call.master.recipeNoteMap.contains(slot->recipeNoteId)))
      continue;
    const int32_t price = pricePaid(call, *slot);
    emptySlot(call, *slot);
    if (price > 0) postPresent(call, money(price), call.inHisLanguage("server.present.dish"));
    changed(call, Part::SLOT, type);
  }
}

}  // namespace

void clearPlaces(Call& call) {
  UserData& data = call.data();
  const auto& creatures = call.master.yolkmoteMap;
  const auto& rooms = call.master.decorationMap;
  if (creatures.empty() || rooms.empty()) return;  // a server without its master data
  clearPans(call);
  for (const auto& wish : orEmpty(data.wantedYolkmotes)) {
    if (!creatures.contains(wish->id)) wish->id = 0;
  }
  if (!rooms.contains(data.decorationId)) {
    data.decorationId =
        another(rooms, [&](int32_t id) { return held(call, ItemParam::KIND_DECORATION, id) > 0; });
    recordOf(data.decorationMap, data.decorationId).acquired = true;
    changed(call, Part::DECORATION, data.decorationId);
  }
  const auto& avatars = call.master.avatarMap;
  if (data.avatar > 0 && !avatars.empty() && !avatars.contains(data.avatar)) {
    data.avatar =
        another(avatars, [&](int32_t id) { return held(call, ItemParam::KIND_AVATAR, id) > 0; });
  }
  if (!creatures.contains(data.placedYolkmoteId)) {
    data.placedYolkmoteId = another(creatures, [&](int32_t id) { return hasCooked(call, id); });
    if (!hasCooked(call, data.placedYolkmoteId)) cookOnce(call, data.placedYolkmoteId);
  }
}

}  // namespace yolkmote::server
