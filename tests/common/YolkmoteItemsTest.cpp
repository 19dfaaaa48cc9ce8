/*
 * Checks how an item's kind and id turn into picture names, names, descriptions and number texts.
 * One JSON string defines a thing for the kinds that have records; the fixture installs it and
 * logs in a player, and the tests then run tables of cases through the static functions of
 * YolkmoteUtil. The expected values come from two sources: the rsrc number of a record goes into
 * the picture names, while the texts come either from the record or from uitext keys that end in
 * the number of the kind.
 */
#include "common/YolkmoteUtil.h"
#include "data/PlayerTest.h"
#include "data/compati/ItemParam.h"
#include "data/compati/ProgressData.h"

namespace yolkmote {
namespace {

using Kinds = ItemKinds;

// Some kinds, such as 2, 3 and 14, have no name text here. Their lookup gives a question mark
// followed by the key, which is what the cases expect. The \n in the note's name is a JSON escape,
// so the loaded record holds a real line break.
constexpr const char* THINGS = R"({
  "dict": {"uitext": {
    "item.name.0": "Money", "item.name.1": "Metal", "item.name.15": "Points",
    "item.name.16": "%1-day pass", "item.name.99": "New",
    "item.num.0": "%1 coins", "item.num.1": "%1 pieces", "item.num.8": "x %1",
    "item.num.16": "%1 days", "item.num.17": "x %1", "mult.mark": "*%1",
    "kitchenware.type.name.2": "Pot", "lockedRecipeNote.desc": "%2, for the %1"}},
  "kitchenwareMap": {"1": {"type": 2, "rsrc": 11, "name": "Big pot", "desc": "It is big"}},
  "recipeNoteMap": {"1": {"kitchenwareId": 1, "name": "Soups \nand stews", "desc": "Warm"}},
  "yolkmoteMap": {"1": {"rsrc": 12, "name": "Leafy", "desc": "Green"}},
  "usefulMap": {"1": {"rsrc": 13, "name": "Drink", "desc": "Cold"}},
  "decorationMap": {"1": {"rsrc": 14, "name": "Wall", "desc": "Striped"}},
  "utensilMap": {"1": {"rsrc": 15, "name": "Book", "desc": "Read"}},
  "stampMap": {"1": {"rsrc": 16, "name": "Star", "desc": "Shines"}},
  "avatarMap": {"1": {"rsrc": 17, "name": "Cook", "desc": "White hat"}},
  "commentMap": {"1": {"name": "Hello"}},
  "monthlyPremiumBonusTable": {"1": {"validDays": 30}},
  "onlyShowMap": {"1": {"rsrc": 18, "name": "Parcel", "desc": "Somewhere"}},
  "setItemMap": {
    "1": {"items": [{"kind": 10, "id": 1, "num": 1}, {"kind": 1, "num": 5}]},
    "2": {"items": [{"kind": 10, "id": 1, "num": 1}, {"kind": 1, "num": 5}], "rsrc": 7},
    "3": {"items": [{"kind": 10, "id": 1, "num": 1}]},
    "4": {"items": [{"kind": 10, "id": 1, "num": 1}],
          "alternativeParam": {"rsrc": 8, "items": [{"kind": 0, "num": 900}]}},
    "5": {"alternativeParam": {"items": [{"kind": 8, "id": 1, "num": 2}]}},
    "6": {"alternativeParam": {}}}})";

class YolkmoteItemsTest : public PlayerTest {
 protected:
  YolkmoteItemsTest() {
    define(THINGS);
    // Because utensil 1 is owned, the sets below pass over their item of kind 10 with id 1.
    // Without this login set 1 would have the book to show, not the metal.
    login(R"({"utensilMap": {"1": {"id": 1, "acquired": true}}})");
  }
};

// A recipe note has no rsrc: note 1 leads to kitchenware 1, whose type 2 gives "recipe-2_icon",
// and its name loses the line break. KIND_RECIPE and KIND_YOLKMOTE both read yolkmoteMap and so
// share the pictures of rsrc 12. The pass gets its 30 from validDays. Kind 99 has no pictures, yet
// its name is still looked up.
TEST_F(YolkmoteItemsTest, EveryKindHasItsPicturesAndTexts) {
  struct Case {
    int32_t kind;
    const char *icon, *image, *name, *desc;
  };
  const Case cases[] = {
      {Kinds::KIND_MONEY, "other-money", "other-money_image", "Money", ""},
      {Kinds::KIND_FREE_METAL, "other-metal", "other-metal_image", "Metal", ""},
      {Kinds::KIND_CHARGE_METAL, "other-metal", "other-metal_image", "?item.name.2", ""},
      {Kinds::KIND_SUB_METAL, "other-metal_sub", "other-metal_sub_image", "?item.name.3", ""},
      {Kinds::KIND_KITCHENWARE, "kitchenware-11-icon_s", "kitchenware-11-image", "Big pot",
       "It is big"},
      {Kinds::KIND_RECIPE_NOTE, "recipe-2_icon", "recipe-2_image", "Soups and stews", "Warm"},
      {Kinds::KIND_RECIPE, "yolkmote-12-icon_ar", "yolkmote-12-icon", "Leafy", "Green"},
      {Kinds::KIND_YOLKMOTE, "yolkmote-12-icon_ar", "yolkmote-12-icon", "Leafy", "Green"},
      {Kinds::KIND_USEFUL, "useful-13_icon", "useful-13_image", "Drink", "Cold"},
      {Kinds::KIND_DECORATION, "other-room", "room-14-image", "Wall", "Striped"},
      {Kinds::KIND_UTENSIL, "utensil-15", "", "Book", "Read"},
      {Kinds::KIND_STAMP, "stamp-16-icon", "stamp-16-image", "Star", "Shines"},
      {Kinds::KIND_AVATAR, "avatar-17_icon", "avatar-17_image", "Cook", "White hat"},
      {Kinds::KIND_COMMENT, "other-comment", "other-comment_image", "Hello", ""},
      {Kinds::KIND_CHARGE_MONEY, "other-money", "other-money_image", "?item.name.14", ""},
      {Kinds::KIND_RANKING_POINT, "", "", "Points", ""},
      {Kinds::KIND_MONTHLY_BONUS, "other-metal_pack", "other-metal_pack_image", "30-day pass", ""},
      {Kinds::KIND_ONLY_SHOW, "onlyshow-18_icon", "onlyshow-18_image", "Parcel", "Somewhere"},
      {99, "", "", "New", ""},
  };
  for (const Case& each : cases) {
    EXPECT_EQ(YolkmoteUtil::getItemIconName(each.kind, 1), each.icon);
    EXPECT_EQ(YolkmoteUtil::getItemImageName(each.kind, 1), each.image);
    EXPECT_EQ(YolkmoteUtil::getItemName(each.kind, 1), each.name);
    EXPECT_EQ(YolkmoteUtil::getItemDesc(each.kind, 1), each.desc);
    // Relies on the kinds from KIND_KITCHENWARE to KIND_COMMENT being numbered in a row. The
    // monthly bonus and KIND_ONLY_SHOW have tables too but lie outside the range, and getItemDef()
    // returns null for them. A kind added inside the range needs a definition with id 1 above.
    const bool hasDef = each.kind >= Kinds::KIND_KITCHENWARE && each.kind <= Kinds::KIND_COMMENT;
    EXPECT_EQ(YolkmoteUtil::getItemDef({each.kind, 1, 1}) != nullptr, hasDef) << each.kind;
    if (hasDef) {
      // Unlike a missing text, an id without a record leaves no question mark behind; the name is
      // simply empty.
      EXPECT_EQ(YolkmoteUtil::getItemName(each.kind, 404), "") << "not defined";
    }
  }
  // The first word is the name of the kitchenware's type, "Pot" for type 2, and not that of the
  // piece, which would be "Big pot".
  EXPECT_EQ(YolkmoteUtil::getKitchenwareNameByRecipeNote(*GameSetting::getRecipeNote(1)),
            "Pot Soups and stews");
}

// Money stands as its number alone and an avatar as its name alone, even though the number text
// for avatars is missing. The item.num texts get the number with commas, mult.mark gets the bare
// digits. For the pass the number text shows the 30 valid days, so the count 1234567 appears just
// behind the mark.
TEST_F(YolkmoteItemsTest, NumbersStandWhereTheKindWantsThem) {
  struct Case {
    int32_t kind;
    const char *number, *nameAndNumber, *nameAndTimes;
  };
  const Case cases[] = {
      {Kinds::KIND_MONEY, "1,234,567 coins", "1,234,567 coins", "1,234,567 coins"},
      {Kinds::KIND_FREE_METAL, "1,234,567 pieces", "Metal 1,234,567 pieces", "Metal*1234567"},
      {Kinds::KIND_AVATAR, "?item.num.12", "Cook", "Cook"},
      {Kinds::KIND_USEFUL, "x 1,234,567", "Drink x 1,234,567", "Drink*1234567"},
      {Kinds::KIND_MONTHLY_BONUS, "30 days", "30-day pass 30 days", "30-day pass*1234567"},
  };
  for (const Case& each : cases) {
    const ItemParam item(each.kind, 1, 1'234'567);
    EXPECT_EQ(YolkmoteUtil::getItemParamNum(item), each.number);
    EXPECT_EQ(YolkmoteUtil::getItemParamNameAndNum(item), each.nameAndNumber);
    EXPECT_EQ(YolkmoteUtil::getItemParamNameAndMultNum(item), each.nameAndTimes);
  }
}

// A set is shown as an item the player can still get. In set 1 the book is owned, which leaves 5
// pieces of metal; in set 3 nothing is left and the texts are empty. Set 4 is used up as well, but
// its alternativeParam steps in with 900 coins. An rsrc on the set or on the alternative changes
// the picture alone: set 2 still has the name and number of the metal.
TEST_F(YolkmoteItemsTest, ASetShowsWhatThePlayerCanStillReceive) {
  struct Case {
    int32_t set;
    const char *image, *name, *number;
    bool isAlternative;
  };
  // The player has the book.
  const Case cases[] = {{1, "other-metal_image", "Metal", "5 pieces", false},
                        {2, "setitem-setitem_7_image", "Metal", "5 pieces", false},
                        {3, "", "", "", false},
                        {4, "setitem-alternative_8_image", "Money", "900 coins", true},
                        {5, "useful-13_image", "Drink", "x 2", true},
                        {6, "", "", "", true},
                        {404, "", "", "", false}};
  for (const Case& each : cases) {
    const auto item = std::make_shared<ItemParam>(Kinds::KIND_SET_ITEM, each.set, 1);
    EXPECT_EQ(YolkmoteUtil::getItemImageName(item->kind, item->id), each.image) << each.set;
    EXPECT_EQ(YolkmoteUtil::getItemParamName(*item), each.name) << each.set;
    EXPECT_EQ(YolkmoteUtil::getItemParamNum(*item), each.number) << each.set;
    // What counts is that an alternativeParam is there, not what it holds: set 6 is alternative
    // with an empty one, while the unknown set 404 is not.
    EXPECT_EQ(YolkmoteUtil::isAlternativeItem(item), each.isAlternative) << each.set;
  }
  EXPECT_FALSE(YolkmoteUtil::isAlternativeItem(nullptr));
}

TEST_F(YolkmoteItemsTest, NamesOfFurtherPictures) {
  TouchEventParam drop;
  // The 3 at the end goes into the name, and the 0x1200 above it is dropped.
  drop.event = 0x1203;
  EXPECT_EQ(YolkmoteUtil::getDropItemIconName(drop), "item-3");
  EXPECT_EQ(YolkmoteUtil::getSpineName(1), "yolkmote-12-manually_spine");
  EXPECT_EQ(YolkmoteUtil::getCollectionIconName(1), "yolkmote-12-icon_collection");
  EXPECT_EQ(YolkmoteUtil::getARYolkmoteIconName(1), "yolkmote-12-icon_ar");
  // Takes the rsrc number itself, so 5 goes straight into the name although no creature 5 is
  // defined. The creature functions around it take an id and find rsrc 12 through yolkmoteMap.
  EXPECT_EQ(YolkmoteUtil::getYolkmoteRsrcIconName(5), "yolkmote-5-icon");
  EXPECT_EQ(YolkmoteUtil::getARStampIconName(1), "stamp-16-icon");
  EXPECT_EQ(YolkmoteUtil::getARStampName(1), "stamp-16-stamp");
}

}  // namespace
}  // namespace yolkmote
