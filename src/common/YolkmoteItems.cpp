#include <algorithm>

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/ProgressData.h"
#include "data/player/UserDataWrapper.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

using Kinds = ItemKinds;

/// How an item is shown; empty where there is nothing to show.
struct Look {
  std::string icon, image, name, desc;
};

std::string onOneLine(const std::string& text) {
  return StringUtil::removeAll(text, "\n");
}

/// A thing with a definition: in the names of its pictures "%1" is its resource number.
template <class Def>
Look defined(const Ptr<Def>& def, const char* icon, const char* image) {
  if (!def) return {};
  return {StringUtil::format(icon, def->rsrc), StringUtil::format(image, def->rsrc), def->name,
          def->desc};
}

/// A currency, and whatever else has only a text of its kind.
Look ofKind(int32_t kind, const std::string& picture) {
  return {picture, picture.empty() ? "" : picture + "_image",
          GameSetting::getUIText("item.name." + std::to_string(kind)), ""};
}

int32_t kitchenwareType(const RecipeNoteDef& note) {
  const auto kitchenware = GameSetting::getKitchenware(note.kitchenwareId);
  return kitchenware ? kitchenware->type : 0;
}

Look recipeNote(const Ptr<RecipeNoteDef>& note) {
  if (!note) return {};
  const std::string picture = "recipe-" + std::to_string(kitchenwareType(*note));
  return {picture + "_icon", picture + "_image", onOneLine(note->name), note->desc};
}

int32_t validDays(int32_t id) {
  const auto pass = GameSetting::getMonthlyPremiumBonus(id);
  return pass ? pass->validDays : 0;
}

Look monthlyPass(int32_t id) {
  Look look = ofKind(Kinds::KIND_MONTHLY_BONUS, "other-metal_pack");
  look.name = StringUtil::format(look.name, validDays(id));
  return look;
}

/// What stands for a set: one of its items, and the set's own picture if it has one.
struct ShownSet {
  Ptr<ItemParam> item;  ///< null: nothing is shown
  std::string image;
  bool isAlternative = false;
};

ShownSet shownOf(const Ptr<ItemParam>& item, int32_t rsrc, const char* picture) {
  if (!item) return {};
  return {item, rsrc > 0 ? StringUtil::format(picture, rsrc)
                         : YolkmoteUtil::getItemImageName(item->kind, item->id)};
}

ShownSet lookIntoSet(int32_t setId) {
  const auto set = GameSetting::getSetItem(setId);
  if (!set) return {};
  const auto& items = orEmpty(set->items);
  const auto addable =
      std::ranges::find_if(items, [](const auto& item) { return player().isItemAddable(*item); });
  if (addable != items.end()) return shownOf(*addable, set->rsrc, "setitem-setitem_%1_image");
  if (!set->alternativeParam) return {};
  const auto& others = orEmpty(set->alternativeParam->items);
  ShownSet shown = shownOf(others.empty() ? nullptr : others[0], set->alternativeParam->rsrc,
                           "setitem-alternative_%1_image");
  shown.isAlternative = true;
  return shown;
}

Look itemSet(int32_t id) {
  const ShownSet shown = lookIntoSet(id);
  if (!shown.item) return {};
  return {"", shown.image, YolkmoteUtil::getItemParamName(*shown.item), ""};
}

Look lookOf(int32_t kind, int32_t id) {
  switch (kind) {
    case Kinds::KIND_MONEY:
    case Kinds::KIND_CHARGE_MONEY:
      return ofKind(kind, "other-money");
    case Kinds::KIND_FREE_METAL:
    case Kinds::KIND_CHARGE_METAL:
      return ofKind(kind, "other-metal");
    case Kinds::KIND_SUB_METAL:
      return ofKind(kind, "other-metal_sub");
    case Kinds::KIND_KITCHENWARE:
      return defined(GameSetting::getKitchenware(id), "kitchenware-%1-icon_s",
                     "kitchenware-%1-image");
    case Kinds::KIND_RECIPE_NOTE:
      return recipeNote(GameSetting::getRecipeNote(id));
    case Kinds::KIND_RECIPE:
    case Kinds::KIND_YOLKMOTE:
      return defined(GameSetting::getYolkmote(id), "yolkmote-%1-icon_ar", "yolkmote-%1-icon");
    case Kinds::KIND_USEFUL:
      return defined(GameSetting::getUseful(id), "useful-%1_icon", "useful-%1_image");
    case Kinds::KIND_DECORATION:
      return defined(GameSetting::getDecoration(id), "other-room", "room-%1-image");
    case Kinds::KIND_UTENSIL:
      return defined(GameSetting::getUtensil(id), "utensil-%1", "");
    case Kinds::KIND_STAMP:
      return defined(GameSetting::getStamp(id), "stamp-%1-icon", "stamp-%1-image");
    case Kinds::KIND_AVATAR:
      return defined(GameSetting::getAvatar(id), "avatar-%1_icon", "avatar-%1_image");
    case Kinds::KIND_COMMENT: {
      const auto comment = GameSetting::getCommentDef(id);
      return {"other-comment", "other-comment_image", comment ? comment->name : "", ""};
    }
    case Kinds::KIND_MONTHLY_BONUS:
      return monthlyPass(id);
    case Kinds::KIND_ONLY_SHOW:
      return defined(GameSetting::getOnlyShowItem(id), "onlyshow-%1_icon", "onlyshow-%1_image");
    case Kinds::KIND_SET_ITEM:
      return itemSet(id);
    default:
      return ofKind(kind, "");
  }
}

std::string ofYolkmote(int32_t id, const char* name) {
  return defined(GameSetting::getYolkmote(id), name, "").icon;
}
std::string ofStamp(int32_t id, const char* name) {
  return defined(GameSetting::getStamp(id), name, "").icon;
}

std::string nameWith(const std::string& number, int32_t kind, int32_t id, int32_t num) {
  if (Kinds::useOnlyNum(kind)) return YolkmoteUtil::getItemNum(kind, id, num);
  const std::string name = YolkmoteUtil::getItemName(kind, id);
  return Kinds::useOnlyName(kind) ? name : name + number;
}

}  // namespace

std::string YolkmoteUtil::getItemIconName(int32_t kind, int32_t id) {
  return lookOf(kind, id).icon;
}
std::string YolkmoteUtil::getItemImageName(int32_t kind, int32_t id) {
  return lookOf(kind, id).image;
}
std::string YolkmoteUtil::getItemName(int32_t kind, int32_t id) {
  return lookOf(kind, id).name;
}
std::string YolkmoteUtil::getItemDesc(int32_t kind, int32_t id) {
  return lookOf(kind, id).desc;
}

std::string YolkmoteUtil::getItemNum(int32_t kind, int32_t id, int32_t num) {
  if (kind == Kinds::KIND_SET_ITEM) return getAddableSetItemNum(id);
  const std::string text = GameSetting::getUIText("item.num." + std::to_string(kind));
  return StringUtil::format(text, kind == Kinds::KIND_MONTHLY_BONUS
                                      ? std::to_string(validDays(id))
                                      : StringUtil::getNumStringCommas(num));
}

std::string YolkmoteUtil::getItemNameAndNum(int32_t kind, int32_t id, int32_t num) {
  return nameWith(" " + getItemNum(kind, id, num), kind, id, num);
}

std::string YolkmoteUtil::getItemNameAndMultNum(int32_t kind, int32_t id, int32_t num) {
  return nameWith(StringUtil::format(GameSetting::getUIText("mult.mark"), num), kind, id, num);
}

std::string YolkmoteUtil::getItemParamName(const ItemParam& item) {
  return getItemName(item.kind, item.id);
}
std::string YolkmoteUtil::getItemParamNum(const ItemParam& item) {
  return getItemNum(item.kind, item.id, item.num);
}
std::string YolkmoteUtil::getItemParamNameAndNum(const ItemParam& item) {
  return getItemNameAndNum(item.kind, item.id, item.num);
}
std::string YolkmoteUtil::getItemParamNameAndMultNum(const ItemParam& item) {
  return getItemNameAndMultNum(item.kind, item.id, item.num);
}

std::string YolkmoteUtil::getAddableSetItemImageName(int32_t setId) {
  return lookIntoSet(setId).image;
}
std::string YolkmoteUtil::getAddableSetItemName(int32_t setId) {
  return itemSet(setId).name;
}
std::string YolkmoteUtil::getAddableSetItemNum(int32_t setId) {
  const auto item = lookIntoSet(setId).item;
  return item ? getItemParamNum(*item) : "";
}

bool YolkmoteUtil::isAlternativeItem(const Ptr<ItemParam>& item) {
  return item && item->kind == Kinds::KIND_SET_ITEM && lookIntoSet(item->id).isAlternative;
}

Ptr<Record> YolkmoteUtil::getItemDef(const ItemParam& item) {
  switch (item.kind) {
    case Kinds::KIND_KITCHENWARE:
      return GameSetting::getKitchenware(item.id);
    case Kinds::KIND_RECIPE_NOTE:
      return GameSetting::getRecipeNote(item.id);
    case Kinds::KIND_RECIPE:
    case Kinds::KIND_YOLKMOTE:
      return GameSetting::getYolkmote(item.id);
    case Kinds::KIND_USEFUL:
      return GameSetting::getUseful(item.id);
    case Kinds::KIND_DECORATION:
      return GameSetting::getDecoration(item.id);
    case Kinds::KIND_UTENSIL:
      return GameSetting::getUtensil(item.id);
    case Kinds::KIND_STAMP:
      return GameSetting::getStamp(item.id);
    case Kinds::KIND_AVATAR:
      return GameSetting::getAvatar(item.id);
    case Kinds::KIND_COMMENT:
      return GameSetting::getCommentDef(item.id);
    default:
      return nullptr;
  }
}

std::string YolkmoteUtil::getKitchenwareNameByRecipeNote(const RecipeNoteDef& note) {
  const std::string type = std::to_string(kitchenwareType(note));
  return GameSetting::getUIText("kitchenware.type.name." + type) + " " + onOneLine(note.name);
}

std::string YolkmoteUtil::getSpineName(int32_t yolkmoteId) {
  return ofYolkmote(yolkmoteId, "yolkmote-%1-manually_spine");
}
std::string YolkmoteUtil::getRoomName(int32_t decorationId) {
  return StringUtil::format("room-%1-bg",
                            GameSetting::getDecoration(decorationId) ? decorationId : 1);
}
std::string YolkmoteUtil::getCollectionIconName(int32_t yolkmoteId) {
  return ofYolkmote(yolkmoteId, "yolkmote-%1-icon_collection");
}
std::string YolkmoteUtil::getARYolkmoteIconName(int32_t yolkmoteId) {
  return ofYolkmote(yolkmoteId, "yolkmote-%1-icon_ar");
}
std::string YolkmoteUtil::getYolkmoteRsrcIconName(int32_t rsrc) {
  return StringUtil::format("yolkmote-%1-icon", rsrc);
}
std::string YolkmoteUtil::getARStampIconName(int32_t stampId) {
  return ofStamp(stampId, "stamp-%1-icon");
}
std::string YolkmoteUtil::getARStampName(int32_t stampId) {
  return ofStamp(stampId, "stamp-%1-stamp");
}
std::string YolkmoteUtil::getDropItemIconName(const TouchEventParam& event) {
  return "item-" + std::to_string(event.event & 0xFF);
}

}  // namespace yolkmote
