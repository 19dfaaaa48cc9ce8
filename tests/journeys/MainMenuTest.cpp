/*
 * Walks through the menu on the home screen and the options behind it, by taps and the back key,
 * and checks what the player sees, what is stored on the device and how often the server is asked.
 * The helpers of MenuJourney choose entries by their place in a list, so the enums must keep the
 * order of the rows on the screen. MainMenu runs the two long walks on both phones, while the
 * Settings tests run on one device. Several tests restart the game to prove that something was
 * kept, or isn't announced again.
 */
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalUserBlockData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundManager.h"
#include "journeys/Journey.h"
#include "platform/runtime/Device.h"
#include "platform/tolvane/controls/TextEditor.h"
#include "scene/home/HomeScene.h"
#include "scene/linkage/LinkageScene.h"
#include "scene/menu/MenuDialog.h"
#include "scene/option/OptionScene.h"
#include "scene/title/TitleScene.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

// The places of the entries.
enum { NEWS, CAMPAIGNS, CODE, OPTIONS, HELP, INQUIRY, BLOCKED, TITLE };
enum { SOUND, PUSH, CACHE, OFFICIAL, CONTRACT, LICENSE };

// Holds the steps that both kinds of test share. The inherited constructors let MainMenu pass its
// device on, while Settings uses the class as it is.
class MenuJourney : public Journey {
 protected:
  using Journey::Journey;

  void choose(int32_t entry) { tap(row("list", entry), "button"); }
  void chooseInMenu(int32_t entry) {
    // Works from home as well as with the menu still open, so several entries can be chosen in a
    // row without closing it.
    if (!opened<MenuDialog>()) tap("menuButton");
    arriveAt<MenuDialog>();
    choose(entry);
  }
  void openOptions() {
    chooseInMenu(OPTIONS);
    arriveAt<OptionScene>();
  }
  /// Looks at an entry's dialog, which closes by its button and by the back key.
  void visit(int32_t entry, const std::string& name, const std::string& button) {
    // Remembered so that the end can check that closing the dialog left the same buttons around it
    // as before.
    const bool hadRoomButton = shows("roomButton");
    choose(entry);
    const Object closer = reach(button);
    look(name);
    tap(closer);
    // A button that is gone isn't enough: touches may still be held back, and the second choose
    // would then be lost.
    until("its end", [&] { return !shows(button) && canTouch(); });
    choose(entry);
    reach(button);
    // With a text field in focus, the first press is spent on the keyboard, and only the next one
    // reaches the dialog.
    if (tolvane::TextEditor::focused()) pressBack();  // closes the keyboard
    pressBack();
    waitUntilGone(button);
    EXPECT_TRUE(shows("backButton"));
    EXPECT_EQ(shows("roomButton"), hadRoomButton);
  }
};

class MainMenu : public MenuJourney, public testing::WithParamInterface<Device> {
 protected:
  MainMenu() : MenuJourney(GetParam()) {}
};
ON_BOTH_PHONES(MainMenu);

TEST_P(MainMenu, EveryEntryOpensAndCloses) {
  startAtHome();
  tap("menuButton");
  arriveAt<MenuDialog>();
  look("0-menu");
  visit(NEWS, "1-news", "close");
  visit(CODE, "1-code", "CodeDialog.btn_back");
  visit(INQUIRY, "1-inquiry", "btn_close");
  visit(BLOCKED, "1-nobody", "btn0");
  choose(INQUIRY);
  tap("btn_inquiry");
  see("page");
  look("2-contact");
  tap("close");
  tap("btn_close");
  chooseInMenu(HELP);
  tap("btn0");
  EXPECT_TRUE(addressInBrowser().ends_with("help_" + device.language + ".html"));

  openOptions();
  look("3-options");
  visit(SOUND, "4-sound", "btn_back");
  visit(PUSH, "4-push", "btn_close");
  visit(CACHE, "4-cache", "btn1");
  visit(OFFICIAL, "4-official", "btn1");
  visit(CONTRACT, "4-contract", "btn_close");
  visit(LICENSE, "4-license", "btn_close");
  choose(CONTRACT);
  see("btn_policy");
  // The additional button belongs to the Japanese version only, so it has to be absent in the
  // other languages as well as present there.
  EXPECT_EQ(shows("btn_raw1"), device.language == "ja");
  goBack();
  waitUntilGone("btn_policy");
  goBack();
  arriveAt<HomeScene>();
  chooseInMenu(TITLE);
  arriveAt<TitleScene>();
}

TEST_P(MainMenu, CampaignsAreAnnouncedOnce) {
  startAtHome({{"lockCampaigns"}, {"rank", 8}, {"quietMissions"}});
  const std::string first = textOf(read("linkageAchievement.desc"));
  look("5-achieved");
  tap("btn_back");
  // The pages look alike, so the second is recognised by the text of the first having gone. It
  // also has to accept touches before the back key is pressed.
  until("the second page", [&] { return canTouch() && !says(first); });
  goBack();
  waitUntilGone("%linkageAchievement.title");
  // One notice for each of the two pages. The same count at the end shows that neither the restart
  // nor the visit to the campaigns sends another.
  EXPECT_EQ(sent(Words::HOME_LINKAGE_NOTIFY), 2);

  restartAtHome();
  chooseInMenu(CAMPAIGNS);
  arriveAt<LinkageScene>();
  look("6-campaigns");
  choose(0);
  tap("copyButton");
  look("7-unlocked");
  EXPECT_TRUE(runtime::device::clipboardText().starts_with("CAFE-"));
  tap("btn_back");
  // Row 0 was unlocked and had a code to copy; row 2 still shows its condition.
  choose(2);
  see("condition");
  look("8-locked");
  tap("getButton");
  read("linkageDetail.toURL.confirm.desc");
  tap("%dialog.button.no");
  tap("btn_back");
  waitUntilGone("btn_back");
  goBack();
  arriveAt<HomeScene>();
  EXPECT_EQ(sent(Words::HOME_LINKAGE_NOTIFY), 2);
}

using Settings = MenuJourney;

TEST_F(Settings, APageThatNoBrowserOpensIsAnnouncedAsSuch) {
  startAtHome();
  setenv("PATH", "", 1);
  chooseInMenu(HELP);
  tap("btn0");
  read("browser.error");
  goBack();
  waitUntilGone("%browser.error");
  openOptions();
  choose(OFFICIAL);
  tap("btn0");
  look("4-no-browser");
  read("browser.error");
}

TEST_F(Settings, TheServerChoosesTheEntries) {
  startAtHome();
  order({{"menu", "4,x,42"}});
  announce("no frame setting0@btn43");
  chooseInMenu(OPTIONS);
  arriveAt<OptionScene>();
  goBack();
  chooseInMenu(2);
  run(1);
  choose(1);
  arriveAt<LinkageScene>();
}

TEST_F(Settings, VolumesAndNoticesAreKept) {
  startAtHome();
  openOptions();
  choose(SOUND);
  tap("slider0");
  EXPECT_EQ(SoundManager::musicVolume(), 0.5);
  drag("slider2", -300);
  EXPECT_EQ(SoundManager::voiceVolume(), 0);
  tap("btn_back");

  // The switch is tapped in both rounds, but the first is left by the back key and must not count.
  // If it did, the two taps would cancel each other out. Only the second round is confirmed, hence
  // the single request at the end. The flags 29 are 11101 in binary: one of the lowest five is
  // off.
  for (const bool keeps : {false, true}) {
    waitUntilGone("frame");
    choose(PUSH);
    tap(row("push.setting.cook"), "btn");
    keeps ? (tap("btn_close"), tap("btn0")) : goBack();
  }
  // Gives running requests time to finish, since kill leaves them none.
  settle();
  kill();
  // The sound manager outlives the killed game within the test. Setting it to 1 makes sure that
  // the 0.5 below comes from storage and not from memory.
  SoundManager::setMusicVolume(1);
  restartAtHome();
  EXPECT_EQ(SoundManager::musicVolume(), 0.5);
  EXPECT_EQ(UserDataWrapper::data()->pushFlags, 29);
  EXPECT_EQ(sent(Words::GENERAL_PUSH_PERMIT), 1);
}

TEST_F(Settings, PromotionCodes) {
  startAtHome({{"give", {12, 4, 1}}});
  chooseInMenu(CODE);
  const auto send = [&](const std::string& code, const std::string& answer) {
    type("textInput", code);
    tap("sendButton");
    read(answer);
    tap("btn0");
  };
  // With nothing typed, the tap sends no request, which is why it doesn't appear in the count at
  // the end.
  tap("sendButton");
  EXPECT_FALSE(player().existsUnreadInfoOrPresent());
  send("SUNNYSIDE", "code.result.desc");
  // A code that was accepted is cleared from the field. One that was refused stays there to be
  // corrected, as the check further down shows.
  EXPECT_FALSE(says("SUNNYSIDE"));
  send("HELLO", "code.result.desc");
  EXPECT_TRUE(player().existsUnreadInfoOrPresent());
  send("SUNNYSIDE", "code.error.2");
  EXPECT_TRUE(says("SUNNYSIDE"));
  send("NEWLOOK", "code.error.4");
  // Five wrong guesses block further codes for a while: even HELLO gets error 3. A minute later it
  // is judged again and gets error 2, because it was used before.
  for (int32_t i = 0; i < 5; ++i) send("GUESS", "code.error.1");
  send("HELLO", "code.error.3");
  passTime(minutes(1));
  send("HELLO", "code.error.2");
  // Four codes, five guesses and HELLO twice more: 4 + 5 + 2 = 11. The blocked attempt counts too,
  // so the server does the blocking.
  EXPECT_EQ(sent(Words::HOME_USE_CODE), 11);
}

TEST_F(Settings, AnUnblockedPlayerStaysSo) {
  startAtHome();
  for (const int32_t id : {1, 2, 3}) {
    const auto profile = std::make_shared<UserProfileData>();
    profile->encodedUid = profile->area = profile->comment = id;
    profile->playerName = "Rascal" + std::to_string(id);
    profile->playerRank = 11 * id;
    // The second has an avatar that nobody knows, the third a picture that is none.
    profile->avatar = id == 2 ? 999 : id;
    if (id == 3) profile->snsProfileImage = runtime::Bytes{1, 2, 3};
    // The blocks are written straight into the device's storage, so no other player is needed on
    // the server.
    DataStorage::loadUserBlockData()->addBlock(profile);
  }
  chooseInMenu(BLOCKED);
  read("Rascal1");
  look("blocked");
  tap(row("Rascal2"), "btnCancel");
  tap("btn0");
  until("his row to go", [] { return !says("Rascal2"); });
  restartAtHome();
  chooseInMenu(BLOCKED);
  // Waiting for the third name first makes sure that the list is filled. Otherwise the second name
  // could be absent only because nothing is shown yet.
  read("Rascal3");
  EXPECT_FALSE(says("Rascal2"));
}

}  // namespace
