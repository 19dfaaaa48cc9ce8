/*
 * Drives the engine's stack of scenes and checks what is drawn, who gets the back key and what is
 * left after a hook throws. Scenes go in through switchScene or pushScene, and time is moved on
 * before the result is read. Back actions write a name into one static string, which pressBack
 * resets and reads. BrokenScreen throws from one chosen hook, and its test then shows a healthy
 * screen to prove that the engine goes on.
 */
#include "platform/quorral/display/Quad.h"
#include "support/EngineTest.h"

namespace yolkmote {
namespace {

class Screen : public BaseScene {
 public:
  explicit Screen(const std::string& name, Type type = TYPE_COVER_ALL) : BaseScene(type) {
    setName(name);
    addChild(std::make_shared<quorral::Quad>(640, 1136, 0xFFC93C));
    setBackButtonCallback(always([name] { pressed = name; }));
  }
  void setupProgress(Later<void(double)> onProgress) override { onProgress(1); }
  /// The action comes with the screen, not with its making.
  void addedToContainer() override {
    // For the screen "other" below, this runs while a popup is in front, so setting the action
    // here must not take the key from the popup.
    setBackButtonCallback(always([name = name()] { pressed = name; }));
  }
  using BaseScene::addPopup;
  using BaseScene::removePopup;

  static inline std::string pressed;
};

struct ScenesTest : EngineTest {
  explicit ScenesTest(int32_t platform = 3) : EngineTest(640, 1136, platform) {}
  Ptr<Screen> show(const Ptr<Screen>& screen) {
    Engine::switchScene(screen, TransitionEffect::TYPE_NONE, 0);
    run(0.1);
    return screen;
  }
  // Resets the string first, so a missing action gives "nobody" and not the name left by an
  // earlier press.
  std::string pressBack() {
    Screen::pressed = "nobody";
    if (const auto& callback = Engine::getHardwareBackKeyFunction()) callback();
    return Screen::pressed;
  }
};

// ---- how the stack is drawn ----------------------------------------------------------------

/// The types of the container's scenes, "#" for a blocker and "P" for a picture of what is below.
std::string drawn() {
  std::string text;
  for (const auto& child : Engine::getSceneContainer()->children()) {
    if (const auto scene = std::dynamic_pointer_cast<BaseScene>(child)) {
      text += std::to_string(scene->getType());
    } else {
      text += std::dynamic_pointer_cast<quorral::Image>(child) ? "P" : "#";
    }
  }
  return text;
}

TEST_F(ScenesTest, TheStackIsDrawnByTheTypesOfItsScenes) {
  // On the left are the types in the order they are shown, on the right what drawn() must give. In
  // "0213" the 1 turns the 0 and the 2 into one picture and the 3 lies on top without a blocker,
  // hence "P13". In "01210" the last 0 hides everything before it.
  const std::pair<const char*, const char*> cases[] = {
      {"0", "0"},     {"02", "0#2"},   {"04", "0#4"},        {"03", "03"},   {"00", "0"},
      {"01", "P1"},   {"012", "P1#2"}, {"0213", "P13"},      {"01210", "0"}, {"0121", "P1"},
      {"0103", "03"}, {"0021", "P1"},  {"02432", "0#2#43#2"}};
  for (const auto& [stack, container] : cases) {
    for (const char* type = stack; *type; ++type) {
      const auto scene = std::make_shared<Screen>(stack, static_cast<BaseScene::Type>(*type - '0'));
      // Compares positions, not digits, so the second 0 of "00" is pushed and does not replace the
      // scene.
      if (type == stack) {
        show(scene);
      } else {
        Engine::pushScene(scene);
        run(0.1);
      }
    }
    EXPECT_EQ(drawn(), container) << stack;
  }
}

// ---- popups --------------------------------------------------------------------------------

TEST_F(ScenesTest, APopupGivesTheBackActionToWhoeverIsInFrontThen) {
  const auto host = show(std::make_shared<Screen>("host"));
  const auto panel = std::make_shared<quorral::Sprite>();
  const auto close = always([] { Screen::pressed = "panel"; });
  host->addPopup(panel, close);
  EXPECT_EQ(pressBack(), "panel");
  host->removePopup(panel, false);
  EXPECT_EQ(pressBack(), "host");

  host->addPopup(panel, close);
  const auto other = std::make_shared<Screen>("other", BaseScene::TYPE_MODAL);
  Engine::pushScene(other);
  run(0.1);
  EXPECT_EQ(pressBack(), "panel") << "a scene that comes below it takes nothing from it";
  const auto page = std::make_shared<quorral::Sprite>();
  host->addPopup(page, always([] { Screen::pressed = "page"; }));
  host->removePopup(panel);
  EXPECT_EQ(pressBack(), "page");
  // With both popups gone the key goes to the topmost scene, not to host, which owned them.
  host->removePopup(page);
  EXPECT_EQ(pressBack(), "other");
  Engine::popScene(other);
  EXPECT_EQ(pressBack(), "host");
}

// ---- broken scenes -------------------------------------------------------------------------

class BrokenScreen : public Screen {
 public:
  // The hook's name must match one of the literals passed to fail(), or nothing is thrown and
  // hasFailed stays false.
  explicit BrokenScreen(const std::string& hook) : Screen("broken"), hook_(hook) {}

  void setupProgress(Later<void(double)> onProgress) override {
    fail("setupProgress");
    // Only what is still being set up can be cancelled.
    if (hook_ != "cancelSetup") onProgress(1);
  }
  void addedToContainer() override { fail("addedToContainer"); }
  void transitionCloseFinished() override { fail("transitionCloseFinished"); }
  void transitionOpenFinished() override { fail("transitionOpenFinished"); }
  void advanceTime(double seconds) override {
    BaseScene::advanceTime(seconds);
    fail("advanceTime");
  }
  void focusLost() override { fail("focusLost"); }
  void onFocusGainedStart() override { fail("onFocusGainedStart"); }
  void focusGainedFinish() override { fail("focusGainedFinish"); }
  void pressedBackFromContainer() override { fail("pressedBackFromContainer"); }
  void removedPushedSceneFromContainer() override { fail("removedPushedSceneFromContainer"); }
  void cancelSetup() override { fail("cancelSetup"); }
  void dispose() override {
    // The base goes first, so the scene counts as disposed even though the throw follows.
    BaseScene::dispose();
    fail("dispose");
  }

  bool hasFailed = false;

 private:
  void fail(const char* hook) {
    if (hook != hook_) return;
    // Set before the throw, as nothing after it runs; it proves to the test that the hook was
    // reached.
    hasFailed = true;
    throw std::runtime_error(hook_);
  }
  const std::string hook_;
};

struct BrokenScenesTest : ScenesTest {
  BrokenScenesTest() : ScenesTest(1) {}
};

TEST_F(BrokenScenesTest, AHookThatThrowsCostsItselfAndNothingElse) {
  for (const char* hook :
       {"addedToContainer", "transitionCloseFinished", "transitionOpenFinished", "advanceTime",
        "focusLost", "onFocusGainedStart", "focusGainedFinish", "pressedBackFromContainer",
        "removedPushedSceneFromContainer", "dispose", "setupProgress", "cancelSetup"}) {
    const auto broken = std::make_shared<BrokenScreen>(hook);
    show(broken);
    // Dialog, back key and focus steps make sense for a screen that has got into the container;
    // one whose setup never ended skips them.
    if (Engine::getSceneContainer()->contains(broken.get())) {
      const auto dialog = std::make_shared<Screen>("dialog", BaseScene::TYPE_MODAL);
      Engine::pushScene(dialog);
      run(0.1);
      dialog->backButtonCallback();
      Engine::popScene(dialog);
      window->push({.type = runtime::InputEvent::DEACTIVATED});
      frame();
      window->push({.type = runtime::InputEvent::ACTIVATED});
      run(0.1);
    }
    int32_t calls = 0;
    // Must run exactly once, which shows that frames are still worked off after the throw. It
    // holds calls by reference, so it has to run within this round.
    Engine::addSequentialCallback(always([&] { ++calls; }));
    run(0.1);
    EXPECT_EQ(calls, 1) << hook;
    // Replacing the broken screen brings on its dispose, or cancelSetup while it is still being
    // set up, so the checks have to come after this.
    const auto next = show(std::make_shared<Screen>("next"));
    EXPECT_TRUE(broken->hasFailed) << hook;
    EXPECT_TRUE(broken->isDisposed()) << hook;
    EXPECT_TRUE(Engine::isTopScene(next.get())) << hook;
    EXPECT_FALSE(Engine::isTouchInputLocked()) << hook;
    EXPECT_FALSE(Engine::isSuspended()) << hook;
    EXPECT_EQ(pressBack(), "next") << hook;
  }
}

}  // namespace
}  // namespace yolkmote
