/*
 * Checks the small lookups and decisions of the definition and player data classes, without
 * reading or writing bytes. Each test builds objects in memory, sets the few fields that matter
 * and asks their methods. Much of it concerns the edges: lists that are not set, positions past
 * the end, prices without a match and the limits of a time span. The answers there are plain
 * values such as null, 0, -1 or an empty optional, and callers can rely on them.
 */
#include <gtest/gtest.h>

#include "data/compati/FeatureDefs.h"
#include "data/compati/Friends.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {
namespace {

using Ints = std::vector<int32_t>;
using Texts = std::vector<std::string>;

TEST(ItemParam, PresentationOfEveryKind) {
  // By kind from -1 to 19: has a number, only number, only name, name and number.
  const char* expected[] = {"----", "yy--", "y--y", "y--y", "y--y", "--y-", "--y-",
                            "--y-", "y--y", "y--y", "--y-", "--y-", "y--y", "--y-",
                            "--y-", "yy--", "----", "----", "---y", "----", "----"};
  // The table is read at kind + 1, so it needs one entry for each kind from -1 up to and including
  // KIND_NUM. A new kind without a new entry would read past its end.
  for (int32_t kind = -1; kind <= ItemParam::KIND_NUM; ++kind) {
    const auto answer = [](bool yes) { return yes ? 'y' : '-'; };
    const std::string found = {
        answer(ItemParam(kind, 0, 0).hasNumber()), answer(ConvertParam::useOnlyNum(kind)),
        answer(ItemParam::useOnlyName(kind)), answer(ItemParam::useOnlyNameAndNum(kind))};
    // The four answers don't follow from each other: kind 17 expects "---y", name and number,
    // although hasNumber() says no.
    EXPECT_EQ(found, expected[kind + 1]) << kind;
  }
}

TEST(VoiceDef, BaseStepStandsBeforeTheOthers) {
  auto first = std::make_shared<VoiceParam>();
  first->resources = {{7, 8}};
  VoiceDef voice;
  voice.name = "base";
  voice.params = {{first, std::make_shared<VoiceParam>()}};

  // Without rsrc there is no base step, and step 0 is the first of the params.
  EXPECT_EQ(voice.length(), 2);
  EXPECT_EQ(voice.getResources(0), Ints({7, 8}));
  // Setting rsrc puts a step in front and moves the others up by one: 7 and 8 go from step 0 to
  // step 1. The base step takes the name of the voice, a delay of 0 and one offset that isn't set.
  voice.rsrc = 5;
  EXPECT_EQ(voice.length(), 3);
  EXPECT_EQ(voice.getResources(0), Ints{5});
  EXPECT_EQ(voice.getNames(0), Texts{"base"});
  EXPECT_EQ(voice.getDelays(0), Ints{0});
  EXPECT_EQ(voice.getOffsets(0), std::vector<MaybeList<int32_t>>{std::nullopt});
  EXPECT_EQ(voice.getResources(1), Ints({7, 8}));
  // The steps are 0 to 2 now, so 3 is the first position past the end.
  EXPECT_FALSE(voice.getResources(3));
  EXPECT_FALSE(voice.getOffsets(3));
}

TEST(UsefulDef, SumsAndFindsAbilities) {
  const auto ability = [](int32_t type, int32_t value) {
    auto param = std::make_shared<AbilityParam>();
    param->type = type;
    param->values = {{value}};
    return param;
  };
  UsefulDef useful;
  // Neither list of abilities is set yet, which has to give the same calm answers as an empty one
  // would.
  EXPECT_FALSE(useful.hasAbility());
  EXPECT_FALSE(useful.getTypesAtFlags(1024));
  EXPECT_EQ(useful.getUniqueType(), -1);

  useful.abilities = {
      {ability(AbilityParam::TYPE_GET_PTS_COOK, 10), ability(AbilityParam::KIND_SUCCESS_PROB, 20),
       ability(AbilityParam::TYPE_SUCCESS_PROB, 30), ability(AbilityParam::TYPE_SUCCESS_PROB, 40)}};
  // 1032 is 1024 + 8 and contains the flag asked for; 515 is 512 + 3 and doesn't.
  EXPECT_EQ(useful.getTypesAtFlags(1024), Ints{1032});
  EXPECT_EQ(useful.getUniqueType(), 515);
  // 30 + 40: abilities of the same type add up, and the 20 stands under another type.
  EXPECT_EQ(useful.sumAbilities(515), 70);
  EXPECT_TRUE(useful.existsAbilityKind(AbilityParam::KIND_GET_PTS_COOK));
  // The success abilities stand in the other list so far; only assistAbilities count here.
  EXPECT_FALSE(useful.hasSuccessInAssistAbilities());
  useful.assistAbilities = useful.abilities;
  EXPECT_TRUE(useful.hasSuccessInAssistAbilities());
  EXPECT_FALSE(useful.hasHappeningInAssistAbilities());
  // The ability has one value, so position 1 gives 0.
  EXPECT_EQ(useful.abilities->front()->getValue(1), 0);
}

TEST(SetItemDef, TermEndsBeforeItsLastSecond) {
  SetItemDef set;
  set.startTimeSec = 100;
  EXPECT_FALSE(set.inTerm(99));
  // As long as endTimeSec isn't set, the term has no end.
  EXPECT_TRUE(set.inTerm(1'000'000));
  set.endTimeSec = 200;
  EXPECT_TRUE(set.inTerm(199));
  EXPECT_FALSE(set.inTerm(200));
}

TEST(PurchasePresentDef, ExactPriceGoesBeforeAnyPrice) {
  PurchasePresentDef def;
  def.presents.emplace();
  for (const int32_t price : {0, 500, 0}) {
    def.presents->push_back(std::make_shared<PurchasePresentItemDef>());
    def.presents->back()->price = price;
  }
  EXPECT_EQ(def.getItem(500), def.presents->at(1));
  // Price 0 stands for any price. With two such entries, at 0 and 2, the later one is taken.
  EXPECT_EQ(def.getItem(300), def.presents->at(2));
  // Now no entry has price 0 or 300, so nothing is left to fall back on.
  def.presents->at(0)->price = def.presents->at(2)->price = 100;
  EXPECT_EQ(def.getItem(300), nullptr);
}

TEST(Definitions, LookupsPastTheEnd) {
  ScreeningDef screening;
  EXPECT_EQ(screening.getFlagValue(0), 0);
  screening.flags = Bytes{0, 255};
  // Flags are unsigned: the byte 255 doesn't turn into -1.
  EXPECT_EQ(screening.getFlagValue(1), 255);
  EXPECT_EQ(screening.getFlagValue(2), 0);
  EXPECT_EQ(screening.getFlagValue(-1), 0);

  GachaDef gacha;
  gacha.ratesAtKind = {{10, 20}};
  EXPECT_EQ(gacha.getRateAtKind(1), 20);
  EXPECT_EQ(gacha.getRateAtKind(7), 0);

  LinkageDef linkage;
  EXPECT_EQ(linkage.getUrl(1), "");
  linkage.linkUrl = {{"ios"}};
  // Position 1 is past the end of the list, and the only link there is serves instead.
  EXPECT_EQ(linkage.getUrl(1), "ios");

  FriendlyDef friendly;
  EXPECT_EQ(friendly.getLastParam(), nullptr);
  friendly.params = {{std::make_shared<FriendlyParam>()}};
  EXPECT_EQ(friendly.getParam(0), friendly.getLastParam());
  EXPECT_EQ(friendly.getParam(1), nullptr);
}

TEST(Definitions, Creatures) {
  YolkmoteDef creature;
  creature.name = "egg";
  // As long as wrappedName isn't set, the plain name stands in for it.
  EXPECT_EQ(creature.getWrappedName(), "egg");
  creature.wrappedName = "e\ngg";
  EXPECT_EQ(creature.getWrappedName(), "e\ngg");
  EXPECT_FALSE(creature.existsHappening());
  creature.roulettes = {{std::make_shared<PossibleRouletteParam>()}};
  // A roulette alone isn't enough, one of them has to be of the happening type.
  EXPECT_FALSE(creature.existsHappening());
  creature.roulettes->front()->type = YolkmoteDef::ROULETTE_HAPPENING;
  EXPECT_TRUE(creature.existsHappening());

  RecipeNoteDef note;
  note.appends = {{5}};
  note.happeningIds = {{6}};
  EXPECT_TRUE(note.existsInRecipe(5));
  // Only the appended ids belong to the recipe here; 6 is among the happenings.
  EXPECT_FALSE(note.existsInRecipe(6));

  KitchenwareData slot;
  EXPECT_FALSE(slot.existsUsefulIdInAssist(3));
  slot.assistUsefulIds = {{3}};
  EXPECT_TRUE(slot.existsUsefulIdInAssist(3));
}

TEST(TouchInfo, NextEventComesLater) {
  TouchInfo info;
  EXPECT_EQ(info.next(nullptr), nullptr);
  info.params.emplace();
  for (const int32_t touchNum : {10, 10, 30}) {
    info.params->push_back(std::make_shared<TouchEventParam>());
    info.params->back()->touchNum = touchNum;
  }
  EXPECT_EQ(info.next(nullptr), info.params->at(0));
  // The next event needs a larger touchNum, not just a later position: after the first 10 comes
  // 30, and the second 10 is skipped.
  EXPECT_EQ(info.next(info.params->at(0)), info.params->at(2));
  EXPECT_EQ(info.next(info.params->at(2)), nullptr);
}

TEST(TouchEventParam, EventCode) {
  TouchEventParam event;
  event.touchNum = 30;
  event.event = TouchEventDef::EVENT_SOY_SAUCE_FISH_GOLD;
  event.paramByte = -4;
  // The event code is 1287, which is 1280 + 7: the low part is the touch index, and the flags
  // stand above it.
  EXPECT_EQ(event.getTouchIndex(), 7);
  EXPECT_TRUE(event.isPlayVoice());
  EXPECT_TRUE(event.isPlayRamdomVoice());
  EXPECT_TRUE(event.isDropItem());
  EXPECT_FALSE(event.isDropItem0());
  EXPECT_FALSE(event.isHeaven());
  EXPECT_EQ(event.toString(), "30,1287,0,-4");
}

TEST(UserProfileData, CommentIdIsUnsigned) {
  UserProfileData profile;
  profile.comment = -1;
  // The low 16 bits are taken as unsigned, so -1 becomes 65536 - 1.
  EXPECT_EQ(profile.getComment(), 65535);
  profile.comment = 12;
  EXPECT_EQ(profile.getComment(), 12);
}

}  // namespace
}  // namespace yolkmote
