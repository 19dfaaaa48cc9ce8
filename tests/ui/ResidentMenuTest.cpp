/*
 * Exercises the static Menu functions against a real display tree. The tests load player data from
 * JSON, optionally master data too, build the strip or the bars, call Menu and then look up
 * display objects by dotted path to read their text, visibility or touchability. Menu, player and
 * master data are shared state, so a test that needs a known start reloads the player and calls
 * updateCounter before it measures. Time moves only through run and frame, which makes rolls,
 * floating labels and the ability timer predictable.
 */
#include "data/compati/ItemDefs.h"
#include "data/compati/OwnedData.h"
#include "data/player/AbilityPart.h"
#include "platform/quorral/display/Image.h"
#include "ui/MenuTest.h"

namespace yolkmote {
namespace {

using testing::ElementsAre;

/// What of the menu is on screen.
class MenuBarsTest : public MenuTest {
 protected:
  static std::string shown() {
    std::string result;
    const std::pair<const char*, const char*> parts[] = {
        {"strip ", "spAdBG"},
        {"upper ", "_UpperMenu_Yolkmote"},
        {"lower ", "_LowerMenu_Yolkmote"},
        {"back ", "backButton"},
        {"room ", "roomButton"},
        {"time-above ", "_UpperMenu_Yolkmote.ability"},
        {"time-below ", "_LowerMenu_Yolkmote.ability"}};
    // The order of this table is the order of the words in the result, and each word brings its
    // own trailing space. Expected strings must follow both.
    for (const auto& [name, path] : parts) {
      if (isShown(path)) result += name;
    }
    return result;
  }
};

TEST_F(MenuBarsTest, FlagsChooseWhatShows) {
  // The timer panels need an ability with time left, or flags 32 and 64 would have nothing to
  // show.
  play(R"({"userAbilities": [{"ability": {"type": 256}, "restTimeSecs": 100}]})");
  buildBars();
  struct Case {
    int32_t flags;
    const char* expected;
  };
  // The flags are bits: 2 is the upper bar, 4 the lower bar together with the strip, 8 the back
  // button, 16 the room button, 32 and 64 the timer above or below. So 94 is 64 + 16 + 8 + 4 + 2.
  // With both timer bits set, as in 94 | 32, the one above wins. Bit 1 shows nothing by itself.
  const Case cases[] = {{0, ""},
                        {1, ""},
                        {2, "upper "},
                        {4, "strip lower "},
                        {12, "strip lower back "},
                        {28, "strip lower back room "},
                        {38, "strip upper lower time-above "},
                        {70, "strip upper lower time-below "},
                        {94, "strip upper lower back room time-below "},
                        {94 | 32, "strip upper lower back room time-above "}};
  for (const auto& [flags, expected] : cases) {
    Menu::setVisibleState(flags);
    EXPECT_EQ(shown(), expected) << flags;
  }

  // The new state counts once the server has answered. Until then the same flags still show the
  // room button.
  Menu::sendChangeState(Menu::STATE_HOME, {});
  Menu::setVisibleState(28);
  EXPECT_EQ(shown(), "strip lower back room ") << "not announced yet";
  server.answer({});
  Menu::setVisibleState(28);
  EXPECT_EQ(shown(), "strip lower back ") << "at home there is no way home";
}

TEST_F(MenuBarsTest, OnTheTitleThereIsOnlyTheStrip) {
  // None of this may fail without a menu, with the strip alone, or without a player.
  const auto useAll = [] {
    Menu::show(94);
    Menu::setBackButtonAction({});
    Menu::setRoomButtonAction({});
    Menu::setEnabledMetalButton(true);
    Menu::setEnabledMoneyButton(true);
    Menu::setTouchableMetalButton(false);
    Menu::update();
    Menu::updateUserInfo();
    Menu::updateCounter();
    Menu::initUpperPart();
  };
  // The first round runs without a menu, the second with the strip alone. Both come before play,
  // so there is no player either.
  useAll();
  buildStrip();
  useAll();
  EXPECT_TRUE(isShown("spAdBG"));
  // Flag 2 lacks bit 4, to which the strip belongs.
  Menu::setVisibleState(2);
  EXPECT_FALSE(isShown("spAdBG"));

  play("{}");
  // The strip alone is enough for the amount to reach the player. After clearInstance the same
  // call leaves even the player data as it was.
  Menu::addFreeMetal(5);
  EXPECT_EQ(player().getMetal(), 5) << "the bars will show it";
  Menu::clearInstance();
  Menu::addFreeMetal(5);
  EXPECT_EQ(player().getMetal(), 5) << "without a menu nothing changes";
}

TEST_F(MenuBarsTest, EveryChangeOfACurrencyRollsItsCounter) {
  const char* purse =
      R"({"freeMetal": 100, "chargeMetal": 20, "freeMoney": 5000, "chargeMoney": 300})";
  play(purse);
  buildBars();
  struct Case {
    const char* name;
    void (*change)(int32_t, const std::string&);
    const char *metal, *money, *label;
  };
  // The purse holds 100 + 20 = 120 metal and 5000 + 300 = 5,300 money, and each change is 7.
  // setFreeMoney replaces the free part only: 7 + 300 = 307, with the label 7 - 5000 = -4,993.
  const Case cases[] = {
      {"addFreeMetal", Menu::addFreeMetal, "127", "5,300", "+7"},
      {"addChargeMetal", Menu::addChargeMetal, "127", "5,300", "+7"},
      {"consumeMetal", Menu::consumeMetal, "113", "5,300", "-7"},
      {"consumeChargeMetal", Menu::consumeChargeMetal, "113", "5,300", "-7"},
      {"setFreeMoney", Menu::setFreeMoney, "120", "307", "-4,993"},
      {"addFreeMoney", Menu::addFreeMoney, "120", "5,307", "+7"},
      {"addChargeMoney", Menu::addChargeMoney, "120", "5,307", "+7"},
      {"consumeMoney", Menu::consumeMoney, "120", "5,293", "-7"},
      {"consumeFreeMoney", Menu::consumeFreeMoney, "120", "5,293", "-7"},
      {"consumeChargeMoney", Menu::consumeChargeMoney, "120", "5,293", "-7"},
  };
  for (const Case& each : cases) {
    play(purse);
    // This settles the counters on the reloaded purse. Otherwise the difference left by the
    // previous case would get into the next label.
    Menu::updateCounter();
    each.change(7, "start");
    // A row that leaves money at 5,300 is a metal row. This holds as long as no money row ends at
    // that sum.
    const bool isMetal = std::string(each.money) == "5,300";
    EXPECT_EQ(text(isMetal ? "metal.amountGroup.text" : "money.amountGroup.text"), each.label)
        << each.name;
    // One second outlasts both the roll and the floating label, so the group is empty again below.
    run(1);
    EXPECT_EQ(text("metal.text"), each.metal) << each.name;
    EXPECT_EQ(text("money.text"), each.money) << each.name;
    EXPECT_EQ(part<DisplayObjectContainer>("money.amountGroup")->numChildren(), 0);
  }
}

TEST_F(MenuBarsTest, ACounterRollsForATenthOfASecond) {
  play(R"({"freeMoney": 1000})");
  buildBars();
  const auto money = [] { return text("money.text"); };
  // The roll is linear. Half of its 0.1 seconds gives 1,000 + 50; after the jump to 1,100 the new
  // target is 1,110, and 0.03 seconds add 3 of the 10.
  Menu::addFreeMoney(100);
  frame(0.05);
  EXPECT_EQ(money(), "1,050");
  Menu::addFreeMoney(10);
  EXPECT_EQ(money(), "1,100") << "a second change jumps to the first target";
  frame(0.03);
  EXPECT_EQ(money(), "1,103");
  Menu::updateCounter();
  EXPECT_EQ(money(), "1,110") << "another screen doesn't wait for the roll";

  Menu::updateMoney();
  EXPECT_EQ(part<DisplayObjectContainer>("money.amountGroup")->numChildren(), 0)
      << "nothing new, no label";
  // The counter stops at nine digits. This amount is shown without being credited to the player,
  // so updateCounter below brings back 1,110.
  Menu::addMoneySeparately(1'000'000'000);
  frame(0.2);
  EXPECT_EQ(money(), "999,999,999");

  // Several amounts, credited at once and shown one by one.
  Menu::updateCounter();
  // The player already owns 1,140 here. addMoneyActual holds the 30 back from the counter, which
  // therefore goes from 1,110 to 1,120 and 1,140 as the parts are shown. The final updateMoney
  // finds nothing left to add.
  player().addFreeMoney(30);
  Menu::addMoneyActual(30);
  Menu::addMoneySeparately(10);
  frame(0.2);
  EXPECT_EQ(money(), "1,120");
  Menu::addMoneySeparately(20);
  frame(0.2);
  EXPECT_EQ(money(), "1,140");
  Menu::updateMoney();
  frame(0.2);
  EXPECT_EQ(money(), "1,140");
}

TEST_F(MenuBarsTest, AtMostTenAmountsFloat) {
  play("{}");
  buildBars();
  const auto group = part<DisplayObjectContainer>("money.amountGroup");
  const auto labels = [&] {
    std::vector<std::string> texts;
    for (const auto& label : group->children()) {
      const auto field =
          std::dynamic_pointer_cast<DisplayObjectContainer>(label)->child<quorral::TextField>(
              "text");
      if (label->visible() && field->alpha() > 0) texts.push_back(field->text());
    }
    return texts;
  };
  for (int32_t amount = 1; amount <= 10; ++amount) {
    Menu::addMoneySeparately(amount);
    frame(0.01);
  }
  frame(0.5);
  // An eleventh amount takes over the first label, which keeps its place among the children, so
  // -11 comes before +2. At this moment +2 is 0.59 seconds old and still visible.
  Menu::addMoneySeparately(-11);
  EXPECT_THAT(labels(), ElementsAre("-11", "+2", "+3", "+4", "+5", "+6", "+7", "+8", "+9", "+10"));
  // By now +10 is 0.81 seconds old and gone, while -11 is only 0.3 seconds old.
  frame(0.3);
  EXPECT_THAT(labels(), ElementsAre("-11"));
  run(0.6);
  EXPECT_THAT(labels(), ElementsAre());
  Menu::addMoneySeparately(0);
  EXPECT_THAT(labels(), ElementsAre("+0")) << "taken from the pool, and visible again";
  EXPECT_EQ(group->numChildren(), 1);
}

TEST_F(MenuBarsTest, TheTimerShowsOneAbilityAfterTheOther) {
  // An ability without a timer is the third.
  play(R"({"userAbilities": [
      {"ability": {"type": 256}, "restTimeSecs": 7325},
      {"ability": {"type": 1032, "values": [150]}, "restTimeSecs": 20},
      {"ability": {"type": 2}, "restTimeSecs": 300},
      {"ability": {"type": 6}, "restTimeSecs": 400}]})");
  buildBars();
  Menu::setVisibleState(Menu::VISIBLE_ON_SPRITE_WITH_UPPER_ABILITY);
  const auto seen = [] {
    if (!isShown("_UpperMenu_Yolkmote.ability")) return std::string("-");
    std::string result = text("_UpperMenu_Yolkmote.ability.time");
    for (const char* name : {"bg_heaven", "bg_bomb", "bg_extract", "bg_perfume", "spRanking"}) {
      if (isShown(std::string("_UpperMenu_Yolkmote.ability.") + name))
        result += std::string(" ") + name;
    }
    return result;
  };
  // A second for the first, five for each that follows; what has ended is left out.
  std::vector<std::string> changes;
  for (int32_t i = 0; i < 34 * 4; ++i) {
    const std::string now = seen();
    // The kind is what follows the time. For "-" there is no space: find returns npos, adding 1
    // wraps to 0, and substr gives the whole string.
    const std::string kind = now.substr(now.find(' ') + 1);
    // Only a change of kind is recorded. Comparing whole strings would add an entry for every tick
    // of the clock.
    if (changes.empty() || !changes.back().ends_with(kind)) changes.push_back(now);
    if (kind == "spRanking") {
      EXPECT_EQ(text("_UpperMenu_Yolkmote.ability.lblValue"), "150%");
    }
    run(0.25);
  }
  // The times follow from the turns: perfume comes after 1 + 5 + 5 = 11 seconds with 400 - 11 =
  // 389 left, and heaven at 16 seconds with 7325 - 16 = 7309 left.
  EXPECT_THAT(changes,
              ElementsAre("02:02:05 bg_heaven", "00:00:19 spRanking", "-", "00:06:29 bg_perfume",
                          "02:01:49 bg_heaven", "-", "00:06:09 bg_perfume"));

  UserDataWrapper::abilityPart().updateAbilities({});
  // An emptied list is given a little over a second to disappear, whereas the new ability below
  // has to show after a single frame.
  run(1.1);
  EXPECT_EQ(seen(), "-");
  UserDataWrapper::abilityPart().updateAbilities(
      {record<UserAbilityData>(R"({"ability": {"type": 257}, "restTimeSecs": 59})")});
  frame();
  EXPECT_EQ(seen(), "00:00:59 bg_bomb") << "a new ability shows at once";
}

TEST_F(MenuBarsTest, Pictures) {
  struct Case {
    const char* name;
    int32_t level;
    const char *player, *rules;
    int32_t flags;
  };
  const Case cases[] = {
      {"menu-new", 1, R"({"freeMoney": 100})", "{}", Menu::VISIBLE_ON_WITHOUT_LOWER_BUTTON},
      {"menu-rich", 128, R"({"freeMoney": 999999999, "freeMetal": 999999999,
                        "userAbilities": [{"ability": {"type": 256}, "restTimeSecs": 359999}]})",
       R"({"rule": {"enabledMoneyShop": true}})", Menu::VISIBLE_ON_ALL},
      {"menu-points", 27, R"({"freeMoney": 51200, "freeMetal": 340, "userAbilities": [
                          {"ability": {"type": 1032, "values": [150]}, "restTimeSecs": 1800}]})",
       R"({"rule": {"enabledMoneyShop": true}})", Menu::VISIBLE_ON_SPRITE_WITH_UPPER_ABILITY}};
  runtime::Bytes last = takePicture("menu-none")->encodePng();
  // Compares the encoded picture with the one before it and then keeps it for the next comparison.
  // This proves that something changed, not that the picture is right. EXPECT_TRUE also keeps the
  // image bytes out of a failure message.
  const auto expectAnotherPicture = [&](const char* name) {
    const runtime::Bytes now = takePicture(name)->encodePng();
    EXPECT_TRUE(now != std::exchange(last, now)) << name;
  };
  for (const Case& each : cases) {
    define(each.rules);
    // The rank is set on what play returns, so updateUserInfo has to come later to show it.
    play(each.player).rank = each.level;
    buildBars();
    Menu::updateUserInfo();
    Menu::updateCounter();
    Menu::setVisibleState(each.flags);
    run(1);
    EXPECT_NE(shown().find("upper"), std::string::npos) << each.name;
    expectAnotherPicture(each.name);
  }
  Menu::addFreeMoney(1200);
  Menu::consumeMetal(30);
  // After 0.35 seconds the counters have finished rolling but the labels still float, so the
  // picture catches both.
  frame(0.35);
  expectAnotherPicture("menu-amounts");
}

TEST_F(MenuBarsTest, ButtonsDoWhatTheScreenTellsThem) {
  play("{}");
  buildBars();
  std::string done;
  const auto back = part("backButton"), room = part("roomButton");
  tapOn(*back);  // Nobody has told it anything.
  Menu::setBackButtonAction(always([&] { done += "back "; }));
  Menu::setRoomButtonAction(always([&] { done += "room "; }));
  tapOn(*back);
  tapOn(*room);
  EXPECT_EQ(done, "back room ");
  // With an empty action the room button falls back to asking the server for STATE_HOME.
  Menu::setRoomButtonAction({});
  tapOn(*room);
  EXPECT_EQ(server.packet()->type, Menu::STATE_HOME);
}

TEST_F(MenuBarsTest, MoneyIsForSaleWhenTheMasterDataSaysSo) {
  play("{}");
  buildBars();
  const auto metal = part("metal"), money = part("money");
  const auto colour = [](const char* counter) {
    return part<quorral::Image>(std::string(counter) + ".plus")->color();
  };
  for (const bool forSale : {false, true}) {
    define(forSale ? R"({"rule": {"enabledMoneyShop": true}})" : "{}");
    // New rules take effect on the buttons through update.
    Menu::update();
    // The money button is enabled here, at first by default and later by the last inner pass, so
    // the rule alone decides.
    EXPECT_EQ(money->touchable(), forSale);
    for (const bool enabled : {false, true}) {
      Menu::setEnabledMetalButton(enabled);
      Menu::setEnabledMoneyButton(enabled);
      EXPECT_EQ(metal->touchable(), enabled);
      EXPECT_EQ(money->touchable(), enabled && forSale);
      EXPECT_EQ(colour("metal"), enabled ? 0xFFFFFF : 0x808080);
      // The colour follows the enabled switch only. Money that is not for sale keeps a white plus
      // although it can't be touched.
      EXPECT_EQ(colour("money"), enabled ? 0xFFFFFF : 0x808080);
    }
  }
}

TEST_F(MenuBarsTest, NewMasterDataDoesNotOpenAShopThatIsClosed) {
  play("{}");
  define(R"({"rule": {"enabledMoneyShop": true}})");
  buildBars();
  const auto metal = part("metal"), money = part("money");
  // The flag tells whether metal stays touchable once the switch is off. setTouchableMetalButton
  // closes both counters, setEnabledMoneyButton just the money.
  const std::pair<void (*)(bool), bool> switches[] = {{Menu::setTouchableMetalButton, false},
                                                      {Menu::setEnabledMoneyButton, true}};
  for (const auto& [set, opensMetal] : switches) {
    set(false);
    // The rule allows the sale, so an update that looked at the rule alone would open the money
    // button again.
    Menu::update();
    EXPECT_FALSE(money->touchable());
    EXPECT_EQ(metal->touchable(), opensMetal);
    set(true);
    // Leaves both switches on for the next row.
    Menu::setTouchableMetalButton(true);
    EXPECT_TRUE(money->touchable());
  }
}

TEST_F(MenuBarsTest, OutsideOfJapanTheStripHasNoAdvertisements) {
  buildStrip();
  // One digit for each part, in the order of the list: country 1 gives 1110, country 2 the
  // opposite. The layout follows the country code when changeBannerBGLayout is called.
  const auto parts = [] {
    std::string result;
    for (const char* name : {"quad", "imgDot", "imgPR", "imgNoAd"})
      result += part(std::string("spAdBG.") + name)->visible() ? '1' : '0';
    return result;
  };
  for (const int32_t country : {2, 1}) {
    Engine::setCountryCode(country);
    Menu::changeBannerBGLayout();
    EXPECT_EQ(parts(), country == 1 ? "1110" : "0001");
  }
}

}  // namespace
}  // namespace yolkmote
