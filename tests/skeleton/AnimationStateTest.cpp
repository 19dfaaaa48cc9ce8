/*
 * Checks how an AnimationState plays, queues, mixes and layers animations over time. The tests
 * build a Played over the small MOVES skeleton or a Model of their own, put animations on numbered
 * tracks or set a pose directly, then step the clock with advance or pose. Results are read in two
 * ways: from the world place of a bone, and from the text that listeners add to the log. Because
 * told empties the log, each check sees just what happened since the check before it.
 */
#include "Model.h"

namespace {

/// "a" moves the bone 100 to the right in a second, "b" 100 down, each with an event at its start,
/// middle and end.
const char* MOVES = R"({"bones": [{"name": "root"}, {"name": "dot", "parent": "root"}],
  "slots": [{"name": "face", "bone": "dot", "attachments": {"open": {}, "shut": {}}, "shows": "open"}],
  "animations": {
    "a": {"bones": {"dot": {"translate": [[0, 0, 0], [1, 100, 0]]}},
          "slots": {"face": {"attachment": [[0.5, "shut"]]}},
          "events": [[0, "start"], [0.5, "middle", "x:1"], [1, "end"]]},
    "b": {"bones": {"dot": {"translate": [[0, 0, 0], [1, 0, 100]]}}},
    "turn": {"bones": {"dot": {"rotate": [[0, 90]]}}},
    "still": {"bones": {"dot": {"translate": [[0, 7, 0]]}}}}})";

// The listeners hold a pointer to this object and write into its log, so it must stay where it is
// while the state can still call them.
struct Played : Model {
  Played() : Model(MOVES) {}

  // Gives the entry back so that the call can be wrapped around setAnimation or addAnimation. The
  // name is copied into the listeners, as they run long after this function has returned. An event
  // is written as its name and its text with nothing between, so "middle" with the text "x:1"
  // reads "middlex:1".
  Ptr<TrackEntry> listen(const Ptr<TrackEntry>& entry) {
    const std::string name = entry->animation().name();
    entry->onStart([this, name] { log += name + " start, "; });
    entry->onComplete([this, name] { log += name + " complete, "; });
    entry->onEnd([this, name] { log += name + " end, "; });
    entry->onEvent([this](const Event& event) { log += event.name() + event.stringValue + ", "; });
    return entry;
  }
  // Hands over the log and leaves an empty one in a single step.
  std::string told() { return std::exchange(log, ""); }

  std::string log;
};

}  // namespace

TEST(AnimationState, PlaysOnceOrLoops) {
  struct Case {
    bool loop;
    double seconds, x;
  };
  // "a" is one second long and moves 100. Played once it holds its last key, so 7 seconds still
  // give 100. Looped, the time wraps: exactly 1 is the start of the next pass and gives 0, and 7.5
  // is halfway through a pass and gives 50.
  for (const Case& c :
       {Case{false, 0, 0}, Case{false, 0.25, 25}, Case{false, 1, 100}, Case{false, 7, 100},
        Case{true, 0.25, 25}, Case{true, 1, 0}, Case{true, 7.5, 50}}) {
    Played model;
    model.state.setAnimation(0, "a", c.loop);
    model.advance(c.seconds);
    EXPECT_PLACE(model.bone("dot"), c.x, 0);
  }
  Played model;
  // A name that the skeleton has no animation for is refused at the call, not at the next update.
  EXPECT_THROW(model.state.setAnimation(0, "c", false), std::invalid_argument);
}

TEST(AnimationState, TellsEventsAndTheEndOfEachPass) {
  Played model;
  model.listen(model.state.setAnimation(0, "a", true));
  // A step of no length still starts the entry and tells the event that lies at time 0.
  model.advance(0);
  EXPECT_EQ(model.told(), "a start, start, ");
  // The step ends exactly on the event at 0.5, which belongs to this step; the next one, from 0.5
  // to 0.9, must not tell it again.
  model.advance(0.5);
  EXPECT_EQ(model.told(), "middlex:1, ");
  model.advance(0.4);
  EXPECT_EQ(model.told(), "");
  // From 0.9 to 1.1 the pass runs out. The event at its end comes first, then the completion, then
  // the start event of the new pass.
  model.advance(0.2);
  EXPECT_EQ(model.told(), "end, a complete, start, ");
  // The steps now add up to 2, the end of the second pass, and the start event of the third is
  // told at once.
  model.advance(0.9);
  EXPECT_EQ(model.told(), "middlex:1, end, a complete, start, ");

  // The replaced entry tells its end before the new one tells its start, although both play the
  // same animation.
  model.listen(model.state.setAnimation(0, "a", false));
  // A single step of 3 seconds passes over the whole animation, and each event is still told once
  // and in order. Without a loop, further steps tell nothing, yet the entry stays on its track
  // until it is cleared.
  model.advance(3);
  EXPECT_EQ(model.told(), "a end, a start, start, middlex:1, end, a complete, ");
  model.advance(3);
  EXPECT_EQ(model.told(), "");
  model.state.clearTracks();
  EXPECT_EQ(model.told(), "a end, ");
  EXPECT_EQ(model.state.current(0), nullptr);
}

TEST(AnimationState, AnAnimationWithoutLengthCompletesOnce) {
  // "still" has its one key at 0 and so a length of 0, which leaves a loop no passes to count.
  // Looped or not, it completes a single time and keeps its pose.
  for (const bool loop : {false, true}) {
    Played model;
    model.listen(model.state.setAnimation(0, "still", loop));
    model.advance(0);
    model.advance(0.5);
    EXPECT_EQ(model.told(), "still start, still complete, ");
    EXPECT_PLACE(model.bone("dot"), 7, 0);
  }
}

TEST(AnimationState, TheNextAnimationStartsOnTime) {
  Played model;
  model.listen(model.state.setAnimation(0, "a", false));
  model.listen(model.state.addAnimation(0, "b", true));
  model.advance(0.75);
  EXPECT_PLACE(model.bone("dot"), 75, 0);
  // "a" ends at 1, and the half second left over from this step goes to "b", which therefore
  // stands at 0.5 and not at 0.
  model.advance(0.75);
  EXPECT_PLACE(model.bone("dot"), 0, 50);
  EXPECT_EQ(model.told(), "a start, start, middlex:1, end, a complete, a end, b start, ");
  // Behind a loop it waits for the end of the pass, or as long as it is told.
  model.state.addAnimation(0, "a", false);
  // "b" is halfway through its pass, so "a" starts after 0.5 and has played 0.25 when the step is
  // over.
  model.advance(0.75);
  EXPECT_PLACE(model.bone("dot"), 25, 0);
  // The delay counts from the start of the entry before, not from this call. "a" has already
  // played 0.25, so "b" begins 0.25 from now and has moved 25 after the step of 0.5.
  model.state.addAnimation(0, "b", false, 0.5);
  model.advance(0.5);
  EXPECT_PLACE(model.bone("dot"), 0, 25);
}

TEST(AnimationState, ADelayedFirstAnimationWaits) {
  Played model;
  // On an empty track the delay counts from now: at 1.5 the bone is still in its setup place, at
  // 2.5 "a" has played half a second.
  model.state.addAnimation(0, "a", false, 2);
  model.advance(1.5);
  EXPECT_PLACE(model.bone("dot"), 0, 0);
  model.advance(1);
  EXPECT_PLACE(model.bone("dot"), 50, 0);
}

TEST(AnimationState, MixesFromOneToTheNext) {
  Played model;
  model.state.data()->setMix("a", "b", 0.5);
  model.listen(model.state.setAnimation(0, "a", true));
  model.advance(0.5);
  // The "b" set here has no listeners, so the log tells about "a" alone.
  model.state.setAnimation(0, "b", true);
  model.advance(0.25);
  // Half of (75, 0) and half of (0, 25).
  EXPECT_PLACE(model.bone("dot"), 37.5, 12.5);
  // While it fades out, "a" goes on playing but has not ended; its end is told when the mix of 0.5
  // seconds is over.
  EXPECT_EQ(model.told(), "a start, start, middlex:1, ");
  model.advance(0.25);
  EXPECT_PLACE(model.bone("dot"), 0, 50);
  EXPECT_EQ(model.told(), "a end, ");
}

TEST(AnimationState, WhatOnlyTheLastOneMovedGoesBack) {
  Played model;
  // Holds for pairs that were given no mix of their own.
  model.state.data()->defaultMix = 1;
  model.state.setAnimation(0, "turn", true);
  model.advance(0);
  model.state.setAnimation(0, "b", true);
  // "b" has no keys for the rotation, so halfway through the fade the 90 degrees of "turn" are
  // half taken back, which leaves 45.
  model.advance(0.5);
  EXPECT_NEAR(model.bone("dot").worldRotation(), 45, 0.01);
  // Broken off halfway, it goes on from there.
  model.state.setAnimation(0, "still", true);
  // The third animation starts with no weight yet, so the rotation must stay at 45 and jump
  // neither to 90 nor to 0.
  model.advance(0);
  EXPECT_NEAR(model.bone("dot").worldRotation(), 45, 0.01);
  model.advance(1);
  EXPECT_NEAR(model.bone("dot").worldRotation(), 0, 0.01);
  EXPECT_PLACE(model.bone("dot"), 7, 0);
}

TEST(AnimationState, AnAnimationThatFadesIntoItsFollowerStillCompletes) {
  Played model;
  model.state.data()->setMix("a", "b", 0.5);
  model.listen(model.state.setAnimation(0, "a", false));
  model.state.addAnimation(0, "b", false);
  // The fade lies within the last half second of "a", so that "a" is through and faded out at the
  // same moment, 1.
  model.advance(0.75);
  EXPECT_EQ(model.told(), "a start, start, middlex:1, ");
  model.advance(0.25);
  // The event named "end", which lies at that same moment, is not told, but the completion is, and
  // it comes before the end of the entry.
  EXPECT_EQ(model.told(), "a complete, a end, ");
}

TEST(AnimationState, ListenersMayChangeTheState) {
  Played model;
  const Ptr<TrackEntry> first = model.state.setAnimation(0, "a", false);
  // Replaces the entry that is just completing and calls update again from inside update. The log
  // must show "b" starting once.
  first->onComplete([&] {
    model.log += "next, ";
    model.listen(model.state.setAnimation(0, "b", true));
    model.state.update(0);
  });
  // Track 1 is filled and emptied while the events of track 0 are being told, so the set of tracks
  // changes under the running update.
  first->onEvent([&](const Event& event) {
    if (event.name() == "start") model.state.setAnimation(1, "turn", true);
    if (event.name() == "middle") model.state.clearTrack(1);
  });
  model.advance(0.25);
  EXPECT_EQ(model.state.current(1)->animation().name(), "turn");
  model.advance(1);
  EXPECT_EQ(model.told(), "next, b start, ");
  EXPECT_EQ(model.state.current(1), nullptr);
  // "b" was set at 1.25 seconds by a listener and starts from 0 there; what was left of that step
  // is not added, so half a second later it stands at 50.
  model.advance(0.5);
  EXPECT_PLACE(model.bone("dot"), 0, 50);

  const Ptr<TrackEntry> second = model.state.setAnimation(0, "a", false);
  // The first event already clears the track, while later events of the same step are still due.
  second->onEvent([&](const Event&) { model.state.clearTracks(); });
  model.advance(1);
  EXPECT_EQ(model.state.current(0), nullptr);
}

TEST(AnimationState, AThrowingListenerLeavesTheStateAlive) {
  Played model;
  // The exception passes out through advance. Afterwards the state must take a new animation and
  // tell its start as usual, with nothing left over from the broken update.
  model.state.setAnimation(0, "a", false)->onStart([] { throw std::runtime_error("no"); });
  EXPECT_THROW(model.advance(0), std::runtime_error);
  model.listen(model.state.setAnimation(0, "b", false));
  model.advance(0);
  EXPECT_EQ(model.told(), "b start, ");
}

TEST(AnimationState, TimeScalesMultiply) {
  Played model;
  // 2 times 0.25 lets the entry run at half speed, so one second moves the bone 50.
  model.state.timeScale = 2;
  model.state.setAnimation(0, "a", false)->timeScale = 0.25;
  model.advance(1);
  EXPECT_PLACE(model.bone("dot"), 50, 0);
}

TEST(AnimationState, HigherTracksCoverLowerOnes) {
  Played model;
  // "a" and "still" both move the bone, and track 1 wins over track 0: 7 and not 50. "turn" has
  // keys for the rotation only, so it shows together with "still".
  model.state.setAnimation(0, "a", false);
  model.state.setAnimation(2, "turn", false);
  model.state.setAnimation(1, "still", false);
  model.advance(0.5);
  EXPECT_PLACE(model.bone("dot"), 7, 0);
  EXPECT_NEAR(model.bone("dot").worldRotation(), 90, 0.01);
}

TEST(AnimationState, TheManualAnimationStaysOverThePlayingOnes) {
  Played model;
  model.state.setManualAnimation(model.data->findAnimation("b"));
  // This time is set by hand and does not run with update: after three steps of 0.4 the bone is
  // still at 50, while "turn" plays beneath it.
  model.state.setManualTime(0.5);
  model.state.setAnimation(0, "turn", true);
  for (int i = 0; i < 3; ++i) {
    model.advance(0.4);
    EXPECT_PLACE(model.bone("dot"), 0, 50);
    EXPECT_NEAR(model.bone("dot").worldRotation(), 90, 0.01);
  }
  EXPECT_EQ(model.state.manualTime(), 0.5);
}

TEST(AnimationState, NothingPlayingLeavesThePoseAlone) {
  Played model;
  model.pose("a", 0.25);
  // With no track left, apply must not reset the skeleton, so the 25 from the pose before stays.
  model.state.clearTracks();
  model.advance(1);
  EXPECT_PLACE(model.bone("dot"), 25, 0);
}

TEST(Animation, KeysLeadToTheNextByTheirCurves) {
  struct Case {
    const char* curve;
    double quarter, half;
  };
  // The texts are pasted into the key as JSON, which is why the names carry quotes of their own.
  // With [0, 0, 1, 1] the control points lie on the ends and the curve is a straight line. For [0,
  // 0, 1, 0], x reaches 1/4 near t = 0.326, where y is about 0.035.
  for (const Case& c : {Case{R"("linear")", 25, 50}, Case{R"("step")", 0, 0},
                        Case{R"("ease")", 13.55, 50}, Case{R"([0, 0, 1, 1])", 25, 50},
                        // x = t³ + 3 t² s and y = t³ have x = 1/2 at t = 1/2, y = 1/8.
                        Case{R"([0, 0, 1, 0])", 3.4, 12.5}}) {
    Model model(R"({"bones": [{"name": "root"}], "animations": {"move": {"bones": {"root": {
        "translate": [[1, 0, 0, )" +
                std::string(c.curve) + R"(], [2, 100, 0], [3, 0, 0]]}}}}})");
    SCOPED_TRACE(c.curve);
    model.pose("move", 1.25);
    EXPECT_NEAR(model.bone("root").worldX(), c.quarter, 0.5);
    model.pose("move", 1.5);
    EXPECT_NEAR(model.bone("root").worldX(), c.half, 0.01);
    // The second key names no curve and is linear, whatever the first one uses.
    model.pose("move", 2.5);
    EXPECT_NEAR(model.bone("root").worldX(), 50, 0.01);
  }
}

TEST(Animation, MovesEverythingThatHasKeys) {
  // All constraints start with a mix of 0, so they move nothing until an animation gives them one.
  Model model(R"({"bones": [{"name": "root"},
      {"name": "dot", "parent": "root", "x": 5, "rotation": 170, "scaleX": 2},
      {"name": "goal", "parent": "root", "y": 50}, {"name": "eye", "parent": "root"}],
    "slots": [
      {"name": "back", "bone": "root", "attachments": {"back": {}, "other": {"x": 100}}},
      {"name": "rail", "bone": "root",
       "attachments": {"rail": {"type": "path", "points": [0, 0, 100, 0]}}},
      {"name": "mesh", "bone": "root",
       "attachments": {"mesh": {"type": "mesh", "columns": 1, "rows": 1}}}],
    "ik": [{"name": "look", "bones": ["eye"], "target": "goal", "mix": 0}],
    "transform": [{"name": "follow", "bones": ["goal"], "target": "root", "rotateMix": 0,
                   "translateMix": 0, "scaleMix": 0, "shearMix": 0}],
    "path": [{"name": "ride", "bones": ["dot"], "slot": "rail", "translateMix": 0, "rotateMix": 0}],
    "animations": {
      "all": {
        "bones": {"dot": {"rotate": [[0, 0], [1, 300]], "scale": [[0, 3, 1]]}},
        "slots": {"back": {"attachment": [[0, "other"], [1, null]],
                           "color": [[0, "ff000000"], [1, "00ff00"]]}},
        "ik": {"look": [[0, 0, 1], [1, 1, -1]]},
        "deform": [{"slot": "mesh", "attachment": "mesh",
                    "keys": [[0, []], [1, [0, 0, 10, -4]]]}],
        "drawOrder": [[0, {"mesh": -2}], [1, {}]]},
      "ride": {"path": {"ride": {"position": [[0, 0], [1, 1]], "mix": [[0, 0, 1]]}}},
      "follow": {"transform": {"follow": [[0, 0, 0, 0, 0], [1, 0, 1, 0, 0]]}}}})");
  EXPECT_THAT(model.skeleton.pose().drawOrder, testing::ElementsAre(0, 1, 2));
  model.pose("all", 0.5);
  const Pose& pose = model.skeleton.pose();
  // From 170 to 470 degrees is a turn of 60 degrees the other way.
  EXPECT_NEAR(model.bone("dot").worldRotation(), 140, 0.01);
  // A scale key multiplies the scale of the setup: 3 times 2.
  EXPECT_NEAR(model.bone("dot").worldScaleX(), 6, 0.01);
  // "other" sits at x 100 and is 40 wide, so its left edge is at 80.
  EXPECT_NEAR(model.points("back")[0], 80, 0.01);
  EXPECT_THAT((std::vector{pose.slots[0].color.r, pose.slots[0].color.g, pose.slots[0].color.a}),
              near({0.5, 0.5, 0.5}));
  // The goal is straight above the eye in y, at 90 degrees, and the mix has reached one half.
  EXPECT_NEAR(model.bone("eye").worldRotation(), 45, 0.01);
  // Half of the last key moves the second corner from (20, -10) by (5, -2).
  EXPECT_THAT(model.points("mesh"), near({-20, -10, 25, -12, -20, 10, 20, 10}));
  // The order lists slot numbers from back to front; slot 2 went two places back.
  EXPECT_THAT(pose.drawOrder, testing::ElementsAre(2, 0, 1));

  model.pose("all", 1);
  EXPECT_EQ(model.skeleton.pose().slots[0].attachment, nullptr);
  EXPECT_THAT(model.skeleton.pose().drawOrder, testing::ElementsAre(0, 1, 2));
  model.pose("ride", 0.25);
  // A quarter of the way along the rail, which is 100 long, with the bone's place fully taken from
  // the path.
  EXPECT_PLACE(model.bone("dot"), 25, 0);
  model.pose("follow", 0.5);
  // Half mixed towards the root at 0, from its own y of 50.
  EXPECT_PLACE(model.bone("goal"), 0, 25);
}
