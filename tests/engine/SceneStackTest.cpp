/*
 * Drives the scene stack with screens that write each of their hooks into one journal, then
 * compares its order with what a switch, push or pop should cause. The tests let time pass with
 * run, long enough to finish a transition or short enough to interrupt it. Set-up can be held open
 * until finish is called, or made to throw, which gives the races between a slow screen and
 * whatever comes after it. What lies in the scene container is checked by name.
 */
#include "engine/BaseScene.h"
#include "platform/quorral/display/Quad.h"
#include "support/EngineTest.h"

namespace yolkmote {
namespace {

// Shared by all screens and emptied by the fixture's constructor, so that each test starts with
// its own entries.
std::string journal;

class Screen : public BaseScene {
 public:
  explicit Screen(std::string name, Type type = TYPE_COVER_ALL) : BaseScene(type) {
    setName(std::move(name));
    addChild(std::make_shared<quorral::Quad>(640, 1136, 0xFFC93C));
  }
  ~Screen() override { ++destroyed; }

  void setupProgress(Later<void(double)> onProgress) override {
    note("setup");
    // This task doesn't report that it is done, so the queue stands still until finish does it
    // from outside.
    if (waits) queue->addTask(always([] {}));
    // The note is already written and the queue not yet started when this throws.
    if (throws) throw std::runtime_error("broken set-up");
    queue->startTask(std::move(onProgress));
  }
  void cancelSetup() override { note("cancel"); }
  void addedToContainer() override { note("added"); }
  void transitionOpenFinished() override { note("open"); }
  void removedPushedSceneFromContainer() override {
    BaseScene::removedPushedSceneFromContainer();
    note("front");
  }
  void dispose() override {
    // Asked before the base class disposes, so a second call adds no second entry.
    if (!isDisposed()) note("disposed");
    BaseScene::dispose();
  }
  void advanceTime(double seconds) override {
    BaseScene::advanceTime(seconds);
    advanced += seconds;
  }
  void finish() { queue->taskDone(); }

  bool waits = false, throws = false;
  double advanced = 0;
  // Counts destructors and not disposals, so a screen that is disposed but still held somewhere
  // shows up as missing.
  static inline int destroyed = 0;

 private:
  void note(const char* what) { journal += name() + "." + what + " "; }
};

struct SceneStackTest : EngineTest {
  explicit SceneStackTest(int32_t width = 640, int32_t height = 1136) : EngineTest(width, height) {
    journal.clear();
  }
  // Names from the bottom up. The blocker and the captured picture have none and appear as "".
  std::vector<std::string> container() {
    std::vector<std::string> names;
    for (const auto& child : Engine::getSceneContainer()->children())
      names.push_back(child->name());
    return names;
  }
};

TEST_F(SceneStackTest, SwitchReplacesTheStackAndFreesTheInput) {
  Engine::switchScene(std::make_shared<Screen>("a"));
  run(2);
  Engine::switchScene(std::make_shared<Screen>("b"));
  run(2);
  // The old screen is disposed before the set-up of the new one begins, so the two don't overlap.
  EXPECT_EQ(journal, "a.setup a.added a.open a.disposed b.setup b.added b.open ");
  EXPECT_EQ(Engine::sceneStack().size(), 1u);
  EXPECT_FALSE(Engine::isTouchInputLocked());
}

TEST_F(SceneStackTest, DialogsLieOverABlockerAndGiveTheFrontBack) {
  Engine::switchScene(std::make_shared<Screen>("a"));
  run(2);
  const auto dialog = std::make_shared<Screen>("dialog", BaseScene::TYPE_MODAL);
  Engine::pushScene(dialog);
  run(0.1);
  EXPECT_EQ(container(), std::vector<std::string>({"a", "", "dialog"}));
  EXPECT_TRUE(Engine::isTopScene(dialog.get()));
  Engine::popScene(dialog);
  // No frame runs after the pop: dialog and blocker are gone when it returns, and the dialog is
  // disposed before the screen below gets the front.
  EXPECT_EQ(container(), std::vector<std::string>({"a"}));
  EXPECT_TRUE(journal.ends_with("dialog.disposed a.front ")) << journal;
}

TEST_F(SceneStackTest, ACapturedCoverShowsOnePictureOfWhatIsBelow) {
  Engine::switchScene(std::make_shared<Screen>("a"));
  run(2);
  Engine::pushScene(std::make_shared<Screen>("dialog", BaseScene::TYPE_MODAL));
  run(0.1);
  Engine::pushScene(std::make_shared<Screen>("cover", BaseScene::TYPE_CAPTURED_COVER));
  run(0.1);
  // The screen, the blocker and the dialog have given way to a single picture under the cover.
  ASSERT_EQ(container(), std::vector<std::string>({"", "cover"}));
  EXPECT_EQ(Engine::getSceneContainer()->getChildAt(0)->width(), 640);
}

struct TabletSceneStackTest : SceneStackTest {
  TabletSceneStackTest() : SceneStackTest(768, 1024) {}
};

TEST_F(TabletSceneStackTest, TheCapturedPictureReachesBothEdges) {
  const auto screen = std::make_shared<Screen>("a");
  Engine::switchScene(screen);
  run(2);
  Engine::pushScene(std::make_shared<Screen>("cover", BaseScene::TYPE_CAPTURED_COVER));
  run(0.1);
  const auto picture = Engine::getSceneContainer()->getChildAt(0);
  // On this wider screen the picture starts 30 to the left of the canvas and is 670 wide, so a
  // plain 640 would leave a gap.
  EXPECT_EQ(picture->x(), -30);
  EXPECT_EQ(picture->x() + picture->width(), 640);
}

TEST_F(SceneStackTest, ADialogThatOvertookItsScreenKeepsItsKeys) {
  const auto slow = std::make_shared<Screen>("slow");
  slow->waits = true;
  Engine::switchScene(slow);
  run(1);
  Engine::pushScene(std::make_shared<Screen>("dialog", BaseScene::TYPE_MODAL));
  run(1);
  slow->finish();
  run(2);
  // The screen comes in below the dialog that was pushed while it was setting up. The front goes
  // to the dialog, not to the late screen.
  EXPECT_TRUE(journal.ends_with("slow.added dialog.front slow.open ")) << journal;
}

TEST_F(SceneStackTest, ASwitchOvertakesTheSetUpOfAnother) {
  const auto slow = std::make_shared<Screen>("slow");
  slow->waits = true;
  Engine::switchScene(slow);
  run(2);
  Engine::switchScene(std::make_shared<Screen>("next"));
  run(2);
  // The test still holds the cancelled screen, so its queue can finish late. That must add nothing
  // to the journal.
  slow->finish();
  run(1);
  EXPECT_EQ(journal, "slow.setup slow.cancel slow.disposed next.setup next.added next.open ");
}

TEST_F(SceneStackTest, NoScreenOutlastsAHastySwitchOrTheEnd) {
  Engine::switchScene(std::make_shared<Screen>("a"));
  run(2);
  Engine::switchScene(std::make_shared<Screen>("b"));
  // Too short for the switch to settle, so b is overtaken halfway; d is cut off by the shutdown in
  // the same way.
  run(0.1);
  Engine::switchScene(std::make_shared<Screen>("c"));
  run(2);
  // Checked before the shutdown, which could otherwise dispose of a and hide that the switches had
  // left it.
  EXPECT_NE(journal.find("a.disposed"), std::string::npos) << journal;
  Engine::switchScene(std::make_shared<Screen>("d"));
  run(0.1);
  Engine::shutdown();
  for (const char* left : {"b.disposed", "c.disposed", "d.disposed"})
    EXPECT_NE(journal.find(left), std::string::npos) << journal;
}

TEST_F(SceneStackTest, APopEndsTheSetUpOfADialog) {
  const auto below = std::make_shared<Screen>("a");
  Engine::switchScene(below);
  run(2);
  const auto slow = std::make_shared<Screen>("slow", BaseScene::TYPE_MODAL);
  slow->waits = true;
  Engine::pushScene(slow);
  run(0.1);
  Engine::popScene(slow);
  // Set back after the pop, so the time counted below shows that the screen runs again.
  below->advanced = 0;
  run(1);
  EXPECT_GT(below->advanced, 0.5);
  EXPECT_FALSE(Engine::isTouchInputLocked());
  // A late end of the set-up must not bring the popped dialog into the container.
  slow->finish();
  run(0.1);
  EXPECT_EQ(container(), std::vector<std::string>({"a"}));
  EXPECT_NE(journal.find("slow.cancel"), std::string::npos) << journal;
}

TEST_F(SceneStackTest, APopOpensTheCurtainThatClosedForADialog) {
  Engine::switchScene(std::make_shared<Screen>("a"));
  run(2);
  // More than two children beside the scene container, itself included, mean that a curtain lies
  // over the scenes.
  const auto covers = [] { return Engine::getSceneContainer()->parent()->children().size() > 2; };
  // The first round pops the dialog soon after the fade began, the second after it had a full
  // second.
  for (const double seconds : {0.1, 1.0}) {
    const auto slow = std::make_shared<Screen>("slow", BaseScene::TYPE_MODAL);
    slow->waits = true;
    Engine::pushScene(slow, TransitionEffect::TYPE_FADE);
    run(seconds);
    EXPECT_TRUE(covers());
    Engine::popScene(slow);
    run(1);
    EXPECT_FALSE(covers()) << seconds;
  }
}

TEST_F(SceneStackTest, ARecoveryDropsTheHookThatWouldHoldUpItsSwitch) {
  Engine::setRecoverSceneFunction(
      always([] { Engine::switchScene(std::make_shared<Screen>("title")); }));
  // This hook drops the callback it is given, so a switch that waited for it would not go on. The
  // title appears only if the recovery removes the hook first.
  Engine::setInterruptFunctionAtSwitchScene(always([](Later<void()>) {}));
  Engine::recoverScene();
  run(2);
  EXPECT_EQ(container(), std::vector<std::string>({"title"}));
}

TEST_F(SceneStackTest, AThrowingHookCostsOnlyItself) {
  const auto broken = std::make_shared<Screen>("broken");
  broken->throws = true;
  Engine::switchScene(broken);
  run(2);
  Engine::switchScene(std::make_shared<Screen>("next"));
  run(2);
  // The exception from the broken set-up must leave no lock or open transition that would stop the
  // next switch.
  EXPECT_TRUE(journal.ends_with("next.setup next.added next.open ")) << journal;
}

TEST_F(SceneStackTest, AThousandSwitchesLeaveNothingBehind) {
  Screen::destroyed = 0;
  for (int i = 0; i < 1000; ++i) {
    Engine::switchScene(std::make_shared<Screen>("s"), TransitionEffect::TYPE_NONE, 0);
    run(0.06);
  }
  // The last screen is still on the stack, so not all 1000 can be gone; the limit leaves room for
  // two.
  EXPECT_GE(Screen::destroyed, 998);
}

}  // namespace
}  // namespace yolkmote
