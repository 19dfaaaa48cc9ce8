/*
 * Checks how texts, links and other definitions are looked up once a game definition is installed.
 * Texts come from two dictionaries, one for the whole game and one for its start, and the tests
 * settle which of them answers and what stands in for an unknown key. Links get the server's
 * address before the definition is installed. The value tables at the end are computed from their
 * arguments alone.
 */
#include "data/GameSetting.h"

#include "data/DataHooks.h"
#include "data/Links.h"
#include "data/PlayerTest.h"
#include "data/compati/FeatureDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/PromotionDefs.h"
#include "engine/EngineServices.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {
namespace {

class GameSettingTest : public PlayerTest {};

TEST_F(GameSettingTest, textsComeFromTheRightDictionary) {
  // Passes installed definitions on to the engine, where the layout texts at the end of the test
  // are looked up. It is set before define() installs them.
  dataHooks().masterDataInstalled = EngineServices::useMasterData;
  // "both" and "empty" are in both dictionaries with different texts, so that a wrong order of
  // lookup shows.
  define(R"({
    "dict": {"uitext": {"both": "all", "full": "F", "empty": "", "list": "a\\,b,c,,d"},
             "others": {"url": "game"}, "guide": {"talk.1": "hello"}, "textplain": {"p": "plain"},
             "notice": ["first"], "hintNum": 3},
    "initDict": {"uitext": {"both": "start", "init": "I", "empty": "not this"},
                 "others": {"langs": "ja,en", "lv": 5, "text": "0"}}})");
  using S = GameSetting;
  // The getters for the start ask only initDict, while the others try dict first and then
  // initDict. A key that is there with an empty text counts as found. An unknown key comes back
  // with a question mark in front, except from getTextPlain(), which returns it bare. In "list"
  // the escaped comma doesn't separate, so its parts are "a,b", "c", an empty one and "d".
  const struct {
    std::string text, expected;
  } cases[] = {
      {S::getUIText("both"), "all"},
      {S::getUIText("init"), "I"},
      {S::getUIText("empty"), ""},
      {S::getUIText("none"), "?none"},
      {S::getInitUIText("both"), "start"},
      {S::getInitUIText("full"), "?full"},
      {S::getOtherText("url"), "game"},
      {S::getOtherText("langs"), "ja,en"},
      {S::getInitOtherText("url"), "?url"},
      {S::getGuideText("talk.1"), "hello"},
      {S::getGuideText("talk.2"), "?talk.2"},
      {S::getTextPlain("p"), "plain"},
      {S::getTextPlain("q"), "q"},
      {S::getNotice(0), "first"},
      {S::getNotice(1), "?1"},
      {S::getNotice(-1), "?-1"},
      {S::getUITextArray("list", 0), "a,b"},
      {S::getUITextArray("list", 1), "c"},
      {S::getUITextArray("list", 2), ""},
      {S::getUITextArray("list", 3), "d"},
      {S::getUITextArray("list", 4), "?list"},
      {S::getUITextArray("none", 0), "?none"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
  EXPECT_EQ(S::getInitOtherInt("lv"), 5);
  // The value is the text "0" and not a number, so the given default 1 is returned.
  EXPECT_EQ(S::getInitOtherInt("text", 1), 1);
  EXPECT_EQ(S::getOtherTextWithOutKey("none"), std::nullopt);
  // Layouts read a merged table, in which the texts of the start win.
  EXPECT_EQ(*vorel::VorelGlobal::getUIText("both"), "start");
  EXPECT_EQ(*vorel::VorelGlobal::getUIText("full"), "F");
}

TEST_F(GameSettingTest, linksNameTheServerThatTheGamePlaysOn) {
  // The placeholder stands in texts, lists and single fields, once in the middle of a text. "lv"
  // is a number among texts and has to stay one.
  const auto def = record<GameDef>(R"({
    "dict": {"others": {"page": "{server}/a", "local": "rsrc/a"}},
    "initDict": {"others": {"share": "{server}/b", "lv": 5}},
    "linkageMap": {"1": {"id": 1, "linkUrl": ["direct!navigate!{server}/c"]}},
    "bannerTable": {"1": {"id": 1, "webURL": ["{server}/d"]}},
    "promotionVideoMap": {"1": {"id": 1, "urlGoogle": "{server}/e"}}})");
  // Changes the definition itself, so it comes before install() and the getters need to know
  // nothing of the placeholder.
  fillInLinks(*def, "http://127.0.0.1:9000");
  GameSetting::install(def);
  using S = GameSetting;
  EXPECT_EQ(S::getOtherText("page"), "http://127.0.0.1:9000/a");
  EXPECT_EQ(S::getOtherText("local"), "rsrc/a");
  EXPECT_EQ(S::getInitOtherText("share"), "http://127.0.0.1:9000/b");
  EXPECT_EQ(S::getInitOtherInt("lv"), 5);
  EXPECT_EQ(S::def().linkageMap.at(1)->getUrl(0), "direct!navigate!http://127.0.0.1:9000/c");
  EXPECT_EQ(S::def().bannerTable.at(1)->webURL->at(0), "http://127.0.0.1:9000/d");
  EXPECT_EQ(S::def().promotionVideoMap.at(1)->urlGoogle, "http://127.0.0.1:9000/e");
}

TEST_F(GameSettingTest, definitionsAnswerLookupsWithRulesOfTheirOwn) {
  define(R"({
    "commentMap": {"1": {"id": 1, "name": "hi"}, "2": {"id": 2, "name": "bye"}},
    "arExpansionGoodsMap": {"12": {"id": 12}, "102": {"id": 102}},
    "usefulMap": {"5": {"id": 5, "privately": true}, "6": {"id": 6}},
    "kitchenwareMap": {"1": {"id": 1, "type": 2, "grade": 1}, "2": {"id": 2, "type": 2}},
    "rule": {"disableBannerOSVersionMap": {"android_4": ["ad"], "9.": []}}})");
  using S = GameSetting;
  EXPECT_EQ(S::getComment(2), "bye");
  // An unknown comment falls back to the one with id 1.
  EXPECT_EQ(S::getComment(9), "hi");
  EXPECT_EQ(S::getARExpansionGoodsAtCount(1, 2)->id, 102);
  EXPECT_EQ(S::getARExpansionGoodsAtCount(0, 2)->id, 12);
  EXPECT_EQ(S::getARExpansionGoodsAtCount(0, 3), nullptr);
  EXPECT_TRUE(S::isPrivately(ItemParam::KIND_USEFUL, 5));
  EXPECT_FALSE(S::isPrivately(ItemParam::KIND_USEFUL, 6));
  // A useful item without a definition counts as private, but a kind that has no such mark
  // doesn't.
  EXPECT_TRUE(S::isPrivately(ItemParam::KIND_USEFUL, 7));
  EXPECT_FALSE(S::isPrivately(9, 7));
  // Item 2 names no grade, which is read as 0.
  EXPECT_EQ(S::getKitchenwareByType(2, 0)->id, 2);
  EXPECT_EQ(S::getKitchenwareByType(3, 0), nullptr);
  // Both the version and the company are compared by their beginnings: "android_4" covers
  // "android_4.4", and "ad" covers "adco".
  EXPECT_FALSE(S::isEnableBannerByPlatformVersion("android_4.4", "adco"));
  EXPECT_TRUE(S::isEnableBannerByPlatformVersion("android_4.4", "other"));
  EXPECT_TRUE(S::isEnableBannerByPlatformVersion("android_5", "adco"));
}

TEST_F(GameSettingTest, valueTablesStepAndRunInLines) {
  SequenceTable steps;
  steps.values = {{1, 2, 3}};
  steps.rate = 2;
  steps.offset = 1;
  steps.indexOffset = 10;
  // Index 11 is place 11 - 10 = 1, which gives 2 * 2 + 1 = 5. Indexes before or behind the table
  // take its first or last value, so 9 gives 3 and 20 gives 7.
  for (const auto& [index, value] : std::map<int32_t, double>{{9, 3}, {10, 3}, {11, 5}, {20, 7}})
    EXPECT_EQ(GameSetting::getSequenceValue(steps, index), value) << index;

  LinearTable lines;
  lines.indexes = {{0, 10, 20}};
  lines.values = {{0, 100, 150}};
  lines.rate = 1;
  // Between two points the value runs in a straight line, so 15 gives 125. Outside, the nearest
  // line goes on: -5 gives -50 with a slope of 10, and 25 gives 150 + 5 * 5 = 175.
  for (const auto& [index, value] :
       std::map<int32_t, double>{{-5, -50}, {5, 50}, {10, 100}, {15, 125}, {25, 175}})
    EXPECT_EQ(GameSetting::getLinearValue(lines, index), value) << index;
  // One point makes no line, so its value holds for every index.
  lines.indexes = {{3}};
  lines.values = {{7}};
  EXPECT_EQ(GameSetting::getLinearValue(lines, 99), 7);
}

}  // namespace
}  // namespace yolkmote
