#pragma once

#include "data/compati/Record.h"

/// What one request hands back to the player, and what a new player tells of himself. Beside each
/// item stands its acquired record, which the player data applies by the item's kind.
namespace yolkmote {

struct GetItemResult : RecordOf<GetItemResult, 116> {
  Ptr<ItemParam> item;
  Value param;          ///< acquired record; null when there is nothing to apply
  bool toMail = false;  ///< the item went to the present box
  RECORD_FIELDS(item, param, toMail)
};

struct MailPresentResult : RecordOf<MailPresentResult, 80> {
  MaybeList<Ptr<ItemParam>> items;
  MaybeList<Value> params;  ///< the acquired record of each item
  RECORD_FIELDS(items, params)
};

/// A gacha machine that is open to the player.
struct GachaData : RecordOf<GachaData, 66> {
  int32_t id = 0;
  RECORD_FIELDS(id)
};

struct GachaResult : RecordOf<GachaResult, 69> {
  Ptr<UserGachaData> userGachaData;
  // One entry for each draw:
  MaybeList<Ptr<ItemParam>> items;
  MaybeList<Value> params;
  MaybeList<Ptr<ItemParam>> convertedItems;  ///< null where nothing was converted
  MaybeList<int32_t> rarities;
  MaybeList<int32_t> worthFlags;  ///< not 0 for a special draw

  bool onceMore = false;   ///< a free draw follows
  Ptr<ItemParam> useItem;  ///< what the play cost, ticket or currency; may be null
  RECORD_FIELDS(userGachaData, items, params, convertedItems, rarities, worthFlags, onceMore,
                useItem)
};

struct FirstLoginInfo : RecordOf<FirstLoginInfo, 28> {
  std::string name;
  int32_t gender = 0;
  int32_t area = 0;
  std::string timeZone;
  std::string locale;
  int32_t deckIndex = 0;
  int32_t comment = 0;
  int32_t avatar = 0;
  RECORD_FIELDS(name, gender, area, timeZone, locale, deckIndex, comment, avatar)
};

struct EventPreset : RecordOf<EventPreset, 27> {
  RECORD_FIELDS()
};

}  // namespace yolkmote
