/*
 * Closes and opens the screen with different transition effects and checks when their callbacks
 * run and what covers the stage in between. Callbacks add a word to a shared journal, so one
 * string shows both which have run and in what order. A fade is seen as an extra child on top, a
 * wipe as a mask on the root.
 */
#include "engine/motion/ManualEffect.h"
#include "engine/motion/TweenAnimator.h"
#include "support/EngineTest.h"

namespace yolkmote {
namespace {

struct TransitionsTest : EngineTest {
  Later<void()> note(const std::string& what) {
    return always([this, what] { journal += what + " "; });
  }
  /// What covers the screen lies on top of all.
  static const quorral::DisplayObject& top() {
    return *Engine::ifRunning()->getChildAt(Engine::ifRunning()->numChildren() - 1);
  }
  // The popup container is the last child when nothing covers the screen. A wipe does not count
  // here, as it adds no child.
  static bool isCovered() { return &top() != Engine::getPopupContainer().get(); }

  std::string journal;
};

TEST_F(TransitionsTest, WithNothingToDoTheCallbackRunsAtOnce) {
  Engine::openTransition(note("open"));
  Engine::closeTransition(note("none"), TransitionEffect::TYPE_NONE);
  Engine::closeTransition(note("kitchenware"), TransitionEffect::TYPE_KITCHENWARE_CHANGE);
  EXPECT_EQ(journal, "open none kitchenware ");
  EXPECT_FALSE(isCovered());
}

TEST_F(TransitionsTest, AnInterruptedHalfReportsNowAndTheNextGoesOnFromThere) {
  Engine::closeTransition(note("closed"), TransitionEffect::TYPE_FADE);
  run(0.15);
  EXPECT_EQ(journal, "");
  // Opening cuts the closing short halfway: "closed" is reported within this call, and the cover
  // starts to fade from about 0.5, not from 1.
  Engine::openTransition(note("opened"));
  EXPECT_EQ(journal, "closed ");
  EXPECT_NEAR(top().alpha(), 0.5, 0.1);
  run(0.5);
  EXPECT_EQ(journal, "closed opened ");
  EXPECT_FALSE(isCovered());
}

TEST_F(TransitionsTest, APriorityCoverStaysForAllOthers) {
  Engine::closeTransition(note("closed"), TransitionEffect::TYPE_FADE, true);
  run(0.5);
  const auto* cover = &top();
  // Without the priority flag these calls report at once and leave the cover as it is; it takes an
  // opening with the flag to remove it.
  Engine::closeTransition(note("again"), TransitionEffect::TYPE_FADE);
  Engine::closeTransition(note("wipe"), TransitionEffect::TYPE_WIPE);
  Engine::openTransition(note("ordinary"));
  EXPECT_EQ(journal, "closed again wipe ordinary ");
  EXPECT_EQ(&top(), cover);
  EXPECT_EQ(cover->alpha(), 1);
  Engine::openTransition(note("opened"), -1, true);
  run(0.5);
  EXPECT_FALSE(isCovered());
}

TEST_F(TransitionsTest, AnotherKindTakesTheOldCoverAway) {
  Engine::closeTransition(note("fade"), TransitionEffect::TYPE_FADE);
  run(0.5);
  Engine::closeTransition(note("wiped"), TransitionEffect::TYPE_WIPE);
  EXPECT_FALSE(isCovered());
  EXPECT_NE(Engine::ifRunning()->mask(), nullptr);
  run(0.8);
  Engine::openTransition(note("opened"));
  run(0.8);
  EXPECT_EQ(journal, "fade wiped opened ");
  EXPECT_EQ(Engine::ifRunning()->mask(), nullptr);
}

TEST_F(TransitionsTest, ManualHalvesWaitUntilSomebodyRunsThem) {
  auto& root = *Engine::ifRunning();
  // The first flag makes the closing half manual, the second the opening half: this wipe closes by
  // hand and opens by itself, the fade the other way round.
  ManualWipeEffect wipe(true, false);
  ManualFadeEffect fade(false, true);
  for (TransitionEffect* effect :
       {static_cast<TransitionEffect*>(&wipe), static_cast<TransitionEffect*>(&fade)}) {
    effect->setup();
    EXPECT_TRUE(effect->isManual());
  }
  wipe.close(root, note("never"));
  wipe.closeManual(root, note("wiped"));
  run(0.8);
  wipe.openWithDelay(root, 1, note("opened"));
  // 1.6 seconds are not enough for a delay of 1 and the wipe itself, 1.8 are.
  run(1.6);
  EXPECT_EQ(journal, "wiped ");
  run(0.2);
  fade.close(root, note("faded"));
  run(0.4);
  fade.open(root, note("never"));
  fade.openManual(root, note("free"));
  run(0.5);
  EXPECT_EQ(journal, "wiped opened faded free ");
}

}  // namespace
}  // namespace yolkmote
