/*
 * Drives one SpineModel through loading, playing, posing, recolouring and touch, and judges it by
 * the pixels and sounds that come out. The fixture puts a red or a blue square on the stage at
 * (50, 50), so the x of a coloured pixel tells how far an animation has got and its colour tells
 * which skeleton is in use. With resources.atOnce a load answers within the call; otherwise a test
 * calls resources.deliver() and can look at the state in between.
 */
#include "vorel/display/SpineModel.h"

#include "ModelsTest.h"

using runtime::always;
using testing::ElementsAre;
using vorel::SpineModel;

namespace {

// ARGB, as pixel() returns it. GROUND is what shows where the square is not.
constexpr uint32_t RED = 0xFFFF0000, BLUE = 0xFF0000FF, GROUND = 0xFF000000;

/// A square that walks 100 to the right in a second, forth and back or once.
constexpr const char* WALKER = R"({"bones": [{"name": "root"}, {"name": "hand", "parent": "root",
    "x": 10, "y": 5}], "slots": [{"name": "body", "bone": "root"}], "animations": {
  "walk_loop": {"bones": {"root": {"translate": [[0, 0, 0], [1, 100, 0]]}},
                "events": [[0.5, "sound_step"], [0.6, "shake"]]},
  "walk": {"bones": {"root": {"translate": [[0, 50, 0], [1, 100, 0]]}},
           "events": [[0, "sound_go"]]},
  "turn": {"bones": {"hand": {"translate": [[0, -100, 0], [2, 100, 0]]}}}}})";

class SpineModelTest : public ModelsTest {
 protected:
  // The two skeletons differ in nothing but name and colour. The model is declared further down,
  // yet it is ready here, since members are initialised before the body of the constructor runs.
  SpineModelTest() {
    addSkeleton("pet-red", WALKER, RED);
    addSkeleton("pet-blue", WALKER, BLUE);
    model->setX(50);
    model->setY(50);
    stage().addChild(model);
  }

  // Draws a frame first, so that the screenshot shows the latest state. Its millisecond moves the
  // square by a tenth of a pixel at most, while the square reaches ten pixels to either side.
  uint32_t colorAt(double x) {
    frame(0.001);
    return display->screenshot()->pixel(static_cast<int32_t>(x), 50);
  }

  runtime::Ptr<SpineModel> model = std::make_shared<SpineModel>();
};

TEST_F(SpineModelTest, PlaysOnceOrForEverAndTellsOfIt) {
  resources.atOnce = true;
  model->changeAnimation("walk");  // Too early: nothing happens.
  EXPECT_FALSE(model->isShown());
  model->load("pet-red", always([&] { model->show(); }));

  int32_t ends = 0;
  // With true the animation plays once and calls back at its end; with false, as below, it repeats
  // and calls back after each round.
  model->changeAnimation("walk", true, always([&] { ++ends; }));
  EXPECT_TRUE(model->isShown());
  EXPECT_EQ(colorAt(100), RED) << "the first pose, before any time has passed";
  EXPECT_THAT(reports.sounds, ElementsAre("go"));
  run(3);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(colorAt(150), RED) << "it stays in the last pose";

  reports.sounds.clear();
  model->changeAnimation("walk_loop", false, always([&] { ++ends; }));
  // One end came from "walk" and two come from the rounds ending at 1 and 2 seconds; the steps
  // fall at 0.5, 1.5 and 2.5. At 2.55 the square is 55 to the right of 50, hence 105.
  run(2.55);
  EXPECT_EQ(ends, 3);
  EXPECT_THAT(reports.sounds, ElementsAre("step", "step", "step"));
  EXPECT_EQ(colorAt(105), RED);

  model->hide();
  // Had these 0.3 seconds counted, the square would stand around 135 and no longer cover 105.
  run(0.3);
  EXPECT_EQ(colorAt(105), GROUND);
  model->setVisible(true);
  EXPECT_EQ(colorAt(105), RED) << "it has not moved while it was hidden";
  // After finish() neither show() nor a new animation brings the model back, though it still
  // counts as loaded.
  model->finish();
  model->show();
  model->changeAnimation("walk");
  EXPECT_FALSE(model->isShown());
  EXPECT_TRUE(model->isLoaded());
}

TEST_F(SpineModelTest, LayoutsLoadThroughTheirQueue) {
  const auto queue = std::make_shared<vorel::TaskQueue>();
  vorel::VorelGlobal::setCurrentQueue(queue);
  model->setResourceName("pet-red");
  model->setState("walk_loop");
  model->setWidth(0);  // As every layout says.
  model->show();
  queue->startTask();
  EXPECT_FALSE(model->isLoaded());
  resources.deliver();
  EXPECT_TRUE(queue->isFinished());
  run(3);
  EXPECT_EQ(colorAt(150), RED) << "it plays once whatever its name";
  EXPECT_THAT(reports.sounds, testing::IsEmpty());
}

TEST_F(SpineModelTest, WhatItsScreenLoadsIsSeenFromTheFirstAnimationOn) {
  resources.atOnce = true;
  model->setResourceName("");  // As layouts say.
  model->load("pet-red");
  model->show();
  EXPECT_EQ(colorAt(50), GROUND);
  model->changeAnimation("walk");
  EXPECT_EQ(colorAt(100), RED);
}

TEST_F(SpineModelTest, TheNewestLoadWins) {
  const auto queue = std::make_shared<vorel::TaskQueue>();
  vorel::VorelGlobal::setCurrentQueue(queue);
  queue->startTask();
  // Two loads are under way at once. The answer for red must neither add a second child nor take
  // the place of blue, and the queue has to finish all the same.
  model->setResourceName("pet-red");
  model->setResourceName("pet-blue");
  resources.deliver();
  EXPECT_EQ(model->numChildren(), 1);
  EXPECT_EQ(colorAt(50), BLUE);
  EXPECT_TRUE(queue->isFinished());

  vorel::SpineUtil::clearCache();
  model->setResourceName("pet-red");
  model->setResourceName("");
  resources.deliver();
  EXPECT_EQ(model->numChildren(), 0);
  EXPECT_FALSE(model->visible());

  int32_t answers = 0;
  vorel::SpineUtil::clearCache();
  model->load("pet-red", always([&] { ++answers; }));
  model->load("pet-blue", always([&] { ++answers; }));
  model->dispose();
  resources.deliver();
  EXPECT_EQ(answers, 2) << "whoever waits hears of it even when the model is gone";
}

TEST_F(SpineModelTest, TakesAPoseFromOutside) {
  resources.atOnce = true;
  EXPECT_EQ(model->getManuallyTrackTime(), 0.5);
  model->load("pet-red");
  model->changeAnimation("walk_loop");
  EXPECT_THROW(model->setManuallyAnimation("stand"), std::invalid_argument);
  model->setManuallyAnimation("turn");
  // The time is a share of the animation's length: 1 puts "turn" at its end, after two seconds,
  // where the hand is 100 to the right. One second would be the middle, with the hand at 0.
  model->setManuallyTime(1);
  EXPECT_EQ(model->getManuallyTrackTime(), 1);
  EXPECT_NEAR(model->getBonePositionAtName("hand").x, 50 + 10 + 100, 0.01);
  model->show();
  run(0.5);
  EXPECT_NEAR(model->getBonePositionAtName("hand").x, 50 + 10 + 100 + 50, 2)
      << "the tracks play on below it";
  EXPECT_EQ(model->getBoneAtName("foot"), nullptr);
}

TEST_F(SpineModelTest, ChangesItsLooks) {
  resources.atOnce = true;
  model->load("pet-red");
  model->changeColor(0x800000);
  EXPECT_EQ(colorAt(50), 0xFF800000);
  EXPECT_EQ(model->getModelBounds(), (quorral::Rectangle{-10, -10, 20, 20}));
  const auto bitmap = model->drawToBitmapData();
  EXPECT_EQ(bitmap->width(), 20);
  EXPECT_EQ(bitmap->pixel(10, 10), 0xFF800000);

  model->changeTexture(resources.textures["pet-blue"], "body");
  // White takes the tint off. Under the dark red from above, a blue picture would come out black
  // and look like GROUND.
  model->changeColor(0xFFFFFF);
  EXPECT_EQ(colorAt(50), BLUE);
  EXPECT_EQ(model->getModelHeight(), 32);

  vorel::SpineUtil::loadSkeletonAnimation(
      "pet-red", always([&](const auto& loaded) {
        model->changeSkeleton(
            std::make_shared<vorel::SkeletonAnimation>(loaded.skeleton, loaded.state));
      }));
  EXPECT_EQ(colorAt(50), RED);
  model->changeSkeleton();
  EXPECT_EQ(colorAt(50), BLUE);
  EXPECT_EQ(model->numChildren(), 1);
}

TEST_F(SpineModelTest, ReportsAFingerPutOnIt) {
  resources.atOnce = true;
  model->load("pet-red");
  int32_t touches = 0;
  tap(50, 50);
  model->addTouchEvent(always([&] { ++touches; }));
  tap(50, 50);
  // The square covers 40 to 60, so this tap misses it, and the first one came before anybody
  // listened.
  tap(80, 50);
  EXPECT_EQ(touches, 1);
}

TEST_F(SpineModelTest, WithoutItsSkeletonTheScreenGoesOn) {
  resources.files["rsrc/pet/pet-red.skel"].clear();
  resources.atOnce = true;
  int32_t ends = 0;
  // The load answers although the skeleton's file is empty, and the end of an animation that
  // cannot play is reported too, so whoever waits for either goes on.
  model->load("pet-red", always([&] {
                model->show();
                model->changeAnimation("walk", true, always([&] { ++ends; }));
              }));
  run(1);
  EXPECT_EQ(ends, 1);
}

}  // namespace
