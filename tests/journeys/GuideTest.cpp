#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/Journey.h"
#include "scene/profile/ProfileScene.h"
#include "ui/guide/GuideTalkPanel.h"
#include "vorel/text/TypingTextField.h"

using namespace yolkmote;

namespace {

using Guide = Journey;

TEST_F(Guide, ANoticeIsToldUntilItWasHeardToItsEnd) {
  const auto words = [](int32_t number) {
    return GameSetting::getGuideText("guideTalk.1001." + std::to_string(number));
  };
  const auto isTyping = [&] {
    return opened<GuideTalkPanel>()->part<vorel::TypingTextField>("text")->getTyping();
  };
  const auto hearFirstSentence = [&] {
    tap("profileButton");
    read(words(0));
    EXPECT_TRUE(isTyping());
    tapAt(320, 500);
    EXPECT_FALSE(isTyping());
    EXPECT_TRUE(says(words(0)));
    tapAt(320, 500);
    read(words(1));
  };
  startAtHome({{"notice", {NoticeFlagData::NOTICE_FIRST_PROFILE, NoticeFlagData::FLAG_SET}}});
  hearFirstSentence();

  restartAtHome();
  hearFirstSentence();
  see("windowGroup.arrow");
  look("talk");
  loseAnswers();
  tapAt(320, 500);
  run(2);
  EXPECT_TRUE(opened<GuideTalkPanel>() && !canTouch());
  leave<GuideTalkPanel>();
  EXPECT_EQ(sent(TuvServletConstants::PACKET_DONE_NOTICE_GUIDE), 1);

  restartAtHome();
  tap("profileButton");
  arriveAt<ProfileScene>();
  run(1);
  EXPECT_FALSE(opened<GuideTalkPanel>());
}

TEST_F(Guide, ThePictureOfATalkIsShownWhole) {
  startAtHome({{"quietMissions"}});
  constexpr int32_t TALK = NoticeFlagData::NOTICE_GOLD_EGG_INTRO;
  GuideTalkPanel::showNoticeTutorial(TALK, GuideTalkPanel::talkOfNotice(TALK), {});
  const auto picture = see("pictureSprite.picture");
  run(2);
  look("picture");
  EXPECT_GT(picture->getBounds(nullptr).width, 150);
}

}  // namespace
