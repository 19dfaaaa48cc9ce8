/*
 * Checks a button that shows a creature either as a skeleton or as a plain picture. The fixture
 * builds the button's children by hand, answers loads and tweens through fakes and notes the
 * button's callbacks in one list, so a test can compare their order as well as their number. A
 * test first calls setup() with the queue that is already started, then feeds touches or time, and
 * reads the calls, the started tweens and how far the creature is turned.
 */
#include "vorel/display/ManuallySpineButton.h"

#include "ModelsTest.h"
#include "platform/quorral/events/Touch.h"

using namespace vorel;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Framed by a box of 100 x 80 whose left upper corner is 60 to the left of and 70 above its feet.
constexpr const char* CREATURE = R"({"bones": [{"name": "root"}, {"name": "face", "parent": "root"},
    {"name": "left_top", "parent": "root", "x": -60, "y": -70},
    {"name": "right_bottom", "parent": "root", "x": 40, "y": 10}],
  "slots": [{"name": "body", "bone": "face"}],
  "animations": {"idle_loop": {"bones": {"root": {"scale": [[0, 1, 1], [1, 1, 1]]}}},
                 "animation": {"bones": {"face": {"translate": [[0, -50, 0], [1, 50, 0]]}}}}})";

/// Skeletons count in floats.
Rectangle rounded(const Rectangle& r) {
  // Whole numbers make 249.99998 from a float compare equal to 250.
  return {std::round(r.x), std::round(r.y), std::round(r.width), std::round(r.height)};
}

class Creatures : public CreatureService {
 public:
  CreatureLook getCreature(int32_t id) override {
    // The id picks the case: 1 and 3 use skeletons that the fixture adds under these names, 2 has
    // its skeleton disabled and is shown with the texture yolkmote-2-image.
    return {.disabledSpine = id == 2,
            .rsrc = id,
            .imageOffsX = 3,
            .imageOffsY = 4,
            .spineName = "yolkmote-" + std::to_string(id) + "-manually_spine"};
  }
};

class ManuallySpineButtonTest : public ModelsTest {
 protected:
  ManuallySpineButtonTest() : ModelsTest(640, 480) {
    // Only names listed here can start; a test erases one to act as a layout without it.
    tweens.known = {"pressed", "released", "item0", "fever", "shoot", "idle"};
    bind({.tweenAnimator = &tweens, .creatures = &creatures});
    addSkeleton("yolkmote-1-manually_spine", CREATURE);
    addSkeleton("yolkmote-3-manually_spine", CREATURE);
    resources.textures["yolkmote-2-image"] = Texture::empty(60, 40);
    resources.atOnce = true;
    // Started before any setup(), so that a setup's tasks can run right away and isFinished() can
    // be checked directly after it.
    queue->startTask();

    // The names matter: the tests find the skeleton as "spineModel" and the picture as "image",
    // and the recorded tweens begin with the same names.
    const auto model = std::make_shared<SpineModel>();
    model->setName("spineModel");
    const auto group = std::make_shared<quorral::Sprite>();
    group->setName("imageGroup");
    const auto image = std::make_shared<quorral::Image>();
    image->setName("image");
    group->addChild(image);
    button->addChild(model);
    button->addChild(group);
    button->setX(300);
    button->setOrigin(0, 200);
    button->setTouchBeganCallback([this] { calls.push_back("began"); });
    button->setTouchEndedCallback([this] { calls.push_back("ended"); });
    button->setReleaseBeganCallback([this] { calls.push_back("release"); });
    button->setRubCallback([this] { calls.push_back("rub"); });
    button->addEventListener(quorral::Event::TRIGGERED, [this] { calls.push_back("triggered"); });
    stage().addChild(button);
  }

  /// The game clock goes with the frames, as it does in the game.
  void pass(uint32_t millis) {
    // The clock moves first, so that the frame already sees the new time. For 200 the frame gets
    // 0.2 seconds.
    engine.time += millis;
    frame(millis / 1000.0);
  }
  /// From -1 to 1.
  double turned() const {
    // The cast presumes that the skeleton is the part shown, so this is not for a creature with a
    // picture. A track time of 0.75 gives 0.75 * 2 - 1 = 0.5, and 0.5 gives 0, the middle.
    return std::static_pointer_cast<SpineModel>(button->getSpineDisplayObject())
                   ->getManuallyTrackTime() *
               2 -
           1;
  }

  FakeTweens tweens;
  Creatures creatures;
  Ptr<TaskQueue> queue = std::make_shared<TaskQueue>();
  Ptr<ManuallySpineButton> button = std::make_shared<ManuallySpineButton>(Texture::empty(10, 10));
  std::vector<std::string> calls;
};

TEST_F(ManuallySpineButtonTest, StandsInTheFrameOfItsBones) {
  button->setup(queue, 1, true, runtime::always([this] { calls.push_back("ready"); }));
  EXPECT_TRUE(queue->isFinished());
  EXPECT_THAT(calls, ElementsAre("ready"));
  // The frame is centred on x 300 and so begins at 300 - 100 / 2 = 250; its top is 70 above the
  // feet, at 200 - 70 = 130.
  EXPECT_EQ(rounded(button->bounds()), (Rectangle{250, 130, 100, 80}))
      << "feet at the origin's 200";
  EXPECT_EQ(rounded(button->getSpineBounds()), (Rectangle{0, 0, 100, 80}));
  EXPECT_EQ(button->releaseTweenTime, 0.4);

  button->setup(queue, 2, true);
  // The picture is centred on both axes before the creature's offsets of 3 and 4 are added, so x
  // is 300 - 60 / 2 + 3 = 273.
  EXPECT_EQ(button->bounds(), (Rectangle{300 - 30 + 3, button->y() - 20 + 4, 60, 40}));
  EXPECT_EQ(button->getGuideArrowPosOffsX(), 30);
  EXPECT_THAT(tweens.started, ElementsAre("image idle"));
  int32_t swings = 0;
  // No frame passes before the check, so the end has to be told within the call itself.
  button->startSwingAnime(1, runtime::always([&] { ++swings; }));
  EXPECT_EQ(swings, 1) << "a picture can't swing";
}

TEST_F(ManuallySpineButtonTest, OnlyTheNewestCreatureIsShown) {
  // Held back answers make the three setups overlap. The outdated ones must neither fill the
  // skeleton model nor leave the queue unfinished.
  resources.atOnce = false;
  button->setup(queue, 1);
  button->setup(queue, 3);
  button->setup(queue, 2);
  resources.deliver();
  EXPECT_TRUE(queue->isFinished());
  EXPECT_EQ(button->getSpineDisplayObject()->name(), "image");
  EXPECT_EQ(button->child<SpineModel>("spineModel")->numChildren(), 0);

  resources.atOnce = true;
  // The callback has run by the time preload() returns. change() then replaces the picture by the
  // loaded skeleton without using the queue.
  SpineModel::preload(
      "yolkmote-1-manually_spine",
      runtime::always([&](const LoadedSkeleton& loaded) { button->change(1, loaded); }));
  EXPECT_EQ(button->getSpineDisplayObject()->name(), "spineModel");
  EXPECT_THAT(tweens.started, ElementsAre("image idle", "spineModel released"));
  button->finish();
  EXPECT_FALSE(button->getSpineDisplayObject()->visible());
}

TEST_F(ManuallySpineButtonTest, ATapCallsInOrder) {
  button->setup(queue, 1);
  tap(300, 150);
  EXPECT_THAT(calls, ElementsAre("began", "release", "triggered", "ended"));
  EXPECT_THAT(tweens.started, ElementsAre("spineModel pressed", "spineModel released"));
}

TEST_F(ManuallySpineButtonTest, ImportantTweensGoFirst) {
  button->setup(queue, 1);
  std::vector<std::string> ended;
  const auto start = [&](const std::string& name) {
    return button->startTween(name, true, runtime::always([&, name] { ended.push_back(name); }));
  };
  EXPECT_TRUE(start("item0"));
  // A refused tween returns true as well, but it is not started and its callback does not run.
  // False is kept for a name that the object lacks.
  EXPECT_TRUE(start("pressed")) << "refused";
  // "fever" outranks "item0", and "shoot" outranks "fever". The fake ends the running tween when
  // the next one starts, hence two ended names while "shoot" still runs.
  EXPECT_TRUE(start("fever"));
  EXPECT_TRUE(start("shoot"));
  EXPECT_THAT(tweens.started,
              ElementsAre("spineModel item0", "spineModel fever", "spineModel shoot"));
  EXPECT_THAT(ended, ElementsAre("item0", "fever"));
  EXPECT_TRUE(button->isTweening());
  tweens.end();
  EXPECT_FALSE(button->isTweening());

  tweens.known.erase("shoot");
  EXPECT_FALSE(start("shoot"));
  EXPECT_TRUE(start("pressed"));
  EXPECT_EQ(tweens.started.back(), "spineModel pressed") << "a missing tween blocks nothing";
}

TEST_F(ManuallySpineButtonTest, DragsTurnTheCreature) {
  button->setup(queue, 1);
  press(300, 150);
  // No time has passed since the press, so this does not turn the creature, yet the next move is
  // measured from here.
  move(340, 150);
  EXPECT_EQ(turned(), 0) << "too early";
  pass(200);
  // The numbers fit 80 points for a turn of 1: the 40 from 340 give 0.5, and the next 120 would
  // give 2 but are held at 1. The surplus is dropped, so 80 points back from 500 end at 0.
  move(380, 150);
  EXPECT_NEAR(turned(), 0.5, 1e-6);
  move(500, 150);
  EXPECT_EQ(turned(), 1);
  move(420, 150);
  EXPECT_NEAR(turned(), 0, 1e-6);
  release(420, 150);
  EXPECT_THAT(calls, ElementsAre("began", "release", "ended")) << "released far outside";
}

TEST_F(ManuallySpineButtonTest, EverySecondStrokeRubs) {
  button->setup(queue, 1);
  const auto cover = std::make_shared<quorral::Quad>(640, 480);
  cover->setAlpha(0);
  // The cover takes the touches of the whole stage and hands them on, so the button knows them
  // only as forwarded events and "began" is not called.
  cover->addEventListener(quorral::TouchEvent::TOUCH,
                          [this](quorral::Event& event) { button->dispatchEvent(event); });
  for (const bool forwarded : {false, true}) {
    if (forwarded) {
      stage().addChild(cover);
      button->setDispatcher(cover);
    }
    calls.clear();
    press(300, 150);
    pass(200);
    std::vector<size_t> rubs;
    // The strokes are 50 to the right, 100 to the left and 100 to the right. Direct touches rub on
    // the second stroke; forwarded ones don't count the short first stroke and rub one later.
    for (const double x : {300, 350, 250, 350}) {
      move(x, 150);
      rubs.push_back(std::count(calls.begin(), calls.end(), "rub"));
    }
    // Forwarded strokes need their full length from the start.
    EXPECT_THAT(rubs, forwarded ? ElementsAre(0, 0, 0, 1) : ElementsAre(0, 0, 1, 1));
    release(300, 150);
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "began"), forwarded ? 0 : 1);
    EXPECT_EQ(calls.back(), forwarded ? "triggered" : "ended");
    // The next touch begins with a stroke to the right again.
    press(300, 150);
    pass(200);
    move(280, 150);
    release(280, 150);
  }
}

TEST_F(ManuallySpineButtonTest, SwingsFromWhereItStandsAndStops) {
  button->setup(queue, 1);
  // 0.75 is a turn of 0.5, and the swing must begin there without a jump to the middle.
  button->setManuallySpineTime(0.75);
  int32_t ends = 0;
  button->startSwingAnime(3, runtime::always([&] { ++ends; }));
  button->advanceTime(0);
  EXPECT_NEAR(turned(), 0.5, 0.01);
  double least = 1, most = -1;
  // 290 frames of 10 ms make 2.9 seconds, enough to reach both sides but short of the 3 that were
  // asked for. The 200 ms after the loop pass the end.
  for (int i = 0; i < 290; ++i) {
    pass(10);
    button->advanceTime(0.01);
    least = std::min(least, turned());
    most = std::max(most, turned());
  }
  EXPECT_NEAR(least, -1, 0.01);
  EXPECT_NEAR(most, 1, 0.01);
  EXPECT_EQ(ends, 0);
  pass(200);
  EXPECT_EQ(ends, 1);
  const double stopped = turned();
  pass(100);
  button->advanceTime(0.1);
  EXPECT_EQ(turned(), stopped);

  button->startSwingAnime(1, runtime::always([&] { ++ends; }));
  // Disposing drops the callback: two seconds outlast the swing of one, yet the count stays at 1.
  button->dispose();
  run(2);
  EXPECT_EQ(ends, 1);
}

}  // namespace
