#include "data/UserDataWrapper.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "ui/guide/GuideTalkPanel.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

int32_t step() {
  return UserDataWrapper::wrapper().getTutorialProgress();
}

/// A player who does what the guide says, and nothing else.
template <class Base>
class Guided : public Base {
 protected:
  /// One tap: on the words, on what the arrow points at, or on the way on that the screen offers.
  void obey() {
    const auto guide = Engine::getGuideTalkPanel();
    if (!this->canTouch()) return;
    if (!guide && UserDataWrapper::wrapper().isCompletedTutorial()) return;
    if (guide && !guide->isInterrupted()) return this->tapAt(6, 500);
    if (guide && this->shows("guideArrow")) return followArrow(*guide);
    for (const char* wayOn : {"btn_yes", "btnClose", "btn0", "closeButton", "btn_back"}) {
      if (this->shows(wayOn)) return this->tap(this->see(wayOn));
    }
    this->tapAt(320, 760);
  }
  void obeyUntil(const std::string& what, const std::function<bool()>& done) {
    for (int32_t taps = 0; !done(); ++taps) {
      if (taps == 400) this->fail("the guide never leads to " + what);
      obey();
      this->run(0.4);
    }
  }

 private:
  void followArrow(const GuideTalkPanel& guide) {
    const auto& sentences = *guide.getGuideTalkDef()->paragraph->sentences;
    int32_t index = guide.getCurrentIndex() - 1;
    while (sentences.at(index)->event != GuideTalkDef::EVENT_GUIDE_ARROW) --index;
    const auto place = guide.getGuideArrowCallback()(sentences[index]->paramInt);
    if (!place) return;
    this->glimpse(StringUtil::format("%1-%2", guide.getGuideTalkDef()->id, index));
    this->tapAt((*place)[0], (*place)[1]);
  }
};

using FirstPlay = Guided<Journeys>;
ON_BOTH_PHONES(FirstPlay);

TEST_P(FirstPlay, TheGuideLeadsFromTheFirstTouchToFreePlay) {
  startAtTitle({{"step", 2}});
  logIn();
  arriveAt<HomeScene>();
  obeyUntil("the push question", [] { return shows("btn_yes") && step() == 6; });
  look("push");
  doubleTap("btn_yes");
  reach("usefulButton");
  EXPECT_EQ(step(), 7);
  EXPECT_EQ(sent(Words::PACKET_FINISHED_TUTORIAL_GUIDE), 1);
  EXPECT_EQ(serverRecord()->pushFlags, 31);
}

using Tutorial = Guided<Journey>;

TEST_F(Tutorial, NothingLeadsAwayAndEachStepCanBeBegunAgain) {
  startAtTitle({{"step", 2}});
  logIn();
  arriveAt<HomeScene>();
  const auto waitsForThePlayer = [] {
    const auto guide = Engine::getGuideTalkPanel();
    return guide && guide->isInterrupted() && shows("guideArrow");
  };
  for (const int32_t at : {2, 4, 5}) {
    obeyUntil("an arrow", [&] { return step() == at && waitsForThePlayer(); });
    const auto home = opened<HomeScene>();
    const double page = home->placeOf("room")[0];
    const int32_t sentence = Engine::getGuideTalkPanel()->getCurrentIndex();
    pressBack();
    for (const double y : {50, 140, 240, 400, 930}) {
      for (const double x : {70, 320, 570}) tapAt(x, y);
    }
    pressAt(320, 300);
    for (int32_t i = 0; i < 10; ++i) move(at == 4 ? -30 : 30);
    release();
    run(1.5);
    EXPECT_TRUE(Engine::isTopScene(home.get()) && canTouch());
    EXPECT_EQ(home->placeOf("room")[0], page);
    EXPECT_EQ(Engine::getGuideTalkPanel()->getCurrentIndex(), sentence);

    // In the middle of the step: while the board cooks, or while it rains.
    if (at == 4) obeyUntil("cooking", [this] { return sent(Words::COOKING_START) > 0; });
    if (at == 5)
      obeyUntil("the shower", [] { return UserDataWrapper::wrapper().existsHeavenEvent(); });
    restartAtTitle();
    logIn();
    arriveAt<HomeScene>();
  }
  obeyUntil("free play", [] { return step() == 7; });
}

class NoticeTalks : public Guided<Journey>, public testing::WithParamInterface<int32_t> {};
INSTANTIATE_TEST_SUITE_P(, NoticeTalks,
                         testing::Values(17, 23, 15, 7, 9, 10, 5, 22, 26, 18, 4, 19, 25),
                         testing::PrintToStringParamName());

TEST_P(NoticeTalks, BeginOnEitherPageAndEndForGood) {
  const int32_t notice = GetParam();
  startAtHome({{"quietMissions"}});
  for (const int32_t side : {UserDataWrapper::HOME_LEFT, UserDataWrapper::HOME_RIGHT}) {
    settle();
    order({{"notice", {notice, NoticeFlagData::FLAG_SET}}});
    UserDataWrapper::wrapper().setHomeScrollPosition(side);
    HomeScene::open();
    arriveAt<GuideTalkPanel>();
    obeyUntil("the talk's end", [] { return !Engine::getGuideTalkPanel(); });
    EXPECT_TRUE(UserDataWrapper::wrapper().isDoneNoticeFlag(notice));
  }
  restartAtHome();
  reach("shopButton");
}

}  // namespace
