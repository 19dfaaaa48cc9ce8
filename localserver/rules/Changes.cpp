/*
 * Gathers what has changed in a player's record while a call is handled, and turns it into extras
 * of the answer. Rules note a part and an id through changed; tellChanges later reads the record
 * itself and sends what it finds then. As only ids are noted, a change may be noted before the
 * record has its final values.
 */
#include "localserver/rules/Changes.h"

#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"

namespace yolkmote::server {

using Words = TuvServletConstants;
using Ids = std::set<int32_t>;

namespace {

// Ids are kept as a set under the number of their part, so a slot that changes three times is told
// once.
struct Changes {
  IdMap<Ids> byPart;
  KEPT(Changes, byPart)
};

template <class T>
std::vector<Ptr<T>> select(const IdMap<Ptr<T>>& records, const Ids& ids) {
  std::vector<Ptr<T>> selected;
  for (const int32_t id : ids) {
    // A record that is gone by the time of telling is left out, so the game doesn't learn of a
    // removal this way.
    if (const auto record = valueAt(records, id)) selected.push_back(record);
  }
  return selected;
}

// The pointer to member says which list of the info is filled; its other fields stay as they were
// constructed.
template <class Info, class T>
Value update(MaybeList<Ptr<T>> Info::*list, const IdMap<Ptr<T>>& records, const Ids& ids) {
  const auto info = std::make_shared<Info>();
  (*info).*list = select(records, ids);
  return info;
}

void tellPart(Call& call, Part part, const Ids& ids) {
  const UserData& data = call.data();
  // Flags, features, free money and abilities are sent whole and ignore the ids; the other parts
  // send just the records noted. There is no default, so a new part needs a case here or it is
  // dropped silently.
  switch (part) {
    case Part::FLAGS:
      return call.tellExtra(data.noticeFlagData);
    case Part::FEATURES:
      return call.tell(Words::RESPONSE_EXTRA_FEATURE, toList(orEmpty(data.features)));
    case Part::FREE_MONEY:
      return call.tell(Words::RESPONSE_EXTRA_TOUCH_UPDATE, data.freeMoney);
    case Part::ABILITIES:
      return call.tell(Words::RESPONSE_EXTRA_ABILITY, toList(orEmpty(data.userAbilities)));
    case Part::SLOT:
      return call.tell(Words::RESPONSE_EXTRA_KITCHENWARE, toList(select(data.kitchenwareMap, ids)));
    case Part::RECIPE_NOTE:
      return call.tell(Words::RESPONSE_EXTRA_RECIPE_NOTE, toList(select(data.recipeNoteMap, ids)));
    case Part::CREATURE:
      return call.tell(Words::RESPONSE_EXTRA_YOLKMOTE, toList(select(data.yolkmoteMap, ids)));
    case Part::USEFUL:
      return call.tell(Words::RESPONSE_EXTRA_USEFUL,
                       update(&UsefulInfo::updateUsefuls, data.usefulMap, ids));
    case Part::STAMP:
      return call.tell(Words::RESPONSE_EXTRA_STAMP,
                       update(&StampInfo::updateStamps, data.stampMap, ids));
    case Part::UTENSIL:
      return call.tell(Words::RESPONSE_EXTRA_UTENSIL,
                       update(&UtensilInfo::updateUtensils, data.utensilMap, ids));
    case Part::DECORATION:
      return call.tell(Words::RESPONSE_EXTRA_DECORATION,
                       update(&DecorationInfo::updateDecorations, data.decorationMap, ids));
    case Part::AVATAR:
      return call.tell(Words::RESPONSE_EXTRA_AVATAR,
                       update(&AvatarInfo::updateAvatars, data.avatarMap, ids));
    case Part::LINKAGE:
      return call.tell(Words::RESPONSE_EXTRA_LINKAGE, toList(select(data.linkageMap, ids)));
  }
}

}  // namespace

// Parts that are sent whole can leave the id at 0: it merely makes the entry exist.
void changed(Call& call, Part part, int32_t id) {
  call.kept<Changes>().byPart[static_cast<int32_t>(part)].insert(id);
}

void tellChanges(Call& call) {
  // The notes are taken out before the first is told, so none goes twice, and one made during the
  // telling waits for the next time.
  for (const auto& [part, ids] : std::exchange(call.kept<Changes>().byPart, {})) {
    tellPart(call, static_cast<Part>(part), ids);
  }
}

void forgetChanges(Call& call) {
  call.kept<Changes>() = {};
}

}  // namespace yolkmote::server
