/*
 * Plays skeleton animations whose events steer their surroundings: they place effects on a bone,
 * shake the scenes and end the skit. A SpineSkitModel can act alone or beside others in a
 * SpineSkitSprite, which hands its state on to its children and ends when the last of them has
 * ended. Each test lets the clock run and then looks at positions, recorded tweens and what has
 * been disposed of.
 */
#include "ModelsTest.h"
#include "vorel/display/EffectPlayer.h"
#include "vorel/display/SpineSkitSprite.h"

using namespace vorel;
using quorral::Sprite;
using testing::ElementsAre;

namespace {

/// Holds out a hand that moves 100 to the right in a second, and ends the skit then.
constexpr const char* ACTOR = R"({"bones": [{"name": "root"}, {"name": "hand", "parent": "root",
    "y": -30}], "slots": [{"name": "body", "bone": "root"}], "animations": {
  "act": {"bones": {"hand": {"translate": [[0, 0, 0], [1, 100, 0]]}}, "events": [
    [0.1, "effect_star", "effect:star,bone:hand,x:10"],
    [0.1, "effect_stay", "effect:stay,bone:hand,fix:true"],
    [0.1, "effect_nobody", "effect:nobody,bone:hand"],
    [0.2, "shake", "repeat:3,x:5,y:6,time:0.5"], [0.2, "shake"],
    [0.3, "sound_bang"], [1, "finish"]]},
  "wait_loop": {"bones": {"root": {"rotate": [[0, 0], [1, 5]]}}}}})";

class SpineSkitTest : public ModelsTest {
 protected:
  // Loads answer at once here, so a model from make() has its skeleton before the test goes on.
  SpineSkitTest() {
    bind({.tweenAnimator = &tweens});
    addSkeleton("skit-actor", ACTOR);
    addSkeleton("skit-extra", R"({"bones": [{"name": "root"}], "slots": [{"name": "x",
      "bone": "root"}], "animations": {"wait_loop": {"bones": {"root": {"rotate": [[1, 9]]}}}}})");
    resources.atOnce = true;
  }

  // Gives a SpineSkitModel unless told otherwise; a plain SpineModel can stand in a skit as well.
  template <class T = SpineSkitModel>
  static Ptr<T> make(const std::string& skeleton) {
    const auto model = std::make_shared<T>();
    model->setResourceName(skeleton);
    return model;
  }

  FakeTweens tweens;
};

TEST_F(SpineSkitTest, EventsDirectWhatActsWithTheModel) {
  const auto model = make("skit-actor");
  const auto star = std::make_shared<EffectPlayer>(), stay = std::make_shared<EffectPlayer>();
  star->setName("star");
  stay->setName("stay");
  model->addChild(star);
  model->addChild(stay);
  stage().addChild(model);
  engine.scenes->setName("scenes");
  model->show();
  model->changeAnimation("act");
  run(0.25);
  // The first "shake" passes its values on in the order repeat, x, y, time. The second carries no
  // values and starts no tween.
  EXPECT_THAT(tweens.started, ElementsAre("scenes shake 3,5,6,0.5"));
  run(0.25);
  // At half a second the hand has moved 50. The star follows it at its offset of 10, while
  // "fix:true" leaves the other where the hand was at 0.1 seconds, at 10. The effect named
  // "nobody" has no child to go with and changes nothing.
  EXPECT_NEAR(star->x(), 10 + 50, 2);
  EXPECT_EQ(star->y(), -30);
  EXPECT_NEAR(stay->x(), 10, 3);
  EXPECT_THAT(reports.sounds, testing::IsEmpty());
  run(0.6);
  EXPECT_TRUE(model->isDisposed()) << "nobody else would end it";
}

TEST_F(SpineSkitTest, ASkitEndsWithItsLastModel) {
  const auto skit = std::make_shared<SpineSkitSprite>();
  const auto first = make("skit-actor"), second = make("skit-actor");
  skit->addChild(first);
  skit->addChild(second);
  stage().addChild(skit);
  int32_t ends = 0;
  skit->finishedCallback = [&] { ++ends; };
  skit->setState("act");
  // Longer than the one second "act" takes, so a skit that ran before show() would be over by now.
  run(1.5);
  EXPECT_FALSE(first->isDisposed()) << "it has not begun";
  skit->show();
  run(0.5);
  // Starts the second model afresh at 0.5 seconds. After 0.7 more the first is past its end and
  // the second is not; another 0.5 brings the second to 1.2 and ends the skit.
  second->changeAnimation("act");
  run(0.7);
  EXPECT_TRUE(first->isDisposed());
  EXPECT_EQ(ends, 0);
  run(0.5);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(skit->isDisposed());
}

TEST_F(SpineSkitTest, ModelsWithoutTheAnimationHide) {
  const auto skit = std::make_shared<SpineSkitSprite>();
  const auto actor = make("skit-actor");
  const auto extra = make<SpineModel>("skit-extra");
  skit->addChild(actor);
  skit->addChild(extra);
  stage().addChild(skit);
  skit->setState("wait_loop");
  skit->show();
  EXPECT_TRUE(actor->isShown() && extra->isShown());
  // The extra knows "wait_loop" alone, so "act" hides it until an animation it has comes along.
  skit->setState("act");
  EXPECT_TRUE(actor->isShown());
  EXPECT_FALSE(extra->isShown());
  skit->appendAnimation("wait_loop");
  EXPECT_TRUE(extra->isShown());
  skit->finish(true);
  EXPECT_TRUE(actor->isDisposed() && extra->isDisposed());
}

}  // namespace
