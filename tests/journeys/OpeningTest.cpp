#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/opening/AreaSelectDialog.h"
#include "scene/title/TitleScene.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

using Opening = Journeys;
ON_BOTH_PHONES(Opening);

TEST_P(Opening, TermsAndFormLeadHome) {
  startAtTitle();
  logIn();
  see("btn_yes");
  look("0-terms");
  for (const char* page : {"btnTOS", "btnPP"}) {
    tap(page);
    see("page");
    look(std::string("1-") + page);
    tap("close");
  }
  tap("btn_no");
  logIn();
  doubleTap("btn_yes");
  see("btn_ok");
  EXPECT_EQ(sent(Words::PACKET_CHECKED_TERMS_OF_SERVICE), 1);
  goBack();
  look("2-form");

  // The terms are not asked again.
  restartAtTitle();
  logIn();
  tap("btn_ok");
  for (const char* lack : {"name", "area", "avatar"})
    read(std::string("openingScene.caution.") + lack);
  look("3-cautions");
  tap("btn0");

  tap("woman.btn");
  tap("btnName");
  tap("btn_back");
  read("nameinput.errorcode.zero");
  tap("btn0");
  type("nameInput", "");
  compose("nameInput", "Benedicta");
  look("4-name");
  doubleTap("btn_back");
  tap("btnArea");
  row("list", 0);
  look("5-areas");
  tap(row("list", 46), "button");
  tap("btnComment");
  tap(row("list", 2), "button");
  look("6-comments");
  tap("btn_decide");
  waitUntilGone("btn_decide");
  look("7-filled");
  EXPECT_EQ(sent(Words::GENERAL_PROFILE_NAME), 2);

  order({{"refuseForm"}});
  tap("btn_ok");
  tap("%dialog.button.yes");
  read("%openingScene.wrong.playerName");
  tap("btn0");
  tap("btn_ok");
  read("%openingScene.confirm.message");
  look("8-question");
  loseAnswers();
  tap("%dialog.button.yes");
  arriveAt<HomeScene>();

  restartAtHome();
  const UserData& player = *UserDataWrapper::data();
  EXPECT_EQ(player.playerName, "Benedict");
  EXPECT_EQ(player.avatar, 2);
  EXPECT_EQ(player.area, 46);
  EXPECT_EQ(player.comment, 3);
}

using Areas = Journey;

TEST_F(Areas, OnlyThoseOfTheServerAreOfferedAndEachNamesItsOwnCreature) {
  startAtTitle({{"step", 1}, {"areas", {12, 3}}});
  logIn();
  tap("btnArea");
  EXPECT_EQ(textOf(see(row("list", 1), "area")), textOf(read("profile.area.3")));
  EXPECT_FALSE(says("profile.area.0"));
  goBack();
  waitUntilGone("list");
  EXPECT_TRUE(says("%opening.form.area.hint"));

  const auto& teams = orEmpty(GameSetting::getRule().yolkmoteTeamIds);
  for (int32_t area = 0; area < std::ssize(teams); ++area)
    EXPECT_EQ(AreaSelectDialog::creatureNameOf(area), GameSetting::getYolkmote(teams[area])->name);
}

using Renaming = Journey;

TEST_F(Renaming, NameAndCommentChangeOnThePlayersOwnPage) {
  startAtHome();
  tap("profileButton");
  tap("btnName");
  tap("NameInputDialog.btn_back");
  tap("btnName");
  const std::pair<const char*, const char*> refusals[] = {
      {"a", "nameinput.errorcode.zero"},
      {"a<b", "nameinput.errorcode.invalid"},
      {"idiot", "%openingScene.wrong.playerName"}};
  for (const auto& [name, refusal] : refusals) {
    type("nameInput", name);
    tap("NameInputDialog.btn_back");
    read(refusal);
    tap("btn0");
  }
  http.delay = 2;
  compose("nameInput", "Yolanda");
  doubleTap("NameInputDialog.btn_back");
  pressBack();
  tap("btnComment");
  EXPECT_EQ(sent(Words::PROFILE_NAME), 4);
  tap(row("CommentSelectDialog.list", 3), "button");
  tap("btn_decide");
  settle();
  http.delay = 0;
  EXPECT_TRUE(says("Yolanda"));
  EXPECT_EQ(player().getComment(), 4);
  EXPECT_EQ(serverRecord()->playerName, "Yolanda");
  EXPECT_EQ(serverRecord()->comment, 4);
}

}  // namespace
