/*
 * Checks helpers that combine game definitions, the player's data and the engine. The first
 * fixture needs definitions and a player; the second starts the engine with a fake server, because
 * its helpers load pictures and fonts, measure sprites or send packets. Where a helper reports
 * through a callback, the test calls it, lets the engine run, answers or fails the request if
 * there is one, and then looks at what has arrived.
 */
#include "common/YolkmoteUtil.h"

#include "data/PlayerTest.h"
#include "data/compati/Friends.h"
#include "data/compati/Mails.h"
#include "data/compati/ProgressData.h"
#include "data/device/LocalData.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "platform/quorral/display/Image.h"
#include "support/EngineTest.h"
#include "support/FakeSession.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {
namespace {

class YolkmoteUtilTest : public PlayerTest {};

// Languages without an entry of their own, the empty one included, fall back to "en". Chinese is
// split by region: zh-HK goes to "tw" together with zh-TW, and zh-CN to "cn". "th" falls back here
// too, although isTranslateByTf() is asked about it as a locale.
TEST_F(YolkmoteUtilTest, LanguagesOfTheDeviceAndTheGame) {
  const std::pair<const char*, const char*> cases[] = {
      {"ja", "ja"},    {"ko", "ko"}, {"cn", "cn"}, {"zh-CN", "cn"}, {"tw", "tw"}, {"zh-TW", "tw"},
      {"zh-HK", "tw"}, {"en", "en"}, {"fr", "en"}, {"pt", "en"},    {"th", "en"}, {"", "en"}};
  for (const auto& [language, expected] : cases) {
    EXPECT_EQ(YolkmoteUtil::getEnableLocal(language), expected) << language;
  }
  for (const char* locale : {"ja", "en", "ko", "cn", "tw"})
    EXPECT_TRUE(YolkmoteUtil::isTranslateByTf(locale));
  for (const char* locale : {"pt", "id", "th", "vi"})
    EXPECT_FALSE(YolkmoteUtil::isTranslateByTf(locale));

  define("{}");
  EXPECT_FALSE(YolkmoteUtil::isMultiLang());
  define(R"({"initDict": {"others": {"langs": "ja,en"}}})");
  EXPECT_TRUE(YolkmoteUtil::isMultiLang());
}

// In ranking 2 the player's area picks the content through groupIdIndexMap. Area 1 gets index 0
// with table 1, and area 2 gets index 1, which isn't about deliveries and yields 0 points. Area 3
// has no entry and area 4 points to index 9 of a list of three; hasDefaultGroupContent sends both
// to the last content with table 2.
TEST_F(YolkmoteUtilTest, PointsForADeliveryComeFromTheFirstRankingThatKnowsTheCreature) {
  // Ranking 1 isn't about deliveries; in ranking 2 the areas 1 and 2 have contents of their own.
  define(R"({
    "rule": {"presentDeliverPtsPercent": 200},
    "rankingMap": {
      "1": {"id": 1, "content": [{"type": 3}]},
      "2": {"id": 2, "groupType": 1, "groupIdIndexMap": {"1": 0, "2": 1, "4": 9},
            "hasDefaultGroupContent": true,
            "content": [{"type": 5, "deliverTableId": 1, "deliverPtsPercentMap": {"100": [50]}},
                        {"type": 3},
                        {"type": 5, "deliverTableId": 2}]}},
    "deliverPointTableMap": {"1": {"yolkoPointMap": {"100": [15, 0], "101": [7, 1]}},
                             "2": {"yolkoPointMap": {"100": [2000000000, 0]}}}})");
  login(R"({"area": 1})");
  UserDataWrapper::eventPart().update(
      {record<EventData>(R"({"id": 1, "rankingId": 1, "endTallyRestTimeSecs": 9,
                             "endRestTimeSecs": 9, "attendable": true})"),
       record<EventData>(R"({"id": 2, "rankingId": 2, "endTallyRestTimeSecs": 9,
                             "endRestTimeSecs": 9, "attendable": true})")});
  struct Case {
    int32_t area, creature;
    bool isPresent;
    int32_t expected;
  };
  // A present scales the points by a percentage. Creature 100 has 50 of its own, so 15 * 50 / 100
  // = 7.5 is cut down to 7. Creature 101 has none and takes the 200 from the rule: 7 * 200 / 100 =
  // 14. Creature 102 isn't in the table and gives 0.
  const Case cases[] = {{1, 100, false, 15},
                        {1, 100, true, 7},
                        {1, 101, true, 14},  // without a percentage of its own
                        {1, 102, true, 0},
                        {2, 100, true, 0},
                        {3, 100, false, 2'000'000'000},  // no entry: the last content
                        {4, 100, false, 2'000'000'000}};
  for (const Case& each : cases) {
    UserProfileData profile;
    profile.area = each.area;
    EXPECT_EQ(YolkmoteUtil::getDeliverPoint(profile, each.creature, each.isPresent), each.expected)
        << each.area << " " << each.creature;
  }
  // The argument is the type of a content, not the id of a ranking: 3 is open through ranking 1
  // and 5 through ranking 2.
  EXPECT_TRUE(YolkmoteUtil::isOpenRanking(3));
  EXPECT_TRUE(YolkmoteUtil::isOpenRanking(5));
  EXPECT_FALSE(YolkmoteUtil::isOpenRanking(4));
  UserDataWrapper::eventPart().update({});
  EXPECT_FALSE(YolkmoteUtil::isOpenRanking(5));

  const auto grouped = record<RankingDef>(
      R"({"groupType": 1, "groupIdIndexMap": {"1": 0}, "content": [{"type": 5}]})");
  UserProfileData elsewhere;
  elsewhere.area = 3;
  EXPECT_FALSE(YolkmoteUtil::getRankingContent(elsewhere, *grouped, 5));
  grouped->hasDefaultGroupContent = true;
  // The default is the last content, which an empty list doesn't have, so the switch alone must
  // not lead to a result.
  grouped->content = {};
  EXPECT_FALSE(YolkmoteUtil::getRankingContent(elsewhere, *grouped, 5)) << "no contents at all";
}

TEST_F(YolkmoteUtilTest, SmallTexts) {
  define(R"({"dict": {"uitext": {"mail.present.yolkmote": "%1 for you",
                                 "common.unlock.use.level": "From level %1 on"}},
             "initDict": {"others": {"friend.unlock.lv": 3}}})");
  SystemMailData mail;
  // The part after a leading "#UP" is put into the present text. "#U" is shorter than that prefix
  // and "Hello #UP" has it in the wrong place, so both stay as they are. The first pair spells out
  // its type because the bare braces after it can't be deduced on their own.
  for (const auto& [message, expected] :
       {std::pair{"#UPLeafy", "Leafy for you"}, {"#U", "#U"}, {"Hello #UP", "Hello #UP"}}) {
    mail.message = message;
    EXPECT_EQ(YolkmoteUtil::getSystemMailMessage(mail), expected);
  }
  EXPECT_EQ(YolkmoteUtil::getFriendUnlockConditionText(), "From level 3 on");
  // In a euro price comma and point change places, so 1,234.56€ becomes 1.234,56€. The dollar
  // price and a lone euro sign come back unchanged.
  const std::pair<const char*, const char*> prices[] = {{"9.99€", "9,99€"},
                                                        {"1,234.56€", "1.234,56€"},
                                                        {"12,345,678.90€", "12.345,678,90€"},
                                                        {"$1,234.56", "$1,234.56"},
                                                        {"€", "€"},
                                                        {"", ""}};
  for (const auto& [price, expected] : prices)
    EXPECT_EQ(YolkmoteUtil::convertEuro(price), expected);
}

TEST_F(YolkmoteUtilTest, DecorationNeedsTheFeatureAndTheSwitch) {
  for (const bool isOn : {false, true}) {
    const auto def = record<GameDef>(R"({"feature": {}})");
    def->screening = std::make_shared<ScreeningDef>();
    // The feature is there in both rounds, so the third flag alone decides the result.
    def->screening->flags = Bytes{0, 0, isOn};
    GameSetting::install(def);
    login(R"({"features": [14]})");
    EXPECT_EQ(YolkmoteUtil::decorationEnbale(), isOn);
  }
}

// ---- helpers that need the running engine --------------------------------------------------

class GameHelpersTest : public EngineTest {
 protected:
  explicit GameHelpersTest(int32_t platform = 1) : EngineTest(640, 1136, platform) {}
  ~GameHelpersTest() override {
    // Both switches are static and initFont() changes them, so they would otherwise leak into
    // later tests.
    vorel::PartialBitmapFont::useEmbed = true;
    vorel::PartialBitmapFont::checkCombine = false;
  }

  // As a member it is built after the engine in the base class and destroyed before it.
  FakeSession server;
};

// Korean keeps useEmbed as long as "ko" isn't among the langs of the game. Once it is listed,
// useEmbed goes off, even though the requests fail. Thai is the case that turns checkCombine on.
TEST_F(GameHelpersTest, FontsFollowTheLanguage) {
  struct Case {
    const char *locale, *langs;
    bool usesOwnFaces, combines;
  };
  const Case cases[] = {{"ja", "ja,ko", true, false},
                        {"th", "ja,th", true, true},
                        {"ko", "ja", true, false},
                        {"ko", "ja,ko", false, false}};  // its faces can't be had
  for (const Case& each : cases) {
    // The quote that opens the value of langs is the last character of the raw string, and the
    // closing one comes with the final literal.
    GameSetting::install(record<GameDef>(R"({"initDict": {"others": {"langs": ")" +
                                         std::string(each.langs) + "\"}}}"));
    Engine::setLocale(each.locale);
    bool isReady = false;
    YolkmoteUtil::initFont(runtime::always([&] { isReady = true; }));
    // Requests still open are failed with 404, so the callback has to come even when nothing can
    // be loaded. The limit of ten rounds turns a callback that fails to come into a failed check,
    // not an endless loop.
    for (int i = 0; i < 10 && !isReady; ++i) {
      run(1);
      if (!server.http.last().ended()) server.http.fail(FakeHttp::Error::Status, 404);
    }
    EXPECT_TRUE(isReady);
    EXPECT_EQ(vorel::PartialBitmapFont::useEmbed, each.usesOwnFaces) << each.locale;
    EXPECT_EQ(vorel::PartialBitmapFont::checkCombine, each.combines) << each.locale;
  }
}

// The first picture is a fully transparent PNG, the second three bytes that are no picture. The
// callback comes for both, with null for the second, so callers have to check the texture.
TEST_F(GameHelpersTest, PicturesOutOfRecordsStandOnWhite) {
  std::vector<Ptr<quorral::Texture>> textures;
  const auto keep =
      runtime::always([&](const Ptr<quorral::Texture>& texture) { textures.push_back(texture); });
  YolkmoteUtil::loadByteArray2Texture(runtime::Bitmap(4, 2, true, 0).encodePng(), keep);
  YolkmoteUtil::loadByteArray2Texture({1, 2, 3}, keep);
  run(0.5);
  ASSERT_EQ(textures.size(), 2u);
  ASSERT_TRUE(textures[0]);
  EXPECT_EQ(textures[0]->width(), 4);
  EXPECT_FALSE(textures[1]);
  const auto image =
      Engine::getPopupContainer()->addChild(std::make_shared<quorral::Image>(textures[0]));
  frame();
  // The mask leaves out the alpha byte. Pixel (1, 1) lies inside the 4 by 2 picture, so white
  // there comes from the loaded texture.
  EXPECT_EQ(takePicture("util-white")->pixel(1, 1) & 0xFFFFFF, 0xFFFFFFu);
  image->removeFromParent(true);
}

// The position adds up over the parents and then moves to the middle: 100 + 40 / 2 = 120 across
// and 50 + 20 / 2 = 60 down. The optional offsets shift this point and leave the size alone.
TEST_F(GameHelpersTest, ArrowsPointAtTheMiddle) {
  const auto holder = Engine::getSceneContainer()->addChild(std::make_shared<quorral::Sprite>());
  holder->setX(100);
  const auto quad = holder->addChild(std::make_shared<quorral::Quad>(40, 20));
  quad->setY(50);
  using testing::ElementsAre;
  EXPECT_THAT(YolkmoteUtil::getCenterPosAndWHOnEngine(*quad), ElementsAre(120, 60, 40, 20));
  EXPECT_THAT(YolkmoteUtil::getCenterPosAndWHOnEngine(*quad, 5, -5), ElementsAre(125, 55, 40, 20));
}

// The picture comes first: it is fetched and stored in the local data under its type, and then the
// packet with the type and the id is looked at. The callback and the id in the player's data wait
// for the server's answer. Type 0 and type 1 fill different fields of the player.
TEST_F(GameHelpersTest, ALinkedAccountGivesItsPictureAndId) {
  UserDataWrapper::init(std::make_shared<UserData>());
  server.login();
  for (const int32_t type : {0, 1}) {
    bool isLinked = false;
    YolkmoteUtil::registerSnsId("id", type, "http://sns.test/picture", "sns/id.png",
                                runtime::always([&](bool linked) { isLinked = linked; }));
    run(0.1);
    EXPECT_EQ(server.http.last().request().url, "http://sns.test/picture");
    server.http.answer(runtime::Bitmap(4, 2).encodePng());
    run(0.5);
    EXPECT_TRUE(DataStorage::getLocalData()->getSnsImageTexture(type));
    EXPECT_EQ(server.packet()->type, TuvServletConstants::GENERAL_LINK_SNS);
    EXPECT_EQ(server.packet()->payloadInt, std::vector<int32_t>{type});
    EXPECT_EQ(server.packet()->payloadObj0, runtime::Value("id"));
    EXPECT_FALSE(isLinked);
    server.answer({});
    EXPECT_TRUE(isLinked);
    const UserData& player = *UserDataWrapper::data();
    EXPECT_EQ(type == 0 ? player.snsTwitterUid : player.snsFacebookUid, "id");
  }
}

}  // namespace
}  // namespace yolkmote
