/*
 * Checks the world places, turns and scales a skeleton works out, with a small one built from JSON
 * for each case. The tests go from bones alone to attachments and skins, and then to ik, transform
 * and path constraints. Expected numbers are worked out by hand with y pointing down, so a
 * positive rotation turns clockwise. Models are mostly read right after they are built, so their
 * constraints must have been applied by then; only pose() and the skin calls change one later.
 */
#include "Model.h"

TEST(Skeleton, BonesHangOnTheirParents) {
  const Model model(R"({"bones": [
    {"name": "root", "x": 100, "y": 50},
    {"name": "arm", "parent": "root", "x": 10, "rotation": 90},
    {"name": "hand", "parent": "arm", "x": 30, "y": 5}]})");
  EXPECT_PLACE(model.bone("arm"), 110, 50);
  // Clockwise from the right is down, and the arm's own "down" is then to the left.
  EXPECT_PLACE(model.bone("hand"), 105, 80);
  EXPECT_EQ(model.skeleton.findBone("foot"), nullptr);
}

/// The parent is turned by 90 degrees, stretched to 2 along its x axis, and mirrored.
TEST(Skeleton, BonesInheritWhatTheyAreTold) {
  struct Case {
    const char* inherit;
    double rotation, scaleX, scaleY;
  };
  // The child's place is the same in each case, because "inherit" affects only its axes. Without
  // rotation the scales change places: the parent's long x axis points down the screen, so the
  // child, which stays upright, is stretched to 2 along y and not along x.
  for (const Case& c : {Case{"normal", 90, 2, 1}, Case{"onlyTranslation", 0, 1, 1},
                        Case{"noRotationOrReflection", 0, 1, 2}, Case{"noScale", 90, 1, 1},
                        Case{"noScaleOrReflection", 90, 1, 1}}) {
    const Model model(R"({"bones": [{"name": "root"},
      {"name": "parent", "parent": "root", "rotation": 90, "scaleX": 2, "scaleY": -1},
      {"name": "child", "parent": "parent", "x": 10, "inherit": ")" +
                      std::string(c.inherit) + R"("}],
      "slots": [{"name": "box", "bone": "child",
                 "attachments": {"box": {"type": "box", "points": [0, 0, 0, 1]}}}]})");
    SCOPED_TRACE(c.inherit);
    const Bone& child = model.bone("child");
    // The parent's x axis points down and is twice as long, so 10 along it ends at (0, 20).
    EXPECT_PLACE(child, 0, 20);
    EXPECT_NEAR(child.worldRotation(), c.rotation, 0.01);
    EXPECT_NEAR(child.worldScaleX(), c.scaleX, 0.01);
    // The scale is a length without a sign: the parent's -1 is expected as 1 here. The mirroring
    // has to be checked by a point instead, as the next test does.
    EXPECT_NEAR(child.worldScaleY(), c.scaleY, 0.01);
  }
}

// Scales don't tell whether a bone is mirrored, so this follows a point 3 below the child. Under a
// root with scaleY -1 it lands at y -3 when the reflection is inherited, and stays at 3 when it
// isn't.
TEST(Skeleton, ReflectionIsInheritedOrNot) {
  const auto down = [](const std::string& inherit) {
    Model model(R"({"bones": [{"name": "root", "scaleY": -1},
      {"name": "child", "parent": "root", "inherit": ")" +
                inherit + R"("}],
      "slots": [{"name": "box", "bone": "child",
                 "attachments": {"box": {"type": "box", "points": [0, 3]}}}]})");
    // Points are x and y in turn, so index 1 is the y of the only point.
    return model.points("box")[1];
  };
  EXPECT_NEAR(down("noScale"), -3, 0.01);
  EXPECT_NEAR(down("noScaleOrReflection"), 3, 0.01);
  EXPECT_NEAR(down("noRotationOrReflection"), 3, 0.01);
}

TEST(Skeleton, RegionsAndMeshesCoverTheSameArea) {
  // Both attachments get the same offset, turn and stretch, so they must cover the same area
  // although they list their corners in different orders. The centre is at (110, 5), and the
  // turned 80 x 20 reaches 10 to each side of it and 40 up and down.
  Model model(R"({"bones": [{"name": "root", "x": 100}],
    "slots": [{"name": "region", "bone": "root", "attachments": {
                 "region": {"x": 10, "y": 5, "rotation": 90, "scaleX": 2}}},
              {"name": "mesh", "bone": "root", "attachments": {"mesh": {
                 "type": "mesh", "x": 10, "y": 5, "rotation": 90, "scaleX": 2,
                 "columns": 1, "rows": 1}}},
              {"name": "box", "bone": "root", "attachments": {
                 "box": {"type": "box", "points": [0, 900]}}}]})");
  // 80 x 20, turned: from its left lower corner, which has come to the left upper one.
  EXPECT_THAT(model.points("region"), near({100, -35, 120, -35, 120, 45, 100, 45}));
  // The grid begins with its left upper corner and goes row by row.
  EXPECT_THAT(model.points("mesh"), near({120, -35, 120, 45, 100, -35, 100, 45}));
  // The box has a point at y 900, but boxes aren't drawn. If it counted, the height would be far
  // more than 80.
  const auto bounds = model.skeleton.bounds();
  ASSERT_TRUE(bounds);
  EXPECT_NEAR(bounds->x, 100, 0.01);
  EXPECT_NEAR(bounds->y, -35, 0.01);
  EXPECT_NEAR(bounds->width, 20, 0.01);
  EXPECT_NEAR(bounds->height, 80, 0.01);
}

// One slot holds only a box and the other shows nothing, so there is no area at all. The answer is
// then empty and not a rectangle of size 0.
TEST(Skeleton, BoundsNeedSomethingDrawn) {
  const Model model(R"({"bones": [{"name": "root"}], "slots": [
    {"name": "a", "bone": "root", "attachments": {"a": {"type": "box", "points": [0, 9]}}},
    {"name": "b", "bone": "root", "shows": null}]})");
  EXPECT_FALSE(model.skeleton.bounds());
}

TEST(Skeleton, WeightedPointsFollowTheirBones) {
  Model model(R"({"bones": [{"name": "root"},
      {"name": "left", "parent": "root", "x": -50}, {"name": "right", "parent": "root", "x": 50}],
    "slots": [{"name": "skin", "bone": "root", "attachments": {
      "skin": {"type": "box", "bones": ["left", "right"], "points": [-50, 0, 0, 0, 50, 0]}}}],
    "animations": {"lift": {"bones": {"right": {"translate": [[0, 0, -10]]}}}}})");
  // In the setup pose the weights must not move anything, whichever bones the points hang on.
  EXPECT_THAT(model.points("skin"), near({-50, 0, 0, 0, 50, 0}));
  model.pose("lift", 0);
  // Only the right bone has risen by 10. The point on the left bone stays, the one on the right
  // bone goes all the way, and the middle one, held half by each, rises by 5.
  EXPECT_THAT(model.points("skin"), near({-50, 0, 0, -5, 50, -10}));
}

TEST(Skeleton, SkinsReplaceWhatTheyHold) {
  Model model(R"({"bones": [{"name": "root"}], "slots": [
      {"name": "hat", "bone": "root", "attachments": {"hat": {"width": 10, "height": 10}}},
      {"name": "nose", "bone": "root"}],
    "skins": {"winter": {"hat": {"hat": {"drawing": "wool", "width": 30, "height": 10}}}}})");
  // A region lies around its bone, so its first x is minus half its width: -5 for the hat of 10.
  EXPECT_NEAR(model.points("hat")[0], -5, 0.01);
  model.skeleton.setSkin("winter");
  model.skeleton.setSlotsToSetupPose();
  // The skin's hat is 30 wide, so it begins at -15.
  EXPECT_NEAR(model.points("hat")[0], -15, 0.01);
  // The skin holds nothing for the nose, which keeps its own picture, 40 wide.
  EXPECT_NEAR(model.points("nose")[0], -20, 0.01);
  EXPECT_THROW(model.skeleton.setSkin("summer"), std::invalid_argument);
}

TEST(Skeleton, OneBoneLooksAtItsTarget) {
  // The target lies straight below the root in the root's own axes, at 90 degrees there and 120 in
  // the world. The eye starts at the root's 30, and the mix goes that part of the 90 degrees
  // between: half of them gives 30 + 45 = 75.
  const auto rotation = [](double mix) {
    const Model model(R"({"bones": [{"name": "root", "rotation": 30},
        {"name": "eye", "parent": "root", "length": 10},
        {"name": "target", "parent": "root", "y": 80}],
      "ik": [{"name": "look", "bones": ["eye"], "target": "target", "mix": )" +
                      std::to_string(mix) + "}]}");
    return model.bone("eye").worldRotation();
  };
  EXPECT_NEAR(rotation(1), 120, 0.01);
  EXPECT_NEAR(rotation(0.5), 75, 0.01);
  EXPECT_NEAR(rotation(0), 30, 0.01);
}

/// A limb of 30 and 40 whose tip has to meet the target, or come as near as it can.
TEST(Skeleton, LimbsReachTheirTarget) {
  struct Case {
    const char* what;
    double scaleX, scaleY, x, y;
    int bend;
    double tipX, tipY;
  };
  // With 30 and 40 the tip can be anywhere from 10 to 70 away from the root. At 50 the limb has a
  // right angle at the joint, and both bends reach the same place. A target at 100 leaves it
  // straight with the tip at 70, and one at 5 leaves it folded with the tip at 10. A scale of 2
  // doubles the range to 20 to 140, so (60, 60), some 85 away, is reached.
  for (const Case& c :
       {Case{"square", 1, 1, 50, 0, 1, 50, 0}, Case{"other side", 1, 1, 50, 0, -1, 50, 0},
        Case{"too far", 1, 1, 0, 100, 1, 0, 70}, Case{"too near", 1, 1, 0, 5, 1, 0, 10},
        Case{"larger", 2, 2, 60, 60, 1, 60, 60}, Case{"mirrored", 1, -1, 20, 40, 1, 20, 40},
        Case{"stretched", 1.5, 1, 30, 50, 1, 30, 50},
        Case{"squashed", 1, 0.5, -20, 30, -1, -20, 30}}) {
    const Model model(
        R"({"bones": [{"name": "root"},
        {"name": "upper", "parent": "root", "rotation": 20, "length": 30, "scaleX": )" +
        std::to_string(c.scaleX) + R"(, "scaleY": )" + std::to_string(c.scaleY) +
        R"(}, {"name": "lower", "parent": "upper", "x": 30, "rotation": 10, "length": 40},
        {"name": "tip", "parent": "lower", "x": 40},
        {"name": "target", "parent": "root", "x": )" +
        std::to_string(c.x) + R"(, "y": )" + std::to_string(c.y) + R"(}],
      "ik": [{"name": "reach", "bones": ["upper", "lower"], "target": "target", "bend": )" +
        std::to_string(c.bend) + "}]}");
    SCOPED_TRACE(c.what);
    EXPECT_PLACE(model.bone("tip"), c.tipX, c.tipY);
    // The tip turns clockwise around the joint with a positive bend.
    const Bone &joint = model.bone("lower"), &tip = model.bone("tip");
    // The root is at the origin, so the joint's place is also the upper bone's direction. This
    // cross product is positive when the lower bone turns clockwise from it, for y points down.
    const double side = joint.worldX() * (tip.worldY() - joint.worldY()) -
                        joint.worldY() * (tip.worldX() - joint.worldX());
    // A straight or folded limb gives about 0 and has no side, so a little below 0 is allowed.
    EXPECT_GE(side * c.bend, -0.5);
  }
}

TEST(Skeleton, TransformConstraintsCopyTheTarget) {
  const Model model(R"({"bones": [{"name": "root"},
      {"name": "target", "parent": "root", "x": 40, "y": 10, "rotation": 60, "scaleX": 3},
      {"name": "half", "parent": "root", "x": 20, "rotation": 10},
      {"name": "whole", "parent": "root"},
      {"name": "child", "parent": "whole", "x": 10}],
    "transform": [
      {"name": "a", "bones": ["half"], "target": "target", "rotateMix": 0.5, "translateMix": 0.5,
       "scaleMix": 0.5, "shearMix": 0},
      {"name": "b", "bones": ["whole"], "target": "target", "rotation": 30, "x": 5,
       "scaleMix": 0, "shearMix": 0}]})");
  // Each mix of 0.5 goes half way from the bone's own value to the target's: x from 20 to 40, y
  // from 0 to 10, the rotation from 10 to 60 and the scale from 1 to 3.
  EXPECT_PLACE(model.bone("half"), 30, 5);
  EXPECT_NEAR(model.bone("half").worldRotation(), 35, 0.01);
  EXPECT_NEAR(model.bone("half").worldScaleX(), 2, 0.01);
  // 5 along the target's axis, which is three times as long and turned by 60 degrees.
  EXPECT_PLACE(model.bone("whole"), 47.5, 10 + 12.99);
  // The target's 60 and the constraint's own offset of 30.
  EXPECT_NEAR(model.bone("whole").worldRotation(), 90, 0.01);
  // The child must follow the place and turn its parent got from the constraint: its 10 along x
  // now points down. It is not 30, because scaleMix 0 keeps the target's scale out.
  EXPECT_PLACE(model.bone("child"), 47.5, 10 + 12.99 + 10);
}

// The ik constraint comes first in the document but has the later "order". The target is first
// moved to the goal below the root, and the arm then looks down at 90 degrees. In the other
// sequence it would look at (50, 0) and stay at 0.
TEST(Skeleton, LaterConstraintsSeeEarlierOnes) {
  const Model model(R"({"bones": [{"name": "root"},
      {"name": "goal", "parent": "root", "x": 0, "y": 50},
      {"name": "target", "parent": "root", "x": 50},
      {"name": "arm", "parent": "root", "length": 10}],
    "ik": [{"name": "reach", "order": 1, "bones": ["arm"], "target": "target"}],
    "transform": [{"name": "move", "order": 0, "bones": ["target"], "target": "goal"}]})");
  EXPECT_NEAR(model.bone("arm").worldRotation(), 90, 0.01);
}

/// Two bones of 20 on a straight path from (0, 10) to (100, 10), or on a ring.
TEST(Skeleton, PathsCarryBones) {
  struct Case {
    const char *options, *path;
    double x1, y1, rotation1, x2, y2, rotation2;
  };
  const char* straight = R"("points": [0, 10, 50, 10, 100, 10])";
  // Its points are evenly spaced, so the middle is at the same place with and without constant
  // speed.
  const char* uneven = R"("constantSpeed": false, "points": [0, 10, 50, 10, 100, 10])";
  const char* ring = R"("closed": true, "points": [100, 0, 0, 100, -100, 0, 0, -100])";
  // Unless a case says otherwise, the second bone comes one bone length after the first, as from
  // 50 to 70; "spacing": 5 is added to that length, 30 + 20 + 5 = 55. Fixed spacing counts without
  // the length and may leave an open path, which goes on straight to 130. A closed one wraps
  // around: -0.25 is three quarters of the ring, and half a ring on is (0, 100). In a chain, a
  // bone points at the next place instead of along the path: 135 degrees from (100, 0) to (0,
  // 100), plus the rotation of 1. With translateMix 0.5, bones go half way from their own places.
  for (const Case& c :
       {Case{R"("position": 0.5)", straight, 50, 10, 0, 70, 10, 0},
        Case{R"("position": 0.5)", uneven, 50, 10, 0, 70, 10, 0},
        Case{R"("positionMode": "fixed", "position": 30, "spacing": 5, "rotation": 90)", straight,
             30, 10, 90, 55, 10, 90},
        Case{R"("position": 1, "spacingMode": "fixed", "spacing": 30)", straight, 100, 10, 0, 130,
             10, 0},
        Case{R"("position": 0, "spacingMode": "percent", "spacing": 0.25)", ring, 100, 0, 90, 0,
             100, 180},
        Case{R"("position": -0.25, "spacingMode": "percent", "spacing": 0.5)", ring, 0, -100, 0, 0,
             100, 180},
        Case{R"("position": 0, "spacingMode": "percent", "spacing": 0.25, "rotateMode": "chain",
                   "rotation": 1)",
             ring, 100, 0, 136, 0, 100, -134},
        Case{R"("position": 0.5, "translateMix": 0.5, "rotateMix": 0)", straight, 25, 5, 45, 45, 5,
             45}}) {
    SCOPED_TRACE(c.options);
    const Model model(R"({"bones": [{"name": "root"},
        {"name": "one", "parent": "root", "length": 20, "rotation": 45},
        {"name": "two", "parent": "root", "length": 20, "rotation": 45, "x": 20}],
      "slots": [{"name": "rail", "bone": "root", "attachments": {"rail": {"type": "path", )" +
                      std::string(c.path) + R"(}}}],
      "path": [{"name": "ride", "bones": ["one", "two"], "slot": "rail", )" +
                      c.options + "}]}");
    EXPECT_NEAR(model.bone("one").worldX(), c.x1, 0.3);
    EXPECT_NEAR(model.bone("one").worldY(), c.y1, 0.3);
    EXPECT_NEAR(model.bone("one").worldRotation(), c.rotation1, 0.3);
    EXPECT_NEAR(model.bone("two").worldX(), c.x2, 0.3);
    EXPECT_NEAR(model.bone("two").worldY(), c.y2, 0.3);
    // The same direction may come out as 180 or -180, so only the difference within a full turn
    // counts.
    EXPECT_NEAR(std::remainder(model.bone("two").worldRotation() - c.rotation2, 360), 0, 0.3);
  }
}

// The bones are 20 long but their places on the path are 30 apart. A plain chain keeps the lengths
// and puts the second bone at the first one's tip, at 20. With chainScale the first is stretched
// to 30 / 20 = 1.5 and reaches the second's place.
TEST(Skeleton, ChainsStayLinkedAndStretch) {
  const auto chain = [](const std::string& mode) {
    return Model(R"({"bones": [{"name": "root"},
        {"name": "one", "parent": "root", "length": 20}, {"name": "two", "parent": "root", "length": 20}],
      "slots": [{"name": "rail", "bone": "root", "attachments": {"rail": {"type": "path",
                 "points": [0, 0, 100, 0]}}}],
      "path": [{"name": "ride", "bones": ["one", "two"], "slot": "rail", "spacingMode": "fixed",
                "spacing": 30, "rotateMode": ")" +
                 mode + R"("}]})");
  };
  EXPECT_PLACE(chain("chain").bone("two"), 20, 0);
  const Model stretched = chain("chainScale");
  EXPECT_PLACE(stretched.bone("two"), 30, 0);
  EXPECT_NEAR(stretched.bone("one").worldScaleX(), 1.5, 0.01);
}
